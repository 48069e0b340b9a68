/*
 * Places widgets one after another along a row or column. `addChild` records their order, changes
 * of size or children ask for a later layout, and `layOut` hands the widgets still present to
 * `arrange`, which can also be used alone.
 */
#include "engine/widgets/Box.h"

namespace pv {

void Box::addChild(const Ptr& child, std::int64_t z, std::int64_t tag) {
  Panel::addChild(child, z, tag);
  // A child added again moves to the end instead of being listed twice.
  std::erase_if(order_, [&](const auto& weak) { return weak.expired() || weak.lock() == child; });
  order_.push_back(child);
}

void Box::sizeChanged() { layOutLater(); }

void Box::layOut() {
  std::vector<Ptr> widgets;
  // The list may still hold nodes that have left this box, hence the check of the parent.
  for (const auto& weak : order_)
    if (auto child = weak.lock(); child && child->getParent() == this && dynamic_cast<Widget*>(child.get()))
      widgets.push_back(std::move(child));
  arrange(widgets, kind_, getContentSize());
}

void Box::arrange(const std::vector<Ptr>& nodes, Kind kind, Size area, double gap) {
  double x = 0, y = area.height;
  for (const Ptr& node : nodes) {
    const auto* widget = dynamic_cast<const Widget*>(node.get());
    const LayoutParameter room =
        widget ? widget->getLayoutParameter().value_or(LayoutParameter{}) : LayoutParameter{};
    const Size size = node->getContentSize();
    // The room left across the direction of layout, which gravity shares out. In a row 100 high, a
    // node of 40 with margins of 10 leaves 40; centred, its lower edge lies at 10 + 20 = 30.
    const double free = kind == Row ? area.height - size.height - room.top - room.bottom
                                    : area.width - size.width - room.left - room.right;
    Point corner;
    if (kind == Row) {
      const double part = room.gravity == Gravity::Bottom           ? 0
                          : room.gravity == Gravity::CenterVertical ? 0.5
                                                                    : 1;
      corner = {x + room.left, room.bottom + free * part};
      x = corner.x + size.width + room.right + gap;
    } else {
      const double part = room.gravity == Gravity::Right              ? 1
                          : room.gravity == Gravity::CenterHorizontal ? 0.5
                                                                      : 0;
      corner = {room.left + free * part, y - room.top - size.height};
      y = corner.y - room.bottom - gap;
    }
    // `corner` is the lower left one, but a position refers to the anchor point.
    const Point anchor = node->getAnchorPoint();
    node->setPosition(corner.x + anchor.x * size.width, corner.y + anchor.y * size.height);
  }
}

}  // namespace pv
