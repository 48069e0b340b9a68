#include "app/gamebase/pvui/basic/MaskLayer.h"

#include "engine/scene/Touch.h"

using namespace pv;

namespace PVUI {

std::shared_ptr<ColorLayer> newMaskLayer(const MaskLayerParams& params) {
  const auto layer = make<ColorLayer>(COLOR_BLACK);
  layer->setPosition(params.x, params.y);
  layer->setOpacity(params.alpha * 255);
  const auto listener = std::make_shared<TouchListener>();
  listener->began = [](Touch&) { return true; };
  listener->ended = [self = layer.get(), onClick = params.onClick](Touch&) { onClick(*self); };
  layer->setTouchListener(listener);
  return layer;
}

}  // namespace PVUI
