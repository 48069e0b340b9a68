/*
 * Turns touches on a rectangle into callbacks and builds a swipe detector on top of that. The
 * listener claims a touch only if it begins inside; later phases pass through tell, which swaps
 * the phase for OutBound once the finger is outside, unless notBound is set. The swipe detector is
 * such an area with a callback that keeps its own progress.
 */
#include "app/gamebase/pvui/basic/TouchLayer.h"

#include "engine/draw/Canvas.h"
#include "engine/scene/Touch.h"

using namespace pv;

namespace PVUI {

void TouchLayer::setContentSizeEx(const std::optional<Size>& size) {
  if (size) setContentSize(*size);
}

void TouchLayer::draw(Canvas& canvas, const DrawState& state) {
  if (showColor_.a > 0)
    canvas.fill({0, 0, getContentSize().width, getContentSize().height}, showColor_, state);
}

/// The area starts at the layer's corner. The scale of its parents counts, its own does not.
bool TouchLayer::covers(Point onScreen) const {
  const Point corner = toParent().apply(Point{0, 0});
  const Rect area{corner.x, corner.y, getContentSize().width, getContentSize().height};
  return area.contains(getParent() ? getParent()->convertToNodeSpace(onScreen) : onScreen);
}

void TouchLayer::tell(Point onScreen, LayerTouch phase) {
  if (!onTouch_) return;
  const auto call = onTouch_;  // it may replace itself
  call(onScreen, notBound_ || covers(onScreen) ? phase : LayerTouch::OutBound);
}

std::shared_ptr<TouchLayer> newTouchLayer(const TouchLayerParams& params) {
  const auto layer = make<TouchLayer>();
  layer->setPosition(params.x, params.y);
  layer->setContentSize({params.width, params.height});
  if (params.anchorPoint) layer->setAnchorPoint(*params.anchorPoint);
  if (params.opacity) layer->setOpacity(*params.opacity);
  layer->showColor_ = params.showColor;
  layer->notBound_ = params.notBound;
  layer->onTouch_ = params.onTouch;

  const auto listener = std::make_shared<TouchListener>();
  // A plain pointer, because the layer keeps the listener, and a shared pointer in there would
  // keep the layer alive for good.
  TouchLayer* const self = layer.get();
  listener->swallow = params.swallowTouch;
  listener->began = [self](Touch& touch) {
    if (!self->covers(touch.point)) return false;
    self->tell(touch.point, LayerTouch::Began);
    return true;
  };
  listener->moved = [self](Touch& touch) { self->tell(touch.point, LayerTouch::Moved); };
  listener->ended = [self](Touch& touch) { self->tell(touch.point, LayerTouch::Ended); };
  listener->cancelled = [self](Touch& touch) { self->tell(touch.point, LayerTouch::Cancelled); };
  layer->setTouchListener(listener);
  return layer;
}

std::shared_ptr<TouchLayer> newLayerGesture(const LayerGestureParams& params) {
  struct Swipe {
    Point from;
    bool done = false;
  };
  // tell copies the callback for each call, so the progress lies behind a shared pointer that the
  // copies have in common.
  const auto follow = [params, swipe = std::make_shared<Swipe>()](Point point, LayerTouch phase) {
    auto& [from, swiped] = *swipe;
    const Point way = point - from;
    if (phase == LayerTouch::Began) {
      from = point;
      swiped = false;
    } else if (phase == LayerTouch::Moved && !swiped) {
      // The start follows the finger until one step is long enough. With 625, a step of (20, 15)
      // gives 400 + 225 and counts, while (24, 0) gives 576 and only moves the start. After that
      // the start stays put.
      swiped = way.x * way.x + way.y * way.y >= params.sensitivity;
      if (!swiped) from = point;
    } else if (phase == LayerTouch::Ended && swiped) {
      // Measured from the start of the fast step to the release: (30, -10) is a slide to the
      // right. A tie counts as vertical.
      const bool level = std::abs(way.x) > std::abs(way.y);
      const auto& slide = level ? (way.x > 0 ? params.slideRight : params.slideLeft)
                                : (way.y > 0 ? params.slideUp : params.slideDown);
      if (slide) slide();
    }
  };
  const std::uint8_t alpha = params.showColor ? 0x88 : 0;
  // notBound lets a swipe that leaves the area still finish with Ended; OutBound would be ignored
  // by the callback.
  return newTouchLayer({.x = params.x,
                        .y = params.y,
                        .width = params.width,
                        .height = params.height,
                        .anchorPoint = params.anchorPoint,
                        .showColor = {0, 0, 0, alpha},
                        .notBound = true,
                        .onTouch = follow});
}

}  // namespace PVUI
