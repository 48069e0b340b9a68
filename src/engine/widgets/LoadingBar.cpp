/*
 * Draws the filled part of a skin, cropped or stretched, and follows the skin's size until a size
 * is set.
 */
#include "engine/widgets/LoadingBar.h"

namespace pv {

void LoadingBar::setSkin(Skin skin) {
  skin_ = std::move(skin);
  // Goes past the own setContentSize, which would mark the size as chosen.
  if (!ownSize_) Node::setContentSize(skin_.size());
}

void LoadingBar::setContentSize(Size size) {
  ownSize_ = true;
  Node::setContentSize(size);
}

void LoadingBar::draw(Canvas& canvas, const DrawState& state) {
  const double part = std::clamp(percent_ / 100, 0.0, 1.0);
  if (!skin_ || part == 0) return;
  const Size size = getContentSize(), picture = skin_.size();
  const bool right = direction_ == Right;
  // At 25 percent from the right, a bar 200 wide covers x 150 to 200.
  const Rect target{right ? size.width * (1 - part) : 0, 0, size.width * part, size.height};
  if (!skin_.insets.none()) return skin_.draw(canvas, target, state);
  Shape::picture(canvas, *skin_.texture,
                 {right ? picture.width * (1 - part) : 0, 0, picture.width * part, picture.height}, {},
                 target, state);
}

}  // namespace pv
