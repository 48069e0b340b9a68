/*
 * Shows a texture, or a part of it, on a node. A change of texture or part ends in fit(), which
 * notes the texture's size in known_ and, unless ownSize_ is set, passes the shown size to the
 * node. draw() compares known_ with the texture's present size, so that an unscaled node also
 * follows a picture whose size changes after it was set.
 */
#include "engine/nodes/Sprite.h"

#include "engine/draw/SheetCache.h"
#include "engine/widgets/Widget.h"

namespace pv {

template <class Base>
Pictured<Base>::Pictured(const std::string& path) : texture_(TextureManager::load(path)) {
  Node::setAnchorPoint({0.5, 0.5});
  fit();
}

template <class Base>
void Pictured<Base>::setSource(const std::string& path) {
  setTexture(TextureManager::load(path));
}

template <class Base>
void Pictured<Base>::setSpriteFrame(const std::string& name) {
  auto frame = SheetCache::frame(name);
  setTexture(frame ? std::move(frame) : TextureManager::load(name));
}

template <class Base>
void Pictured<Base>::setTexture(TexturePtr texture) {
  texture_ = texture ? std::move(texture) : TextureManager::load("");
  part_.reset();
  fit();
}

template <class Base>
void Pictured<Base>::setTextureRect(const Rect& part) {
  // Cleared first, so that textureRect() gives the whole picture to clip against and not the
  // previous part.
  part_.reset();
  if (!part.empty()) part_ = part.intersection(textureRect());
  fit();
}

template <class Base>
Rect Pictured<Base>::textureRect() const {
  return part_ ? *part_ : Rect{0, 0, texture_->size().width, texture_->size().height};
}

template <class Base>
void Pictured<Base>::setCapInsets(const Rect& inner) {
  const Rect shown = textureRect();
  // Measured against the part shown now; a later setTextureRect() leaves the insets as they are.
  insets_ = Insets::around(inner, {shown.width, shown.height});
}

template <class Base>
void Pictured<Base>::setContentSize(Size size) {
  ownSize_ = true;
  Node::setContentSize(size);
}

template <class Base>
void Pictured<Base>::useTextureSize() {
  ownSize_ = false;
  fit();
}

template <class Base>
void Pictured<Base>::fit() {
  const Rect shown = textureRect();
  known_ = texture_->size();
  // Calls the base's setter, as this class's own would fix the size.
  if (!ownSize_) Node::setContentSize({shown.width, shown.height});
}

template <class Base>
void Pictured<Base>::draw(Canvas& canvas, const DrawState& state) {
  // Another picture has arrived in place of the one that was known. Who had scaled that one wants its size.
  if (texture_->size() != known_ && this->getScaleX() == 1 && this->getScaleY() == 1) {
    const Size before = this->getContentSize();
    fit();
    const Size now = this->getContentSize();
    const Point anchor = this->getAnchorPoint();
    DrawState moved = state;
    // The state was made for the old size, so the shift keeps the anchor point in place: growing
    // from 0 to 100 wide with anchor 0.5 moves the origin by -50. fit() has updated known_, so the
    // nested call goes on to draw.
    moved.transform =
        moved.transform *
        Transform{1, 0, 0, 1, anchor.x * (before.width - now.width), anchor.y * (before.height - now.height)};
    return draw(canvas, moved);
  }
  const Size size = this->getContentSize();
  Shape::picture(canvas, *texture_, textureRect(), insets_, {0, 0, size.width, size.height}, state, flipX_,
                 flipY_);
}

template class Pictured<Node>;
template class Pictured<Widget>;

}  // namespace pv
