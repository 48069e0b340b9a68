/*
 * Helps with lists whose rows come from layout files: a picture fills the foot of a short list, a
 * swipe uncovers a row's button, and one row can unfold into a panel. A swipe only records which
 * id is open; the refill that follows has `fill` move the rows.
 */
#include "app/gamebase/pvui/custom/LayoutRows.h"

#include <algorithm>
#include <cmath>

#include "app/gamebase/pvui/basic/Sprite.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Widget.h"

pv::Node::Ptr PVUI::newFerry(pv::Point foot, double scale) {
  return newSprite({.x = foot.x,
                    .y = foot.y,
                    .anchorPoint = POINT_CENTER_BOTTOM,
                    .src = "UI/taskTrace/ferry.png",
                    .scale = scale});
}

static void showFerry(const Layout& ui, double free) {
  const pv::Node::Ptr ferry = ui.get("ferry");
  // Half its height is enough: 200 high at scale 0.5 needs 50 free.
  ferry->setVisible(free >= ferry->getContentSize().height * ferry->getScaleY() / 2);
}

void PVUI::showFerryBelow(const Layout& ui, const TileListBase& list) {
  showFerry(ui, list.getContentSize().height - list.getRealSize().height);
}

// Positions count from the bottom of the inner container. With 1000 inside, a view of 700 and the
// lowest visible row at 450, 450 - 300 = 150 is free.
void PVUI::showFerryBelow(const Layout& ui, const pv::ScrollView& list) {
  double foot = list.getInnerContainerSize().height;          // of the lowest row
  const double hidden = foot - list.getContentSize().height;  // by the lower edge of the view, at the top
  for (const pv::Node::Ptr& row : list.getChildren())
    if (row->isVisible()) foot = std::min(foot, row->getPosition().y);
  showFerry(ui, foot - hidden);
}

void PVUI::SwipedRows::fill(const Layout& row, std::string_view content, std::int64_t id) {
  const auto widget = row.get<pv::Widget>(content);
  widget->setPositionX(open_ == id ? -way_ : 0);
  widget->setTouchEnabled(true);
  widget->onTouch([this, id](pv::Widget& touched, pv::TouchPhase phase) {
    if (phase != pv::TouchPhase::Ended && phase != pv::TouchPhase::Cancelled) return;
    const pv::Point way = touched.getTouchEndPosition() - touched.getTouchBeganPosition();
    // (-40, 10) opens the row, (-40, 60) does not.
    const bool isSwipe = way.x < 0 && -way.x > std::abs(way.y);  // else the list was scrolled
    open_ = isSwipe ? std::optional(id) : std::nullopt;
    refill_();
  });
}

void PVUI::SwipedRows::closeAll() {
  open_.reset();
  refill_();
}

void PVUI::UnfoldingRows::arrange(pv::ScrollView& list, const std::vector<Layout>& rows, const Layout& detail,
                                  std::optional<std::size_t> open) const {
  const double percent = list.getScrolledPercentVertical();
  // The panel replaces its row: five rows of 80 and a panel of 300 make 620.
  const double height = rowHeight * static_cast<double>(rows.size()) + (open ? detailHeight - rowHeight : 0);
  list.setInnerContainerSize({list.getContentSize().width, height});
  detail.root()->setVisible(open.has_value());
  // Read back, so rows start at the top even if the container is taller than requested.
  double y = list.getInnerContainerSize().height;
  for (std::size_t i = 0; i < rows.size(); ++i) {
    const bool isOpen = i == open;
    y -= isOpen ? detailHeight : rowHeight;
    rows[i].root()->setVisible(!isOpen);
    (isOpen ? detail : rows[i]).placeAt({0, y});
  }
  list.jumpToPercentVertical(percent);
}
