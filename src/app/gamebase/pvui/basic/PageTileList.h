// A fixed number of pages with slots for items. `newPageTileView` makes as many pages as its items need.
#pragma once

#include "app/gamebase/pvui/basic/PageTileView.h"

namespace PVUI {

struct PageTileListStyle {
  struct PageTab {
    std::optional<std::string> selectedSkin = {}, unselectedSkin = {};
    double gap = 30, height = 26;  // between the tabs; of the area below the items
  };
  double itemGap = 10, paddingX = 5, paddingY = 0;
  PageTab pageTab = {};
};

template <class Item>
struct PageTileListParams {
  double x = 0, y = 0, width = 300, height = 300;
  int colCount = 3, rowCount = 3, pageCount = 3;
  std::function<Tile<Item>()> itemTemplate;
  std::vector<Item> dataProvider = {};
  bool pageTabVisible = true;
  PageTileListStyle style = {};
  Callback<int, int> onPageChange = {};  // gets the new page and the previous one
  Callback<int, int> onItemTap = {};     // gets the tapped item and the previous one, or 0
};

/// Slots and pages count from 1. Slots without an item are empty; items beyond the last page are hidden until
/// pages are added.
template <class Item>
class PageTileList : public pv::Widget {
 public:
  using Place = std::optional<Item>;
  struct Update {
    int index;
    Place data;
  };

  // `data_` is filled from `params_`, not from the moved-from argument. This relies on `params_`
  // being declared before `data_`, since members are initialized in the order of their
  // declaration.
  explicit PageTileList(PageTileListParams<Item> params)
      : params_(std::move(params)), data_(params_.dataProvider.begin(), params_.dataProvider.end()) {}

  void build() override {
    const PageTileListStyle& style = params_.style;
    const double gap = style.itemGap, tabs = params_.pageTabVisible ? style.pageTab.height : 0;
    // The view adds half a gap around the tiles of a page, so half a gap is taken off here and the
    // first item starts exactly at the padding. With the default style, x is 5 - 5 = 0 and y is 0
    // - 5 + 26 = 21.
    const double x = style.paddingX - gap / 2, y = style.paddingY - gap / 2 + tabs;
    setContentSize({params_.width, params_.height});
    // The item sizes are chosen so that a page fills the list. By default the width is (300 - 0) /
    // 3 - 10 = 90: three items and two gaps take 290, and the padding of 5 on both sides makes
    // 300. For the height, the strip for the tabs is taken off first.
    view_ = newPageTileView<Place>(
        {.x = x,
         .y = y,
         .colCount = params_.colCount,
         .rowCount = params_.rowCount,
         .itemWidth = (params_.width - 2 * x) / params_.colCount - gap,
         .itemHeight = (params_.height - tabs - 2 * (y - tabs)) / params_.rowCount - gap,
         .itemRowGap = gap,
         .itemColGap = gap,
         .itemTemplate = [create = params_.itemTemplate] { return newPlace(create()); },
         .dataProvider = places(),
         .showPagePoint = params_.pageTabVisible,
         .style = {.pagePoint = {.gap = style.pageTab.gap,
                                 .offset = 5 - y,
                                 .normalSkinSrc = style.pageTab.unselectedSkin,
                                 .selectedSkinSrc = style.pageTab.selectedSkin}},
         .isForce = true,
         .onChange =
             [this](pv::PageView&, int now, int last) {
               // The view reports its first page with a previous page of 0; that call is not
               // passed on.
               if (last > 0) params_.onPageChange(now, last);
             },
         .onSelectedIndexChange =
             [this](const auto& change) {
               // The view's items are themselves optional, so this tests the slot's content: taps
               // on empty slots are not reported.
               if (*change.selected.value) params_.onItemTap(change.selected.pos, change.last.pos);
             }});
    addChild(view_);
  }

  const std::vector<Place>& getDataProvider() const { return data_; }
  /// Slots beyond the new items become empty.
  void setDataProvider(const std::vector<Item>& value) {
    // The list of slots never shrinks here. Two new items in place of five leave two filled slots
    // and three empty ones, and `getDataProvider` still returns five entries.
    const std::size_t count = std::max(value.size(), data_.size());
    data_.assign(value.begin(), value.end());
    data_.resize(count);
    view_->setDataProvider(places());
  }
  void updateItemAtIndex(Place data, int index) {
    if (index < 1) return;
    // An index past the end grows the list with empty slots: with four entries, index 7 adds slots
    // 5 and 6 empty and fills 7.
    data_.resize(std::max(data_.size(), static_cast<std::size_t>(index)));
    // This must copy, because the next line moves `data` into the view.
    data_[static_cast<std::size_t>(index - 1)] = data;
    view_->updateDataProvider(index, std::move(data));
  }
  void updateDataProvider(const std::vector<Update>& updateInfos) {
    for (const Update& update : updateInfos) updateItemAtIndex(update.data, update.index);
  }
  /// Null while the slot is not visible.
  Ptr getNodeAtIndex(int index) const { return view_->getNode(index); }
  /// Appends `num` pages.
  void createNewPagePim(int num) {
    // A negative `num` adds nothing. The larger page count makes `places` return more slots, which
    // also brings items into view that lay beyond the last page.
    params_.pageCount += std::max(num, 0);
    view_->setDataProvider(places());
  }

 private:
  // Adapts an item's tile to a slot that may be empty. An empty slot hides the node and skips the
  // tile's own `setState`, which therefore always gets a real item. The node is captured as a raw
  // pointer, so the function must not be called after the node is gone.
  static Tile<Place> newPlace(Tile<Item> tile) {
    const auto show = [node = tile.node.get(), setState = tile.setState](const Place& item, int pos,
                                                                         bool selected) {
      node->setVisible(item.has_value());
      if (item) setState(*item, pos, selected);
    };
    return {tile.node, show};
  }
  // Pads or cuts a copy of `data_` to exactly the slots of all pages. The view makes as many pages
  // as its items need, so this length fixes the page count: 3 pages of 3 by 3 give 27 entries,
  // whether `data_` holds 10 or 30. `data_` itself keeps the surplus.
  std::vector<Place> places() const {
    std::vector<Place> all = data_;
    all.resize(static_cast<std::size_t>(params_.pageCount * params_.colCount * params_.rowCount));
    return all;
  }

  PageTileListParams<Item> params_;
  std::vector<Place> data_;
  std::shared_ptr<PageTileView<Place>> view_;
};

template <class Item>
std::shared_ptr<PageTileList<Item>> newPageTileList(PageTileListParams<Item> params) {
  auto list = pv::make<PageTileList<Item>>(params);
  list->setAnchorPoint(POINT_LEFT_BOTTOM);
  list->setPosition(params.x, params.y);
  return list;
}

}  // namespace PVUI
