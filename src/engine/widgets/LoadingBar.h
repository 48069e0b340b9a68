// A progress bar.
#pragma once

#include "engine/widgets/Skin.h"
#include "engine/widgets/Widget.h"

namespace pv {

/// Shows `getPercent` percent of its picture. Its size is that of the full bar, by default the picture's.
class LoadingBar : public Widget {
 public:
  enum Direction { Left, Right };  // the end from which it fills

  explicit LoadingBar(Skin skin = {}) { setSkin(std::move(skin)); }
  /// A skin with insets is stretched to the filled length; one without is cropped.
  void setSkin(Skin skin);
  void setContentSize(Size size) override;
  /// The value is stored unclamped and drawn clamped to 0 to 100. NaN and infinity become 100.
  void setPercent(double percent) { percent_ = std::isfinite(percent) ? percent : 100; }
  double getPercent() const { return percent_; }
  void setDirection(Direction direction) { direction_ = direction; }

  void draw(Canvas& canvas, const DrawState& state) override;

 private:
  Skin skin_;
  double percent_ = 100;
  Direction direction_ = Left;
  bool ownSize_ = false;
};

}  // namespace pv
