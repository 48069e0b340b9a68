/*
 * Lines up children in rows, columns and grids and works out the size that holds them. A box turns
 * its margin and gravity into layout parameters for each widget given to `addChild`, and the
 * engine's box does the positioning. A grid is a column of auto-sized rows, so a new item first
 * grows its row and then the column.
 */
#include "app/gamebase/pvui/basic/Box.h"

using namespace pv;

namespace PVUI {

Box::Box(Kind kind, const BoxParams& params)
    : pv::Box(kind),
      margin_(params.margin),
      autoSize_(params.autoSize),
      gravity_(params.linearGravity.value_or(kind == Row ? Gravity::Top : Gravity::Left)) {}

void Box::addChild(const Ptr& child, std::int64_t z, std::int64_t tag) {
  if (auto* const widget = dynamic_cast<pv::Widget*>(child.get())) {
    LayoutParameter layout{.gravity = gravity_};
    (kind() == Row ? layout.right : layout.bottom) = margin_;
    widget->setLayoutParameter(layout);
  }
  pv::Box::addChild(child, z, tag);
  // Must follow the base call, since the size is summed over the children already held.
  if (autoSize_) setAutoSize(true);
}

void Box::addLayoutChild(const Ptr& child, LayoutParameter layoutParams, std::int64_t z) {
  if (layoutParams.gravity == Gravity::None) layoutParams.gravity = gravity_;
  if (auto* const widget = dynamic_cast<pv::Widget*>(child.get())) widget->setLayoutParameter(layoutParams);
  pv::Box::addChild(child, z, child ? child->getTag() : -1);
}

Size Box::getAutoLayoutSize() const {
  Size size;
  for (const Ptr& child : rawChildren()) {
    const auto [width, height] = child->getContentSize();
    if (kind() == Row)
      size = {size.width + width + margin_, std::max(size.height, height)};
    else
      size = {std::max(size.width, width), size.height + height + margin_};
  }
  // The loop counted a margin after each child, so a row drops the last one: widths 30 and 50 with
  // margin 8 give 38, then 96, then 88.
  if (kind() == Row && !rawChildren().empty()) size.width -= margin_;
  return size;
}

void Box::setAutoSize(bool on) {
  if (on) setContentSize(getAutoLayoutSize());
}

MultiHBox::MultiHBox(const MultiHBoxParams& params)
    : Box(Column, {.margin = params.yGap, .autoSize = true, .linearGravity = params.linearGravity}),
      params_(params) {}

void MultiHBox::addChild(const Ptr& item, std::int64_t, std::int64_t) {
  // With `col` 3, items 0, 3 and 6 open new rows. A `col` below 1 counts as 1, which avoids a
  // modulo by zero.
  if (items_.size() % static_cast<std::size_t>(std::max(params_.col, 1)) == 0) {
    row_ = newHBox({.margin = params_.xGap, .autoSize = true, .linearGravity = params_.linearGravity2});
    // The qualified call adds the row itself; the grid's own `addChild` would treat it as an item.
    Box::addChild(row_, 0, -1);
  }
  items_.push_back(item);
  row_->addChild(item);
  row_->forceDoLayout();
  // The row was empty when it was added, so the grid is measured again now that the row has grown.
  setAutoSize(true);
  forceDoLayout();
}

namespace {

std::shared_ptr<Box> newBox(Box::Kind kind, const BoxParams& params) {
  auto box = make<Box>(kind, params);
  place(*box, params);
  if (params.width > 0 && params.height > 0) box->setContentSize({params.width, params.height});
  return box;
}

}  // namespace

std::shared_ptr<Box> newHBox(const BoxParams& params) { return newBox(Box::Row, params); }
std::shared_ptr<Box> newVBox(const BoxParams& params) { return newBox(Box::Column, params); }

std::shared_ptr<MultiHBox> newMultiHBox(const MultiHBoxParams& params) {
  return newControl<MultiHBox>(params);
}

}  // namespace PVUI
