// A thumb on a track.
#pragma once

#include "engine/widgets/Skin.h"
#include "engine/widgets/Widget.h"

namespace pv {

/// A whole percent that the finger sets: the thumb follows it from the first touch on. Keeps its touches from
/// the views around it. A disabled one is grey.
class Slider : public Widget {
 public:
  explicit Slider(Skin track = {}, Skin fill = {}, Skin thumb = {});
  void setSkins(Skin track, Skin fill, Skin thumb);
  void setContentSize(Size size) override;
  /// Fractions are cut; what is no number counts as 0. Not reported.
  void setPercent(double percent);
  int getPercent() const { return percent_; }
  /// Called for each change by a finger.
  void onChange(std::function<void(Slider&, int percent)> callback) { onChange_ = std::move(callback); }

  void draw(Canvas& canvas, const DrawState& state) override;
  bool reacts() const override { return true; }

 protected:
  void touched(TouchPhase phase, Touch& touch) override;

 private:
  Skin track_, fill_, thumb_;
  int percent_ = 0;
  bool ownSize_ = false;
  std::function<void(Slider&, int)> onChange_;
};

}  // namespace pv
