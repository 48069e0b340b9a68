#include "engine/widgets/Panel.h"

#include <limits>

#include "engine/draw/Canvas.h"
#include "engine/nodes/Sprite.h"

namespace pv {

void Panel::setBackgroundPicture(const std::string& path, const Insets& insets) {
  if (picture_) removeProtectedChild(std::exchange(picture_, nullptr));
  if (path.empty()) return;
  picture_ = make<Sprite>(path);
  picture_->setAnchorPoint({0, 0});
  picture_->setInsets(insets);
  picture_->setContentSize(getContentSize());
  addProtectedChild(picture_, std::numeric_limits<std::int64_t>::min());
}

void Panel::sizeChanged() {
  if (picture_) picture_->setContentSize(getContentSize());
}

void Panel::drawBranch(Canvas& canvas, const DrawState& own) {
  if (!clipping_) return Widget::drawBranch(canvas, own);
  const Size size = getContentSize();
  canvas.pushClip({0, 0, size.width, size.height}, own);
  Widget::drawBranch(canvas, own);
  canvas.popClip();
}

void Panel::draw(Canvas& canvas, const DrawState& state) {
  const Size size = getContentSize();
  if (ground_) canvas.fill({0, 0, size.width, size.height}, *ground_, state);
}

}  // namespace pv
