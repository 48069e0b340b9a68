/*
 * Keeps the items in their own ordered list beside the children of the inner container, and sizes
 * that container to their row or column. Its own changes lay out at once, while a change among the
 * children first drops items that have left and then schedules the layout.
 */
#include "engine/widgets/ListView.h"

#include "engine/widgets/Box.h"

namespace pv {

void ListView::setItemsMargin(double pixels) {
  margin_ = pixels;
  forceDoLayout();
}

void ListView::insertCustomItem(const Ptr& item, std::size_t index) {
  addChild(item);
  // Limited only after addChild, because insideChanged can shrink items_ in between.
  index = std::min(index, items_.size());
  items_.insert(items_.begin() + static_cast<std::ptrdiff_t>(index), item);
  forceDoLayout();
}

int ListView::getIndex(const Ptr& item) const {
  const auto found = std::find(items_.begin(), items_.end(), item);
  return found == items_.end() ? -1 : static_cast<int>(found - items_.begin());
}

void ListView::removeItem(std::size_t index) {
  if (const Ptr item = getItem(index)) item->removeFromParent();
  forceDoLayout();
}

void ListView::insideChanged() {
  // An item may have been removed from its parent, not through the list.
  std::erase_if(items_, [&](const Ptr& item) { return item->getParent() != getInnerContainer().get(); });
  layOutLater();
}

void ListView::sizeChanged() {
  ScrollView::sizeChanged();
  forceDoLayout();
}

void ListView::layOut() {
  const bool row = getDirection() == Horizontal;
  // Starting at minus one margin cancels the one added before the first item: three items of 50
  // with margin 10 give -10 + 3 * 60 = 170.
  double length = items_.empty() ? 0 : -margin_;
  for (const Ptr& item : items_) {
    const auto* widget = dynamic_cast<const Widget*>(item.get());
    const LayoutParameter room =
        widget ? widget->getLayoutParameter().value_or(LayoutParameter{}) : LayoutParameter{};
    const Size size = item->getContentSize();
    length += margin_ + (row ? size.width + room.left + room.right : size.height + room.top + room.bottom);
  }
  const Size view = getContentSize();
  setInnerContainerSize(row ? Size{length, view.height} : Size{view.width, length});
  Box::arrange(items_, row ? Box::Row : Box::Column, getInnerContainerSize(), margin_);
}

}  // namespace pv
