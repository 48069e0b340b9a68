/*
 * Lays pages side by side in the inner container and turns them by drag, wheel or call. The list
 * and current_ are the state: place() derives sizes, positions and the scroll offset from them, so
 * it follows a change to the pages or the view's size. Drags and the wheel both end in
 * scrollToPage, which tells the callback.
 */
#include "engine/widgets/PageView.h"

#include "engine/scene/Ease.h"

namespace pv {

void PageView::insertPage(const std::shared_ptr<Widget>& page, std::size_t index) {
  if (!page) throw Error("PageView: no page given");
  addChild(page);
  index = std::min(index, pages_.size());
  pages_.insert(pages_.begin() + static_cast<std::ptrdiff_t>(index), page);
  place();
}

void PageView::removePage(const std::shared_ptr<Widget>& page) {
  // Leaves the list before its parent, so insideChanged finds nothing more to erase.
  if (std::erase(pages_, page) == 0) return;
  page->removeFromParent();
  place();
}

// An index past the end gives null, which is never in the list, so nothing happens.
void PageView::removePageAtIndex(std::size_t index) { removePage(getPage(index)); }

void PageView::removeAllPages() {
  for (const auto& page : std::exchange(pages_, {})) page->removeFromParent();
  place();
}

void PageView::place() {
  const Size view = getContentSize();
  for (std::size_t i = 0; i < pages_.size(); ++i) {
    pages_[i]->setContentSize(view);
    pages_[i]->setAnchorPoint({0, 0});
    pages_[i]->setPosition(static_cast<double>(i) * view.width, 0);
  }
  const int last = std::max(static_cast<int>(pages_.size()) - 1, 0);
  current_ = std::min(current_, last);
  setInnerContainerSize({view.width * (last + 1), view.height});
  // A scroll under way is not interrupted.
  if (!isScrolling()) setInnerContainerPosition({-current_ * view.width, 0});
}

void PageView::insideChanged() {
  // A page may have been removed from its parent, not through the view.
  if (std::erase_if(pages_,
                    [&](const auto& page) { return page->getParent() != getInnerContainer().get(); }) > 0)
    place();
}

void PageView::sizeChanged() {
  ScrollView::sizeChanged();
  place();
}

void PageView::scrollToPage(int index) {
  const Ptr self = shared_from_this();
  const int last = std::max(static_cast<int>(pages_.size()) - 1, 0);  // an empty view springs back, too
  const int before = std::exchange(current_, std::clamp(index, 0, last));
  // Runs even when the page stays the same, to pull a short drag back into place.
  scrollTo({-current_ * getContentSize().width, 0}, 0.3, Ease::sineOut);
  if (current_ == before) return;
  if (const auto callback = onPageTurn_) callback(*this);
}

void PageView::touched(TouchPhase phase, Touch& touch) {
  if (phase == TouchPhase::Began && !isPressed()) from_ = getInnerContainerPosition().x;
  ScrollView::touched(phase, touch);
}

void PageView::released(Point) {
  const double way = getInnerContainerPosition().x - from_;
  // With a view 300 wide the default is 150: a drag from -300 to -460 goes on to the next page,
  // one to -400 returns.
  const bool turns = std::abs(way) > getCustomScrollThreshold();
  scrollToPage(current_ + (turns ? (way < 0 ? 1 : -1) : 0));
}

void PageView::exited() {
  ScrollView::exited();
  place();  // or it would come back between two pages
}

bool PageView::wheeled(Point steps) {
  // Wheel steps during a turn are used up, so one spin does not skip pages.
  if (isScrolling()) return true;
  const int before = getCurPageIndex();
  scrollToPage(current_ + (steps.y < 0 ? 1 : -1));
  return getCurPageIndex() != before;
}

}  // namespace pv
