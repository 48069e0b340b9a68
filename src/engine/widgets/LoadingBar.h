// A bar that fills.
#pragma once

#include "engine/widgets/Skin.h"
#include "engine/widgets/Widget.h"

namespace pv {

/// Shows the part `getPercent` of its picture. Its size is that of the full bar: the picture's until another
/// is set.
class LoadingBar : public Widget {
 public:
  enum Direction { Left, Right };  // the end from which it fills

  explicit LoadingBar(Skin skin = {}) { setSkin(std::move(skin)); }
  /// With borders the filled part is a whole small picture, else it is cut off the large one.
  void setSkin(Skin skin);
  void setContentSize(Size size) override;
  /// Any number is kept; below 0 the bar is empty, above 100 and for what is no number it is full.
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
