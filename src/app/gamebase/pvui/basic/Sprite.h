// Pictures without touches.
#pragma once

#include "app/gamebase/pvui/Style.h"
#include "engine/nodes/Sprite.h"

namespace PVUI {

struct SpriteParams {
  double x = 0, y = 0;
  std::optional<double> width = {}, height = {};  // stretch the picture
  std::optional<pv::Point> anchorPoint = {};
  std::string src = {};  // empty: an empty picture
  bool isFrame = false;  // `src` is a frame of a loaded sheet
  std::optional<double> opacity = {};
  std::optional<double> scale = {};  // instead of `width` and `height`
};

/// `setSource` shows another file and leaves scale, anchor and place as they are.
class Sprite : public pv::Sprite {
 public:
  explicit Sprite(const SpriteParams& params);
  /// Another sprite with the same picture, anchor point and scale.
  std::shared_ptr<Sprite> clone() const;
};
std::shared_ptr<Sprite> newSprite(const SpriteParams& params = {});

struct Scale9SpriteParams {
  struct Style {
    std::string src = {};
    pv::Insets scale9Rect = {};
    std::optional<double> width = {}, height = {};  // count as the picture's own size
  };
  double x = 0, y = 0;
  std::optional<double> width = {}, height = {};
  std::optional<pv::Point> anchorPoint = {};
  Style style = {};
  pv::Rect rect = {};  // added to the part of the picture that is shown, the whole
};
std::shared_ptr<pv::Sprite> newScale9Sprite(const Scale9SpriteParams& params = {});

/// Stretches a picture to what is given of its size.
void fitScale(pv::Node& picture, std::optional<double> width, std::optional<double> height);
/// The borders of a picture, each at most half of it on the left and at the top.
pv::Insets fitInsets(const pv::Insets& borders, pv::Size picture);

}  // namespace PVUI
