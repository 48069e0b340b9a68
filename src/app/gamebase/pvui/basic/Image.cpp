/*
 * Shows a picture at a requested size and reports taps on it. Loading and resizing both go through
 * overrides of the engine's image view, and the fitting step settles the final size from the
 * requested sides, the current shape and the picture. A second factory puts such an image into a
 * scroll view that moves along the chosen direction.
 */
#include "app/gamebase/pvui/basic/Image.h"

#include "app/gamebase/pvui/basic/ScrollView.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/basic/Widget.h"
#include "engine/scene/Touch.h"

using namespace pv;

namespace PVUI {

Image::Image(const ImageParams& params) : params_(params) {}

void Image::build() {
  loadTexture(params_.style.src.value_or(""));
  if (!params_.onClick && !params_.onDoubleClick && !params_.onTouch) return;
  setTouchEnabled(true);
  onTouch([this](pv::Widget&, TouchPhase phase) {
    // The second tap of a double tap runs onClick, then onDoubleClick; onTouch comes last and
    // hears the other phases, too.
    if (phase == TouchPhase::Ended) {
      params_.onClick(*this);
      if (TouchDispatch::isDoubleTap(lastTap_)) params_.onDoubleClick(*this);
    }
    params_.onTouch(*this, phase);
  });
}

void Image::loadTexture(const std::string& filename, std::optional<TextureType> resType) {
  if (resType) params_.style.resType = resType;
  // The type is remembered, so a later call without one loads the same way. The base class must be
  // named for files: the override of setSource calls loadTexture again and would never return.
  if (params_.style.resType == TextureType::Frame)
    setSpriteFrame(filename);
  else
    ImageView::setSource(filename);
}

void Image::setSize(std::optional<double> width, std::optional<double> height) {
  params_.width = width;
  params_.height = height;
  fit();
}

void Image::fit() {
  ImageView::fit();
  const Size picture = texture()->size();
  if (params_.style.scale9Rect) setInsets(fitInsets(*params_.style.scale9Rect, picture));
  // The shape is that of the first picture. One that is still being downloaded has none yet.
  Size size = getContentSize();
  // While shapeless_ is set, the picture gives the shape; after that the current size does, so a
  // new picture keeps the old proportions. A missing texture sets the flag again for the next fit.
  // With only a width of 100, a shape of 200 x 50 becomes 100 x 25.
  if (std::exchange(shapeless_, texture()->missing()) || size.width <= 0 || size.height <= 0) size = picture;
  const auto [width, height] = std::pair(params_.width, params_.height);
  // An image without a picture has no shape to follow.
  if (width && !height)
    size = {*width, size.width > 0 ? *width * size.height / size.width : 0};
  else if (height && !width)
    size = {size.height > 0 ? *height * size.width / size.height : 0, *height};
  else if (width)
    size = {*width, *height};
  // The override would call setSize and come back here without end, and would also overwrite the
  // requested sides.
  ImageView::setContentSize(size);
}

void Image::setTouchClick(std::function<void()> function) { PVUI::setTouchClick(*this, std::move(function)); }

std::shared_ptr<Image> newImage(const ImageParams& params) { return newControl<Image>(params); }

std::shared_ptr<ScrollView> newScrollImage(const ScrollImageParams& params) {
  const auto image = newImage({.anchorPoint = POINT_LEFT_BOTTOM,
                               .style = params.style,
                               .onClick = params.onClick,
                               .onTouch = params.onTouch});
  const Size whole = image->getContentSize();
  Size seen{params.width.value_or(whole.width), params.height.value_or(whole.height)};
  // Across the scrolling direction the viewport is as large as the picture, whatever was asked.
  // For a picture of 1000 x 200 that scrolls horizontally, a request of 300 x 80 gives 300 x 200.
  if (params.direction == ScrollView::Horizontal) seen.height = whole.height;
  if (params.direction == ScrollView::Vertical) seen.width = whole.width;

  auto view = newScrollView({.x = params.x,
                             .y = params.y,
                             .width = seen.width,
                             .height = seen.height,
                             .anchorPoint = params.anchorPoint,
                             .innerWidth = whole.width,
                             .innerHeight = whole.height,
                             .direction = params.direction,
                             .bounceEnabled = false,
                             .style = {.bgColor = params.bgColor}});
  view->addChild(image);
  return view;
}

}  // namespace PVUI
