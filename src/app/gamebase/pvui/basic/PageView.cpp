/*
 * Wraps the engine's page view, which counts pages from 0, in an interface that counts from 1, and
 * draws the indicator dots over it. Page turns and added pages lead to `check`, which compares the
 * current page with `told_`, the page last reported, and calls `onChange` only if they differ.
 * Removing single pages updates `told_` without a report from here.
 */
#include "app/gamebase/pvui/basic/PageView.h"

#include "app/gamedefine/client/UIType.h"
#include "app/managers/ResManager.h"

using namespace pv;

namespace PVUI {
namespace {

/// The indicator dots, one for each page, in a node as wide as the view. They are drawn anew in each frame,
/// so they always agree with the pages.
class PagePoints : public Node {
 public:
  // Only a reference to the page view is kept, so the page view must outlive this node.
  PagePoints(const PagePointStyle& style, const pv::PageView& pages)
      : normal_(style.normalSkinSrc.value_or(ResManager::getUIRes(UIType::PAGE_VIEW, "page_point_normal"))),
        selected_(
            style.selectedSkinSrc.value_or(ResManager::getUIRes(UIType::PAGE_VIEW, "page_point_selected"))),
        gap_(style.gap),
        pages_(pages) {}

  void draw(Canvas& canvas, const DrawState& state) override {
    const auto count = static_cast<int>(pages_.getPages().size());
    const double view = pages_.getContentSize().width, own = normal_.size().width;
    // The dots share the view's width once their normal spacing no longer fits. With dots 20 wide,
    // a gap of 10 and 30 pages in a view of 300, the pitch falls from 30 to 10 and the dots shrink
    // to half their size.
    const double pitch = std::min(own + gap_, view / count), shrink = std::min(1.0, pitch / own);
    if (shrink < 0.3) return;  // nobody could tell them apart
    for (int i = 0; i < count; ++i) {
      const Skin& skin = i == pages_.getCurPageIndex() ? selected_ : normal_;
      const Size size{skin.size().width * shrink, skin.size().height * shrink};
      // Centres the row: three dots lie at -1, 0 and 1 pitches from the middle.
      const double middle = view / 2 + (i - (count - 1) / 2.0) * pitch;
      skin.draw(canvas, {middle - size.width / 2, 0, size.width, size.height}, state);
    }
  }

 private:
  Skin normal_, selected_;
  double gap_;
  const pv::PageView& pages_;
};

}  // namespace

void PageView::build() {
  // The container comes first, because the dots refer to it and `setContentSize` forwards to it.
  container_ = make<pv::PageView>();
  if (params_.style.bgColor) container_->setBackgroundColor(params_.style.bgColor);
  addChild(container_);
  points_ = make<PagePoints>(params_.style.pagePoint, *container_);
  points_->setPosition(0, params_.style.pagePoint.offset.value_or(0));
  points_->setVisible(params_.showPagePoint);
  addChild(points_);
  setContentSize({params_.width, params_.height});
  container_->onPageTurn([this](pv::PageView&) { check(); });
  for (int i = 0; i < params_.numPages; ++i) addPage();
  scrollToPage(params_.defaultPage);
  setScrollThreshold(params_.scrollThreshold);
}

void PageView::check() {
  const int now = getCurPageIndex();
  // `told_` is updated before the callback runs, so a callback that turns the page again is
  // compared with the new page. It starts at 0, which is why the first report has 0 as the
  // previous page.
  if (const int last = std::exchange(told_, now); last != now) params_.onChange(*container_, now, last);
}

std::shared_ptr<Panel> PageView::addPage() {
  const auto page = insertPage(getPageNum() + 1);
  check();
  return page;
}

std::shared_ptr<Panel> PageView::insertPage(int idx) {
  auto page = make<Panel>();
  // An index below 1 inserts at the front. `addPage` passes one more than the number of pages,
  // which appends.
  container_->insertPage(page, static_cast<std::size_t>(std::max(idx, 1) - 1));
  return page;
}

void PageView::removePage(const std::shared_ptr<Panel>& page) {
  container_->removePage(page);
  // The current index may shift when a page goes; recording it here keeps the next `check` from
  // reporting that shift as a page turn.
  told_ = getCurPageIndex();
}

void PageView::removePageAtIndex(int idx) {
  if (!getPage(idx)) return;
  container_->removePageAtIndex(static_cast<std::size_t>(idx - 1));
  told_ = getCurPageIndex();
}

void PageView::removeAllPages() { container_->removeAllPages(); }

void PageView::scrollToPage(int idx) { container_->scrollToPage(idx - 1); }

std::shared_ptr<pv::Widget> PageView::getPage(int idx) const {
  // The test comes before the cast, since a negative number would wrap to a huge unsigned index.
  return idx < 1 ? nullptr : container_->getPage(static_cast<std::size_t>(idx - 1));
}

Node::Ptr PageView::addChildToPage(int idx, const Ptr& child, std::int64_t z, std::int64_t tag) {
  const auto page = getPage(idx);
  if (!page) return nullptr;
  page->addChild(child, z, tag);
  return child;
}

Node::Ptr PageView::getChildAtPageByTag(int idx, std::int64_t tag) const {
  const auto page = getPage(idx);
  return page ? page->getChildByTag(tag) : nullptr;
}

void PageView::setScrollThreshold(std::optional<double> pixels) {
  // An empty value restores the default distance.
  container_->setCustomScrollThreshold(pixels.value_or(100));
}

void PageView::setContentSize(Size size) {
  Widget::setContentSize(size);
  container_->setContentSize(size);
}

std::shared_ptr<PageView> newPageView(const PageViewParams& params) { return newControl<PageView>(params); }

}  // namespace PVUI
