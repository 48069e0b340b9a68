// The typed layer between a screen's items and the grids that show them.
#pragma once

#include "app/gamebase/pvui/basic/AutoHideNode.h"
#include "app/gamebase/pvui/basic/TileListData.h"

namespace PVUI {

/// A recycled node that shows one item at a time. `setState(const Friend& who, int pos, bool selected)` fills
/// it, and is called again when any of the three changes. It may omit the last two parameters.
template <class Item>
struct Tile {
  pv::Node::Ptr node;
  std::function<void(const Item&, int pos, bool selected)> setState;
  bool isNumbered = false;

  /// Wraps a node that has a `setState` member function.
  template <class Row>
  requires requires { &Row::setState; }
  Tile(const std::shared_ptr<Row>& row) : Tile(row, std::bind_front(&Row::setState, row.get())) {}

  /// Wraps any node, with a callback that fills it.
  template <class SetState>
  Tile(pv::Node::Ptr content, SetState fill) : node(std::move(content)) {
    if constexpr (std::invocable<SetState&, const Item&, int, bool>) {
      setState = std::move(fill);
      isNumbered = true;
    } else if constexpr (std::invocable<SetState&, const Item&, int>) {
      setState = [fill](const Item& item, int pos, bool) { fill(item, pos); };
      isNumbered = true;
    } else {
      setState = [fill](const Item& item, int, bool) { fill(item); };
    }
  }
};

/// The items of a list: a vector, a braced list, or a `TileListData` shared with other lists.
template <class Item>
struct TileItems {
  using Data = TileListData<Item>;
  std::shared_ptr<Data> data;
  bool isShared = false;

  TileItems(std::vector<Item> items = {}) : data(std::make_shared<Data>(std::move(items))) {}
  TileItems(std::initializer_list<Item> items) : TileItems(std::vector<Item>(items)) {}
  TileItems(std::shared_ptr<Data> shared) : data(std::move(shared)), isShared(true) {}
};

template <class Item>
struct SelectedTile {
  int pos = 0;  // 0: none
  std::optional<Item> value = {};
  pv::Node::Ptr node = {};  // null while it is not visible
};
template <class Item>
struct TileSelection {
  SelectedTile<Item> selected, last;         // now, and before
  std::shared_ptr<TileListData<Item>> data;  // all items
};

/// The common base of tile lists and paged tile views.
template <class Item, class View>
class Tiled : public View {
 public:
  using View::View;

  /// The selected item stays selected if it is among the new ones, unless `clearClick` is set.
  void setDataProvider(TileItems<Item> items, bool clearClick = false) {
    if (!items.data) return;
    if (data_ && !items.isShared) items.data->setSelected(data_->selectedAmong(items.data->getData()));
    if (clearClick) items.data->setSelected(0);
    data_ = items.data;
    this->getHideNode()->setData(data_);
  }
  const std::shared_ptr<TileListData<Item>>& getDataProvider() const { return data_; }
  int getTileNum() const { return data_->count(); }

  // Only visible items have a node.
  pv::Node::Ptr getNode(int pos) const { return this->getHideNode()->getNode(pos); }
  int getMinViewPos() const { return this->getHideNode()->getMinViewPos(); }  // -1: there is none
  int getMaxViewPos() const { return this->getHideNode()->getMaxViewPos(); }
  std::vector<int> getViewItemPos() const { return this->getHideNode()->getViewItemPos(); }
  /// Refills the visible nodes.
  void updataAllItem() {
    for (const int pos : getViewItemPos()) this->getHideNode()->update(pos);
  }

  // These change the data for all lists that share it. An invalid position is ignored.
  void updateDataProvider(int pos, Item value) {
    if (data_->has(pos)) data_->update(std::move(value), pos);
  }
  void deleteData(int pos, bool isAction = false) { data_->remove(pos, isAction); }
  void insertData(Item value) { data_->insert(std::move(value)); }
  void insertData(Item value, int pos) {
    if (data_->has(pos)) data_->insert(std::move(value), pos);
  }

  /// Selects an item as if it had been tapped. `force` calls back even if it is already selected.
  void setSelected(int pos, bool force = false) { this->getHideNode()->setSelected(pos, force); }
  SelectedTile<Item> getLastSelectedValue() const { return at(data_->getSelected()); }

 protected:
  /// Connects a list's item template and selection callback to the grid's parameters.
  template <class Params>
  void fillIn(AutoHideNodeParams& grid, const Params& params) {
    grid.itemTemplate = [this, create = params.itemTemplate]() -> TileContent {
      if (!create) return {};
      Tile<Item> tile = create();
      return {tile.node,
              [this, tile, shown = std::optional<Item>(), shownPos = 0](int pos) mutable {
                const Item item = data_->at(pos);  // a copy: the callback may change the data
                // A finger means the item that the row has shown until now. A row that was scrolled away and
                // comes back with another one surprises nobody.
                const bool isOther = shown && !isSameEntry(*shown, item);
                if (isOther && shownPos == pos)
                  pv::TouchDispatch::noteRow(*tile.node->getParent());
                else if (isOther || (shown && tile.isNumbered && shownPos != pos))
                  pv::TouchDispatch::leaveBranch(*tile.node->getParent());
                shown = item;
                shownPos = pos;
                tile.setState(item, pos, data_->getSelected() == pos);
              },
              tile.isNumbered};
    };
    if (params.onSelectedIndexChange)
      grid.onSelected = [this, call = params.onSelectedIndexChange](int selected, int last) {
        call({at(selected), at(last), data_});
      };
  }

 private:
  SelectedTile<Item> at(int pos) const {
    if (!data_->has(pos)) return {};
    return {pos, data_->at(pos), getNode(pos)};
  }

  std::shared_ptr<TileListData<Item>> data_;
};

}  // namespace PVUI
