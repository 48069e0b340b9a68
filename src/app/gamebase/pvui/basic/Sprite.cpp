/*
 * Creates plain and nine-part sprites from parameter structs, with an empty picture standing in
 * for a missing path. A plain sprite reaches its size by scaling, a nine-part one by its content
 * size, which leaves the borders unstretched.
 */
#include "app/gamebase/pvui/basic/Sprite.h"

#include "app/gamedefine/client/ResDefine.h"

using namespace pv;

namespace PVUI {

Sprite::Sprite(const SpriteParams& params) {
  const std::string src = params.src.empty() ? ResDefine::UNPACK_NULL_EMPTY : params.src;
  if (params.isFrame)
    setSpriteFrame(src);
  else
    setSource(src);
}

std::shared_ptr<Sprite> Sprite::clone() const {
  // Position, opacity and parent are not copied.
  auto copy = newSprite();
  copy->setTexture(texture());
  copy->setAnchorPoint(getAnchorPoint());
  copy->setScaleX(getScaleX());
  copy->setScaleY(getScaleY());
  return copy;
}

std::shared_ptr<Sprite> newSprite(const SpriteParams& params) {
  auto sprite = make<Sprite>(params);
  place(*sprite, params);
  fitScale(*sprite, params.width, params.height);
  if (params.opacity) sprite->setOpacity(*params.opacity);
  // Runs after `fitScale` and so replaces both of its factors.
  if (params.scale) sprite->setScale(*params.scale);
  return sprite;
}

std::shared_ptr<pv::Sprite> newScale9Sprite(const Scale9SpriteParams& params) {
  const auto& style = params.style;
  auto sprite = make<pv::Sprite>(style.src.empty() ? ResDefine::UNPACK_NULL_EMPTY : style.src);
  const Size own = sprite->getContentSize();
  const Size size{style.width.value_or(own.width), style.height.value_or(own.height)};
  const Rect& rect = params.rect;
  if (rect != Rect{} || size != own)
    sprite->setTextureRect({rect.x, rect.y, size.width + rect.width, size.height + rect.height});
  sprite->setInsets(fitInsets(style.scale9Rect, size));
  sprite->setContentSize({params.width.value_or(size.width), params.height.value_or(size.height)});
  place(*sprite, params);
  return sprite;
}

void fitScale(Node& picture, std::optional<double> width, std::optional<double> height) {
  const Size size = picture.getContentSize();
  // A picture 50 wide asked to be 200 gets a factor of 4. An empty one is skipped, as its width
  // would be the divisor.
  if (width && size.width > 0) picture.setScaleX(*width / size.width);
  if (height && size.height > 0) picture.setScaleY(*height / size.height);
}

Insets fitInsets(const Insets& borders, Size picture) {
  // With a picture of 20 by 20, left and top borders of 15 become 10. Right and bottom borders of
  // 5 then leave a middle of 5 by 5.
  const double x = std::min(picture.width / 2, borders.left), y = std::min(picture.height / 2, borders.top);
  return Insets::around({x, y, picture.width - x - borders.right, picture.height - y - borders.bottom},
                        picture);
}

}  // namespace PVUI
