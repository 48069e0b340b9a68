// A one-column list for many rows of one height, whose rows slide when one is inserted or moved.
#pragma once

#include <algorithm>

#include "app/gamebase/pvui/basic/ScrollView.h"
#include "app/gamebase/pvui/basic/Tile.h"
#include "app/gamebase/pvui/basic/Widget.h"

namespace ChatMemberList {

/// Rows count from 1.
struct Selection {
  pv::Node::Ptr widget = {}, node = {};
  int index = 0;
  pv::Node::Ptr lastNode = {};  // null at the first selection
  int lastIndex = -1;
};

struct Geometry {
  double x = 0, y = 0, width = 200, height = 200;
  pv::Point anchorPoint = PVUI::POINT_LEFT_BOTTOM;
  double itemH = 0, itemGap = 0;  // with a gap below 0 the rows overlap
};

/// The part that is independent of the item type. A row gets its cell when it first comes into view, and
/// keeps it. The content is as high as the cells that exist. Changes show at the end of the frame.
class ListBase : public pv::ScrollView {
 public:
  void build() override;

  /// The row's data has changed.
  void setDirtyCell(int index);
  /// Selects a row as if it were tapped.
  void setSelected(int index);
  /// Scrolls on by the rows above that one, but no further than to the last five.
  void scrollTo(int index);

 protected:
  using Bind = std::function<void(int index)>;
  struct Content {
    Ptr node;
    Bind bind;
  };

  ListBase(const Geometry& geometry, PVUI::Callback<const Selection&> onSelected)
      : geometry_(geometry), onSelected_(std::move(onSelected)) {}
  virtual int count() const = 0;
  virtual Content newContent() = 0;

  // These change the cells, before the data. They log an index that is out of range and return false.
  bool insertCell(int index);
  bool removeCell(int index);
  bool moveCell(int from, int to);
  void clearCells();

  void entered() override;

 private:
  struct Cell {
    int index = 0;
    bool dirty = true;  // must be bound again
    Ptr widget = {};
    Content content = {};
  };
  using CellPtr = std::shared_ptr<Cell>;
  /// A row on its way from `from` to `to`. For an inserted row the two are equal.
  struct Slide {
    int from = 0, to = 0;
    double seconds = 0;
  };

  double pitch() const { return geometry_.itemH + geometry_.itemGap; }
  bool checkIndex(int index, int last, const char* complaint) const;
  CellPtr cellAt(int index) const;
  void requireCells(int first, int last);
  void shiftCells(int first, int last, int by);
  void createWidget(const CellPtr& cell);
  void select(const CellPtr& cell);

  void updateCells();
  void bindCells();
  void sizeContent();
  /// The row's place as a fractional index, while it slides.
  double placeOf(int index) const;
  void stepSlides(double seconds);

  Geometry geometry_;
  PVUI::Callback<const Selection&> onSelected_;
  Ptr layout_;
  std::vector<CellPtr> cells_;
  CellPtr lastSelected_;
  int itemNum_ = 0, lastItemNum_ = 0;  // cells with a widget: now, and when the content was sized
  bool cellDirty_ = true;              // the cells must be placed again
  double frameSeconds_ = 0;
  std::optional<Slide> insertion_, movement_;
  std::optional<int> selectedIndex_, scrollToIndex_;  // pending
};

template <class Item>
struct Params {
  Geometry geometry = {};
  std::vector<Item> dataProvider = {};
  std::function<PVUI::Tile<Item>()> itemTemplate;
  /// The list draws no selection; this callback does.
  PVUI::Callback<const Selection&> onSelectedIndexChange = {};
};

template <class Item>
class List : public ListBase {
 public:
  explicit List(Params<Item> params)
      : ListBase(params.geometry, std::move(params.onSelectedIndexChange)),
        data_(std::move(params.dataProvider)),
        itemTemplate_(std::move(params.itemTemplate)) {}

  void setDataProvider(std::vector<Item> list) {
    clearCells();
    data_ = std::move(list);
  }
  /// Call `setDirtyCell` after changing an item.
  std::vector<Item>& getDataProvider() { return data_; }

  bool insertCellByIndex(int index, Item data) {
    if (!insertCell(index)) return false;
    data_.insert(at(index), std::move(data));
    return true;
  }
  bool removeCellByIndex(int index) {
    if (!removeCell(index)) return false;
    data_.erase(at(index));
    return true;
  }
  void moveToIndex(int from, int to) {
    if (!moveCell(from, to)) return;
    if (from > to)
      std::rotate(at(to), at(from), at(from + 1));
    else
      std::rotate(at(from), at(from + 1), at(to + 1));
  }

 private:
  auto at(int index) { return data_.begin() + (index - 1); }
  int count() const override { return static_cast<int>(data_.size()); }
  Content newContent() override {
    const PVUI::Tile<Item> tile = itemTemplate_();
    return {tile.node, [this, fill = tile.setState](int index) { fill(Item(*at(index)), index, false); }};
  }

  std::vector<Item> data_;
  std::function<PVUI::Tile<Item>()> itemTemplate_;
};

template <class Item>
std::shared_ptr<List<Item>> newList(Params<Item> params) {
  return pv::make<List<Item>>(std::move(params));
}

}  // namespace ChatMemberList
