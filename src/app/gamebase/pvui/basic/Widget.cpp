/*
 * Makes a container with optional touch callbacks, and offers one click setter for this class and
 * for other widgets alike.
 */
#include "app/gamebase/pvui/basic/Widget.h"

using namespace pv;

namespace PVUI {

void setTouchClick(pv::Widget& widget, std::function<void()> function) {
  // An empty function leaves the widget and its earlier callbacks as they are.
  if (!function) return;
  widget.setTouchEnabled(true);
  // Otherwise an earlier touch callback would go on running beside the click.
  widget.onTouch(nullptr);
  widget.onClick([function = std::move(function)](pv::Widget&) { function(); });
}

void Widget::setTouchClick(std::function<void()> function) {
  PVUI::setTouchClick(*this, std::move(function));
}

std::shared_ptr<Widget> newWidget(const WidgetParams& params) {
  auto widget = make<Widget>();
  place(*widget, params);
  widget->setContentSize({params.width, params.height});
  widget->setTouchEnabled(params.touchEnabled);
  widget->setSwallowTouches(params.swallowTouches);
  if (params.onTouch) widget->onTouch(params.onTouch);
  if (params.onClick) widget->onClick(params.onClick);
  return widget;
}

}  // namespace PVUI
