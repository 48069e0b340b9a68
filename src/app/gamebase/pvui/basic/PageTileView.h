// Paged grids of items.
#pragma once

#include "app/gamebase/pvui/basic/PageView.h"
#include "app/gamebase/pvui/basic/Tile.h"

namespace PVUI {

/// The part that is independent of the item type.
class PageTileViewBase : public PageView {
 public:
  using PageView::PageView;

  /// Turns to the page with that item.
  void setMinViewPos(int pos);
  /// The centre of an item, in screen coordinates.
  pv::Point getPositionAtIndex(int index) const { return grid_->getWorldPosition(index); }
  pv::Size getItemSize() const { return grid_->getItemSize(); }
  const std::shared_ptr<AutoHideNode>& getHideNode() const { return grid_; }

 protected:
  void start(AutoHideNodeParams grid, pv::Insets padding);

 private:
  void fit();

  std::shared_ptr<AutoHideNode> grid_;
};

/// The room around the tiles of a page; by default half a gap on each side.
struct PagePadding {
  std::optional<double> left = {}, top = {}, bottom = {};
};
template <class Item>
struct PageTileViewParams {
  double x = 0, y = 0;
  pv::Point anchorPoint = POINT_LEFT_BOTTOM;
  int colCount = 5, rowCount = 5;                         // of a page
  std::optional<double> itemWidth = {}, itemHeight = {};  // default: the first tile's size
  double itemRowGap = 0, itemColGap = 0;                  // between columns, between rows
  PagePadding padding = {};
  std::function<Tile<Item>()> itemTemplate;
  TileItems<Item> dataProvider = {};
  bool showPagePoint = true;                   // by default 20 pixels below the items
  std::optional<double> scrollThreshold = {};  // drag distance that turns the page; default 100
  PageViewStyle style = {};
  bool isForce = false;  // a tap on the selected item calls back again
  /// As in `PageViewParams`.
  Callback<pv::PageView&, int, int> onChange = {};
  /// Items can be selected only if this is set.
  Callback<const TileSelection<Item>&> onSelectedIndexChange = {};
};

/// Fills page after page, row by row, and has as many pages as the items need. Only the items in sight have a
/// node. It is used like a `TileList`:
///
///     auto emotes = PVUI::newPageTileView<Emote>({.colCount = 9,
///                                                 .rowCount = 4,
///                                                 .itemTemplate = [] { return make<EmoteTile>(); },
///                                                 .dataProvider = allEmotes(),
///                                                 .onSelectedIndexChange = [](const auto& change) { ... }});
template <class Item>
class PageTileView : public Tiled<Item, PageTileViewBase> {
 public:
  explicit PageTileView(PageTileViewParams<Item> params)
      : Tiled<Item, PageTileViewBase>(pages(params)), params_(std::move(params)) {}

  void build() override {
    PageTileViewBase::build();
    const auto& p = params_;
    AutoHideNodeParams grid{.colCount = p.colCount,
                            .rowCount = p.rowCount,
                            .itemRowGap = p.itemRowGap,
                            .itemColGap = p.itemColGap,
                            .itemWidth = p.itemWidth,
                            .itemHeight = p.itemHeight,
                            .isForce = p.isForce};
    this->fillIn(grid, p);
    this->start(std::move(grid), {.left = p.padding.left.value_or(p.itemRowGap / 2),
                                  .top = p.padding.top.value_or(p.itemColGap / 2),
                                  .bottom = p.padding.bottom.value_or(p.itemColGap / 2)});
    this->setDataProvider(std::move(params_.dataProvider));
  }

 private:
  static PageViewParams pages(const PageTileViewParams<Item>& p) {
    PageViewParams pages{.x = p.x,
                         .y = p.y,
                         .anchorPoint = p.anchorPoint,
                         .showPagePoint = p.showPagePoint,
                         .scrollThreshold = p.scrollThreshold,
                         .style = p.style,
                         .onChange = p.onChange};
    pages.style.pagePoint.offset = pages.style.pagePoint.offset.value_or(-20);
    return pages;
  }

  PageTileViewParams<Item> params_;
};
template <class Item>
std::shared_ptr<PageTileView<Item>> newPageTileView(const PageTileViewParams<Item>& params) {
  return newControl<PageTileView<Item>>(params);
}

}  // namespace PVUI
