#include "app/gamebase/pvui/custom/LayoutRows.h"

#include <cmath>

#include "engine/widgets/Widget.h"

void PVUI::SwipedRows::fill(const Layout& row, std::string_view content, std::int64_t id) {
  const auto widget = row.get<pv::Widget>(content);
  widget->setPositionX(open_ == id ? -way_ : 0);
  widget->setTouchEnabled(true);
  widget->onTouch([this, id](pv::Widget& touched, pv::TouchPhase phase) {
    if (phase != pv::TouchPhase::Ended && phase != pv::TouchPhase::Cancelled) return;
    const pv::Point way = touched.getTouchEndPosition() - touched.getTouchBeganPosition();
    const bool isSwipe = way.x < 0 && -way.x > std::abs(way.y);  // else the list was scrolled
    open_ = isSwipe ? std::optional(id) : std::nullopt;
    refill_();
  });
}

void PVUI::SwipedRows::closeAll() {
  open_.reset();
  refill_();
}
