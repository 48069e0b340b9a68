// The factory for scroll views.
#pragma once

#include "app/gamebase/pvui/Style.h"
#include "engine/widgets/ScrollView.h"

namespace PVUI {

/// The background of a scrolling control.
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
  bool propagateTouchEvents = true;  // also scrolls an enclosing view
  ScrollStyle style = {};
};
std::shared_ptr<pv::ScrollView> newScrollView(const ScrollViewParams& params = {});

/// Applies the parameters to an existing view, for controls derived from it.
void setUp(pv::ScrollView& view, const ScrollViewParams& params);

}  // namespace PVUI
