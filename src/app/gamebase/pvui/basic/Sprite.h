// Pictures that don't receive touches.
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
    std::optional<double> width = {}, height = {};  // override the picture's own size
  };
  double x = 0, y = 0;
  std::optional<double> width = {}, height = {};
  std::optional<pv::Point> anchorPoint = {};
  Style style = {};
  pv::Rect rect = {};  // added to the texture rectangle, by default the whole picture
};
std::shared_ptr<pv::Sprite> newScale9Sprite(const Scale9SpriteParams& params = {});

/// Scales a picture to the given width and/or height.
void fitScale(pv::Node& picture, std::optional<double> width, std::optional<double> height);
/// Limits the left and top borders to half the picture's size.
pv::Insets fitInsets(const pv::Insets& borders, pv::Size picture);

}  // namespace PVUI
