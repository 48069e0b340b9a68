// A thumb on a track.
#pragma once

#include "engine/widgets/Skin.h"
#include "engine/widgets/Widget.h"

namespace pv {

/// Selects a whole percentage. The thumb jumps to the touch and follows it. Touches are not passed to
/// enclosing scroll views. A disabled slider is grey.
class Slider : public Widget {
 public:
  explicit Slider(Skin track = {}, Skin fill = {}, Skin thumb = {});
  void setSkins(Skin track, Skin fill, Skin thumb);
  void setContentSize(Size size) override;
  /// Truncates fractions; NaN counts as 0. Does not call `onChange`.
  void setPercent(double percent);
  int getPercent() const { return percent_; }
  /// Called for each change made by the player.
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
