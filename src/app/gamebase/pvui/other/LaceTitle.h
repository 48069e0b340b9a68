// A heading on a band that begins with a knot.
#pragma once

#include "app/gamebase/pvui/basic/Sprite.h"

namespace UIPublic {

struct LaceTitleParams {
  double x = 0, y = 0, width = 230;
  pv::Point anchorPoint = PVUI::POINT_CENTER;
  PVUI::Text text = "";
  bool isArtLabel = true;
};
/// Returns the band. The heading is its child, centred unless it would cover the knot.
std::shared_ptr<pv::Sprite> newLaceTitle(const LaceTitleParams& params = {});

}  // namespace UIPublic
