// A window onto a larger area, made from one record of parameters.
#pragma once

#include "app/gamebase/pvui/Style.h"
#include "engine/widgets/ScrollView.h"

namespace PVUI {

/// What lies behind that which scrolls.
struct ScrollStyle {
  std::optional<pv::Color> bgColor = {};
  SkinStyle bgSkin = {};
};

struct ScrollViewParams {
  double x = 0, y = 0, width = 100, height = 100;
  pv::Point anchorPoint = POINT_LEFT_BOTTOM;
  double innerWidth = 100, innerHeight = 100;  // never smaller than the view
  pv::ScrollView::Direction direction = pv::ScrollView::Both;
  bool bounceEnabled = true;         // can be dragged past its edges, and springs back
  bool propagateTouchEvents = true;  // also drags the view around it
  ScrollStyle style = {};
};
std::shared_ptr<pv::ScrollView> newScrollView(const ScrollViewParams& params = {});

/// The same for a control that is a scroll view itself.
void setUp(pv::ScrollView& view, const ScrollViewParams& params);

}  // namespace PVUI
