// Long lists and grids of equal items.
#pragma once

#include "app/gamebase/pvui/basic/ScrollView.h"
#include "app/gamebase/pvui/basic/Tile.h"

namespace PVUI {

/// The part that is independent of the item type.
class TileListBase : public pv::ScrollView {
 public:
  /// Scrolls the item into the first line, as far as possible.
  void setMinViewPos(int pos);
  /// 0 at the top or left; 100 at the other end, and when there is nothing to scroll.
  double getPercent() const;
  /// The size of the content, without the padding.
  pv::Size getRealSize() const { return grid_->getSize(); }

  const std::shared_ptr<AutoHideNode>& getHideNode() const { return grid_; }

 protected:
  void sizeChanged() override;
  using SlideCallback = Callback<TileListBase&, std::string_view>;
  void start(const ScrollViewParams& view, AutoHideNodeParams grid, pv::Insets padding);
  void tellSlides(SlideCallback onSlideChange, double offsetDistance);

 private:
  void fit();
  bool isVertical() const { return getDirection() == Vertical; }

  std::shared_ptr<AutoHideNode> grid_;
  pv::Insets padding_;
  bool pulledTop_ = false, pulledBottom_ = false;
};

template <class Item>
struct TileListParams {
  double x = 0, y = 0;
  double width = 200, height = 200;  // a vertical list is as wide as its items, a horizontal one as high
  pv::Point anchorPoint = POINT_LEFT_BOTTOM;
  pv::ScrollView::Direction direction = pv::ScrollView::Vertical;
  int colCount = 5, rowCount = 5;  // items per line; the direction decides which is used
  std::optional<double> itemWidth = {}, itemHeight = {};  // default: the first tile's size
  double itemRowGap = 0, itemColGap = 0;                  // between columns, between rows
  pv::Insets padding = {};
  std::function<Tile<Item>()> itemTemplate;
  TileItems<Item> dataProvider = {};
  bool bounceEnabled = true;
  ScrollStyle style = {};
  bool isCancelState = false;  // a tap on the selected item deselects it
  bool isForce = false;        // a tap on the selected item calls back again
  bool isReverseZOrder = false, swallowTouches = true;
  /// Items can be selected only if this is set.
  Callback<const TileSelection<Item>&> onSelectedIndexChange = {};
  /// Gets "SCROLL_TO_TOP", "BOUNCE_BOTTOM" and the like; "SCROLL_TO_TOP_EX" and "SCROLL_TO_BOTTOM_EX" once
  /// the list was pulled more than `offsetDistance` beyond its end and released.
  Callback<TileListBase&, std::string_view> onSlideChange = {};
  double offsetDistance = 0;
};

/// Only the items in sight have a node, so ten thousand cost as much as twenty. A feature's list:
///
///     auto friends = PVUI::newTileList<Friend>(
///         {.height = 600,
///          .colCount = 1,
///          .itemTemplate = [] { return make<FriendRow>(); },  // has `void setState(const Friend& who)`
///          .dataProvider = friendCache.getFriendList(),
///          .onSelectedIndexChange = [](const auto& change) { talkTo(change.selected.value->name); }});
///
/// A small row needs no class:
///
///          .itemTemplate = [] {
///            auto name = PVUI::newLabel();
///            return PVUI::Tile<Friend>(name, [name](const Friend& who) { name->setString(who.name); });
///          },
template <class Item>
class TileList : public Tiled<Item, TileListBase> {
 public:
  explicit TileList(TileListParams<Item> params) : params_(std::move(params)) {}

  void build() override {
    const auto& p = params_;
    AutoHideNodeParams grid{.isVertical = p.direction == pv::ScrollView::Vertical,
                            .colCount = p.colCount,
                            .rowCount = p.rowCount,
                            .itemRowGap = p.itemRowGap,
                            .itemColGap = p.itemColGap,
                            .itemWidth = p.itemWidth,
                            .itemHeight = p.itemHeight,
                            .isReverseZOrder = p.isReverseZOrder,
                            .swallowTouches = p.swallowTouches,
                            .isCancelState = p.isCancelState,
                            .isForce = p.isForce};
    this->fillIn(grid, p);
    this->start({.x = p.x,
                 .y = p.y,
                 .width = p.width,
                 .height = p.height,
                 .anchorPoint = p.anchorPoint,
                 .direction = p.direction,
                 .bounceEnabled = p.bounceEnabled,
                 .style = p.style},
                std::move(grid), p.padding);
    if (p.onSlideChange) this->tellSlides(p.onSlideChange, p.offsetDistance);
    this->setDataProvider(std::move(params_.dataProvider));
  }

 private:
  TileListParams<Item> params_;
};

/// The initially visible tiles are filled before it returns.
template <class Item>
std::shared_ptr<TileList<Item>> newTileList(TileListParams<Item> params) {
  return pv::make<TileList<Item>>(std::move(params));
}

}  // namespace PVUI
