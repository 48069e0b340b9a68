#include "app/gamebase/pvui/custom/LayoutRows.h"

#include "engine/widgets/Widget.h"

void PVUI::SwipedRows::fill(const Layout& row, std::string_view content, std::int64_t id) {
  const auto widget = row.get<pv::Widget>(content);
  widget->setPositionX(open_ == id ? -way_ : 0);
  widget->setTouchEnabled(true);
  widget->onTouch([this, id](pv::Widget& touched, pv::TouchPhase phase) {
    if (phase != pv::TouchPhase::Ended && phase != pv::TouchPhase::Cancelled) return;
    const bool isLeftwards = touched.getTouchEndPosition().x < touched.getTouchBeganPosition().x;
    open_ = isLeftwards ? std::optional(id) : std::nullopt;
    refill_();
  });
}

void PVUI::SwipedRows::closeAll() {
  open_.reset();
  refill_();
}
