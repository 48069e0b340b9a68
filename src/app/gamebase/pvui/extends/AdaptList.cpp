/*
 * Stacks items of different heights in a scroll view and shows only those in sight. Inserting and
 * deleting change `items_` and set `stale_`; `arrange` later turns this into places, at the next
 * jump or in `update`, which runs once the list has been entered. `update` then works out which
 * items overlap the view, stores them in `shown_` and reports the differences through the
 * callbacks. `arrange` in turn uses `shown_` to find the item that must not move on screen.
 */
#include "app/gamebase/pvui/extends/AdaptList.h"

using namespace pv;

namespace PVUI {

AdaptList::AdaptList(const AdaptListParams& params)
    : Box(Row, {.margin = 0, .autoSize = params.autoSize}), params_(params) {}

void AdaptList::build() {
  const bool sized = params_.width && params_.height;
  const Size size = sized ? Size{*params_.width, *params_.height} : Size{200, 250};
  view_ = newScrollView({.width = size.width,
                         .height = size.height,
                         .innerWidth = size.width,
                         .innerHeight = size.height,
                         .direction = pv::ScrollView::Vertical,
                         .bounceEnabled = params_.bounceEnabled,
                         .style = params_.style});
  bar_ = newScrollBar(
      {.minLength = size.height,
       .maxLength = size.height,
       .autoHide = sized && params_.autoHide,
       .onChange = [this](ScrollBar&, double percent, double) { view_->jumpToPercentVertical(percent); }});
  addChild(view_);
  addChild(bar_);
  place(*this, params_);
  forceDoLayout();
}

// Items

void AdaptList::insert(const Ptr& node, std::optional<Size> size, HAlign side, std::optional<int> position) {
  if (!node || node->getParent()) return;
  if (position && (*position < 1 || *position > getItemNum())) return;
  // Each node gets a room of its own, hidden until `setInView` shows it. Rooms are what `arrange`
  // moves about the view, so the node's anchor matters only inside its room.
  const auto item = std::make_shared<Item>(Item{node, make<pv::Widget>(), size, side});
  item->room->setVisible(false);
  item->room->setAnchorPoint(POINT_LEFT_BOTTOM);
  item->room->addChild(node);
  view_->addChild(item->room);
  items_.insert(items_.begin() + (position.value_or(getItemNum() + 1) - 1), item);
  stale_ = true;
}

int AdaptList::find(const Ptr& node) const {
  const auto found =
      std::find_if(items_.begin(), items_.end(), [&](auto& item) { return item->content == node; });
  return found == items_.end() ? 0 : static_cast<int>(found - items_.begin()) + 1;
}

void AdaptList::deletePos(int position) {
  if (position < 1 || position > getItemNum()) return;
  const ItemPtr item = items_[static_cast<std::size_t>(position - 1)];
  items_.erase(items_.begin() + (position - 1));
  std::erase(shown_, item);
  stale_ = true;
  // Marks the item as gone for an `update` pass that still holds it. The node also leaves its
  // room, since `insert` ignores a node that has a parent.
  item->position = 0;
  item->room->removeFromParent();
  item->content->removeFromParent();
}

void AdaptList::removeAllItem() {
  while (!items_.empty()) deletePos(getItemNum());
}

int AdaptList::getUnReadMsgNum() const {
  return static_cast<int>(std::count_if(items_.begin(), items_.end(), [](const ItemPtr& item) {
    const auto* mark = dynamic_cast<const ReadMark*>(item->content.get());
    return mark && !mark->isReaded;
  }));
}

void AdaptList::setAllReaded() {
  for (const ItemPtr& item : items_)
    if (auto* mark = dynamic_cast<ReadMark*>(item->content.get())) mark->isReaded = true;
}

// Places

double AdaptList::getScrolled() const {
  // The container's y rises from `-hidden` at the top to 0 at the bottom. With 600 inside and a
  // view of 250, y = -350 gives 0 and y = 0 gives 350; a pull beyond the top gives a negative
  // distance.
  const double hidden = view_->getInnerContainerSize().height - view_->getContentSize().height;
  return hidden + view_->getInnerContainerPosition().y;
}

void AdaptList::setScrolled(double distance) {
  view_->setInnerContainerPosition(view_->getInnerContainerPosition() + Point{0, distance - getScrolled()});
}

void AdaptList::arrange() {
  // Cleared first, so that the `arrange` inside `scrollToBottom` below returns at once.
  if (!std::exchange(stale_, false)) return;
  // What is being read stays where it is, whatever comes or goes above it.
  const ItemPtr read = shown_.empty() || bar_->getCurPercent() == 0 ? nullptr : shown_.front();
  // The item is held by its bottom edge: if one 50 high is inserted above, the bottom goes from
  // 300 to 350 and a scroll of 120 becomes 170. At 0 percent nothing is held, so new first items
  // come into sight.
  const double before = read ? read->bottom : 0;
  const double scrolled = getScrolled();  // resizing clamps it, so it is taken first
  const double width = view_->getContentSize().width;
  double height = 0;
  int position = 0;
  for (const ItemPtr& item : items_) {
    const Size own = item->content->getContentSize(), size = item->size.value_or(own);
    const Point anchor = item->content->getAnchorPoint();
    item->content->setPosition(anchor.x * own.width, anchor.y * own.height);
    item->room->setContentSize({std::min(size.width, width), size.height});
    item->bottom = height += size.height;
    item->position = ++position;
  }
  view_->setInnerContainerSize({width, height});
  if (read && read->bottom != before) {
    const bool resume = toBottom_ && view_->isScrolling();
    setScrolled(scrolled + read->bottom - before);  // stops the view
    if (resume) scrollToBottom();
  }
  bar_->setMaxLength(height);
  // Read back from the view, in case it keeps another height than the one asked for.
  const double top = view_->getInnerContainerSize().height;
  for (const ItemPtr& item : items_) {
    const double free = width - item->room->getContentSize().width;
    const double x = item->side == HAlign::Left ? 0 : item->side == HAlign::Right ? free : free / 2;
    item->room->setPosition(x, top - item->bottom);
  }
}

// Fires when the view has been pressed for 60 frames in all and is pulled by a third of its height
// less 2, at most 120: 81.3 for a height of 250, 120 for 500. Falling back to 2 or less arms it
// again and restarts the count.
void AdaptList::checkPull() {
  constexpr int MIN_FRAMES = 60;
  const double pulled = -getScrolled();
  if (isPulled_ && pulled <= 2) {
    isPulled_ = false;
    pressedFrames_ = 0;
  }
  if (isPulled_) return;
  if (view_->isPressed() && pressedFrames_ < MIN_FRAMES) ++pressedFrames_;
  if (pressedFrames_ < MIN_FRAMES || pulled < std::min(view_->getContentSize().height / 3 - 2, 120.0)) return;
  isPulled_ = true;
  params_.onBounceBoundary();
}

void AdaptList::update() {
  // A callback may drop the last outside reference to the list.
  const Ptr self = shared_from_this();
  checkPull();
  // Must come before `arrange`, or that could resume a scroll to the bottom while a finger holds
  // the view.
  if (!view_->isScrolling() || view_->isPressed()) toBottom_ = false;
  arrange();
  const double percent = std::clamp(view_->getScrolledPercentVertical(), 0.0, 100.0);
  if (percent != bar_->getCurPercent()) bar_->setCurPercent(percent, true);

  const double view = view_->getContentSize().height, inside = view_->getInnerContainerSize().height;
  const double from = percent * (inside - view) / 100, to = from + view;
  // `bottom` grows down the list, so a binary search finds the first item that ends below the
  // upper edge. With items 100 high and a view from 175 to 425, items 2 to 5 are taken, the last
  // ending at 500.
  auto item = std::upper_bound(items_.begin(), items_.end(), from,
                               [](double place, const ItemPtr& one) { return place < one->bottom; });
  std::vector<ItemPtr> now;
  for (; item != items_.end() && (now.empty() || now.back()->bottom < to); ++item) now.push_back(*item);

  // Roll-ins and roll-outs are reported in one pass, from the first item to the last.
  const auto isAbove = [](const ItemPtr& a, const ItemPtr& b) { return a->position < b->position; };
  std::vector<ItemPtr> affected;
  std::set_union(shown_.begin(), shown_.end(), now.begin(), now.end(), std::back_inserter(affected), isAbove);
  // Stored before the callbacks run, so that a `deletePos` in one of them corrects the new list.
  // The loop below goes over local copies.
  shown_ = now;
  for (const ItemPtr& one : affected) setInView(one, std::find(now.begin(), now.end(), one) != now.end());
}

void AdaptList::setInView(const ItemPtr& item, bool inView) {
  // An earlier callback of this pass may have deleted the item.
  if (item->position == 0 || item->room->isVisible() == inView) return;
  item->room->setVisible(inView);
  if (!inView) return params_.onRollOut(item->content, item->position);
  // Settled before `onRollIn`, which may add or delete items.
  const bool last = item == items_.back();
  params_.onRollIn(item->content, item->position);
  if (last) params_.onBottomCallback(item->content, item->position);
}

void AdaptList::entered() {
  Box::entered();
  setAfterUpdate([this] { update(); }, 1);
}

void AdaptList::jumpToBottom() {
  const ItemPtr seen = shown_.empty() ? nullptr : shown_.back();
  const auto place = [&] { return seen ? seen->room->convertToWorldSpace({}).y : 0; };
  const double before = place();
  arrange();
  view_->jumpToBottom();
  if (place() != before) TouchDispatch::noteChange(*seen->room->getParent());
}

void AdaptList::scrollToBottom() {
  arrange();
  view_->scrollToBottom(0.2);
  toBottom_ = true;
}

void AdaptList::jumpToPos(int position) {
  if (position < 1 || position > getItemNum()) return;
  arrange();
  // The top of an item is the bottom of the one before: position 3 reads `items_[1]`.
  setScrolled(position == 1 ? 0 : items_[static_cast<std::size_t>(position - 2)]->bottom);
}

std::shared_ptr<AdaptList> newAdaptList(const AdaptListParams& params) { return make<AdaptList>(params); }

}  // namespace PVUI
