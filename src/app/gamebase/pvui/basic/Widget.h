// A plain container that can receive touches.
#pragma once

#include "app/gamebase/pvui/Style.h"
#include "engine/widgets/Widget.h"

namespace PVUI {

class Widget : public pv::Widget {
 public:
  /// Enables touches and replaces all touch callbacks with `function`.
  void setTouchClick(std::function<void()> function);
};

struct WidgetParams {
  double x = 0, y = 0, width = 0, height = 0;
  pv::Point anchorPoint = POINT_CENTER;
  bool touchEnabled = false, swallowTouches = false;
  Callback<pv::Widget&, pv::TouchPhase> onTouch = {};
  Callback<pv::Widget&> onClick = {};
};
std::shared_ptr<Widget> newWidget(const WidgetParams& params = {});

/// The same for any widget.
void setTouchClick(pv::Widget& widget, std::function<void()> function);

}  // namespace PVUI
