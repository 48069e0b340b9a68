#include "app/gamebase/pvui/basic/MaskLayer.h"

#include "engine/core/Clock.h"
#include "engine/scene/Touch.h"

using namespace pv;

namespace PVUI {

/// A new mask ignores taps for this long: they were meant for what it covers.
static constexpr double UNSEEN_MILLISECONDS = 500;

std::shared_ptr<ColorLayer> newMaskLayer(const MaskLayerParams& params) {
  const auto layer = make<ColorLayer>(COLOR_BLACK);
  layer->setPosition(params.x, params.y);
  layer->setOpacity(params.alpha * 255);
  const auto listener = std::make_shared<TouchListener>();
  listener->began = [](Touch&) { return true; };
  const double seenAt = steadyMilliseconds() + UNSEEN_MILLISECONDS;
  listener->ended = [self = layer.get(), seenAt, onClick = params.onClick](Touch&) {
    if (steadyMilliseconds() >= seenAt) onClick(*self);
  };
  layer->setTouchListener(listener);
  return layer;
}

}  // namespace PVUI
