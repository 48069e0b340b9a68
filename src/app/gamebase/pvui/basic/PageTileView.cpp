/*
 * Lays one grid of items over all pages of a page view and keeps the number of pages in step with
 * the number of items. `PagedGrid` translates between the callers' numbering and the grid's own.
 * `start` must come before any items are supplied, because the callback for a changed item count
 * reads `grid_`.
 */
#include "app/gamebase/pvui/basic/PageTileView.h"

using namespace pv;

namespace PVUI {
namespace {

/// The grid behind a paged view. Its lines are the columns of all pages, but its items run row by row within
/// a page.
class PagedGrid : public AutoHideNode {
 public:
  using AutoHideNode::AutoHideNode;

 protected:
  int getLocalPos(int pos) const override {
    const int columns = params_.colCount, page = (pos - 1) / getItemNumPerPage(),
              rest = (pos - 1) % getItemNumPerPage();
    // With 3 columns and 2 rows, item 8 is the second on page 2: (1 * 3 + 1) * 2 + 0 + 1 = 9.
    // `getUserPos` is the exact inverse and turns 9 back into 8; change both together.
    return (page * columns + rest % columns) * params_.rowCount + rest / columns + 1;
  }
  int getUserPos(int local) const override {
    const int columns = params_.colCount, column = (local - 1) / params_.rowCount,
              row = (local - 1) % params_.rowCount;
    return column / columns * getItemNumPerPage() + row * columns + column % columns + 1;
  }
};

}  // namespace

void PageTileViewBase::start(AutoHideNodeParams grid, Insets padding) {
  const double gap = grid.itemRowGap;
  grid.rectNode = getPageViewNode();
  grid.onItemNumChange = [this] { fit(); };
  grid.onMinViewPos = [this](int pos) { setMinViewPos(pos); };
  grid_ = make<PagedGrid>(std::move(grid));
  const Size page = grid_->getPageSize();
  setContentSize({page.width + gap, page.height + padding.top + padding.bottom});
  grid_->setPosition(padding.left, padding.bottom + page.height);
  getPageViewNode()->addChild(grid_, 1);
}

void PageTileViewBase::fit() {
  // Rounds up: 10 items at 9 per page need 18 / 9 = 2 pages, and no items need none. Surplus pages
  // go from the end.
  const int perPage = grid_->getItemNumPerPage(), needed = (grid_->getTileNum() + perPage - 1) / perPage;
  while (getPageNum() < needed) addPage();
  while (getPageNum() > needed) removePageAtIndex(getPageNum());
}

void PageTileViewBase::setMinViewPos(int pos) {
  // Positions without an item are ignored. At 9 per page, item 9 is on page 1 and item 10 on page
  // 2.
  if (pos >= 1 && pos <= grid_->getTileNum()) scrollToPage((pos - 1) / grid_->getItemNumPerPage() + 1);
}

}  // namespace PVUI
