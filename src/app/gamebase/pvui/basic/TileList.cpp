/*
 * Joins a scroll view to the grid that recycles the nodes of a long list. The grid reports a new
 * number of items, upon which the container is resized, and asks for scrolling to a position; the
 * scroll view's events go the other way, to the caller, as names. `start` has to run before
 * anything else here, because it creates the grid.
 */
#include "app/gamebase/pvui/basic/TileList.h"

using namespace pv;

namespace PVUI {

void TileListBase::start(const ScrollViewParams& view, AutoHideNodeParams grid, Insets padding) {
  setUp(*this, view);
  padding_ = padding;
  grid.rectNode = weak_from_this();
  grid.onItemNumChange = [this] { fit(); };
  grid.onMinViewPos = [this](int pos) { setMinViewPos(pos); };
  grid_ = newAutoHideNode(std::move(grid));
  const Size line = grid_->getSize();
  // Across the scrolling direction the view takes the size of the grid plus padding, and the given
  // width or height is overridden.
  setContentSize(isVertical() ? Size{line.width + padding.left + padding.right, view.height}
                              : Size{view.width, line.height + padding.top + padding.bottom});
}

void TileListBase::fit() {
  const Size items = grid_->getSize();
  setInnerContainerSize(
      {items.width + padding_.left + padding_.right, items.height + padding_.top + padding_.bottom});
  grid_->setPosition(padding_.left, isVertical()
                                        ? getInnerContainerSize().height - padding_.top - padding_.bottom
                                        : padding_.bottom + items.height);
}

void TileListBase::sizeChanged() {
  ScrollView::sizeChanged();
  // `start` sets up the view before the grid exists, so a change of size can arrive without one.
  if (grid_) fit();
}

void TileListBase::setMinViewPos(int pos) {
  if (pos >= 1 && pos <= grid_->getTileNum()) {
    const Point item = grid_->getPosition() + grid_->getCenter(pos);
    const Size size = grid_->getItemSize();
    const Point now = getInnerContainerPosition();
    // Brings the item's top edge to the top of the view, or its left edge to x = 0. In a view 600
    // high, an item 100 high with its centre at 950 gives 600 - 950 - 50 = -400, which puts its
    // edge, at 1000, at 600.
    setInnerContainerPosition(isVertical() ? Point{now.x, getContentSize().height - item.y - size.height / 2}
                                           : Point{size.width / 2 - item.x, now.y});
    // The position is read back, so that a request that moved nothing is not noted.
    if (getInnerContainerPosition() != now) TouchDispatch::noteChange(*grid_);
  }
  // Runs for an invalid position too, which only skips the scrolling.
  grid_->forceUpdate();
}

double TileListBase::getPercent() const {
  const Size view = getContentSize(), inside = getInnerContainerSize();
  if (isVertical() ? inside.height <= view.height : inside.width <= view.width) return 100;
  return std::clamp(isVertical() ? getScrolledPercentVertical() : getScrolledPercentHorizontal(), 0.0, 100.0);
}

void TileListBase::tellSlides(SlideCallback onSlideChange, double offsetDistance) {
  onScroll([this, tell = std::move(onSlideChange), offsetDistance](ScrollView&, ScrollEvent event) {
    // Indexed by the event's value, so the order must be that of `ScrollEvent`.
    static constexpr const char* names[] = {
        "SCROLL_TO_TOP", "SCROLL_TO_BOTTOM", "SCROLL_TO_LEFT", "SCROLL_TO_RIGHT", "SCROLLING",
        "BOUNCE_TOP",    "BOUNCE_BOTTOM",    "BOUNCE_LEFT",    "BOUNCE_RIGHT",    "CONTAINER_MOVED"};
    // Keeps the list alive if a callback removes it, as members are used after the first call.
    const Ptr self = shared_from_this();
    tell(*this, names[static_cast<int>(event)]);
    if (offsetDistance <= 0) return;
    const double bottom = getInnerContainerPosition().y;
    // How far the content is pulled below the top edge. With a view of 600 and content of 1000 it
    // rests at y = -400, which gives 0; at y = -450 it gives 50.
    const double top = getContentSize().height - getInnerContainerSize().height - bottom;
    if (event == ScrollEvent::Top && top > offsetDistance) pulledTop_ = true;
    if (event == ScrollEvent::Bottom && bottom > offsetDistance) pulledBottom_ = true;
    // Clearing the flag while reading it gives one extra call for each pull.
    if (event == ScrollEvent::BounceTop && std::exchange(pulledTop_, false)) tell(*this, "SCROLL_TO_TOP_EX");
    if (event == ScrollEvent::BounceBottom && std::exchange(pulledBottom_, false))
      tell(*this, "SCROLL_TO_BOTTOM_EX");
  });
}

}  // namespace PVUI
