#include "engine/nodes/Sprite.h"

#include "engine/draw/SheetCache.h"

namespace pv {

Sprite::Sprite() : Sprite(std::string()) {}

Sprite::Sprite(const std::string& path) : texture_(TextureManager::load(path)) {
  Node::setAnchorPoint({0.5, 0.5});
  fit();
}

std::shared_ptr<Sprite> Sprite::withFrame(const std::string& name) {
  auto sprite = make<Sprite>();
  sprite->setSpriteFrame(name);
  return sprite;
}

void Sprite::setSource(const std::string& path) { setTexture(TextureManager::load(path)); }

void Sprite::setSpriteFrame(const std::string& name) {
  auto frame = SheetCache::frame(name);
  setTexture(frame ? std::move(frame) : TextureManager::load(name));
}

void Sprite::setTexture(TexturePtr texture) {
  texture_ = texture ? std::move(texture) : TextureManager::load("");
  part_.reset();
  fit();
}

void Sprite::setTextureRect(const Rect& part) {
  part_.reset();
  if (!part.empty()) part_ = part.intersection(textureRect());
  fit();
}

Rect Sprite::textureRect() const {
  return part_ ? *part_ : Rect{0, 0, texture_->size().width, texture_->size().height};
}

void Sprite::setCapInsets(const Rect& inner) {
  const Rect shown = textureRect();
  insets_ = Insets::around(inner, {shown.width, shown.height});
}

void Sprite::setContentSize(Size size) {
  ownSize_ = true;
  Node::setContentSize(size);
}

void Sprite::useTextureSize() {
  ownSize_ = false;
  fit();
}

void Sprite::fit() {
  const Rect shown = textureRect();
  if (!ownSize_) Node::setContentSize({shown.width, shown.height});
}

void Sprite::draw(Canvas& canvas, const DrawState& state) {
  const Size size = getContentSize();
  Shape::picture(canvas, *texture_, textureRect(), insets_, {0, 0, size.width, size.height}, state, flipX_,
                 flipY_);
}

}  // namespace pv
