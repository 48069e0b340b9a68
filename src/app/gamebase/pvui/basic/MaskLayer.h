// A dark full-screen layer that swallows every touch.
#pragma once

#include "app/gamebase/pvui/Style.h"
#include "engine/nodes/ColorLayer.h"

namespace PVUI {

struct MaskLayerParams {
  double x = 0, y = 0;
  double alpha = 0.5;
  Callback<pv::Node&> onClick = {};  // called wherever the touch ends, from half a second on
};
std::shared_ptr<pv::ColorLayer> newMaskLayer(const MaskLayerParams& params = {});

}  // namespace PVUI
