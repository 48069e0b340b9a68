// The virtualised grid behind tile lists and pages. Screens use `newTileList` and `newPageTileView`.
#pragma once

#include <map>
#include <vector>

#include "app/gamebase/pvui/Style.h"
#include "engine/widgets/Widget.h"

namespace PVUI {

class TileData;

/// A reusable node that can show any item.
struct TileContent {
  pv::Node::Ptr node;
  std::function<void(int pos)> setState = {};  // fills the node with the item at that position
  bool isNumbered = false;                     // shows its position, so is refilled when that changes
};

struct AutoHideNodeParams {
  std::weak_ptr<pv::Node> rectNode = {};  // the viewport
  bool isVertical = false;                // scrolls by rows, else by columns
  int colCount = 5, rowCount = 5;
  double itemRowGap = 0, itemColGap = 0;  // between columns, between rows
  std::optional<double> itemWidth = {}, itemHeight = {};
  std::function<TileContent()> itemTemplate = {};
  bool isReverseZOrder = false, swallowTouches = true;
  bool isCancelState = false, isForce = false;  // see `TileListParams`
  std::function<void()> onItemNumChange = {};
  std::function<void(int selectedPos, int lastPos)> onSelected = {};  // 0: none
  std::function<void(int pos)> onMinViewPos = {};                     // asks the owner to scroll there
};

/// Creates nodes only for the visible items and recycles them while scrolling. Its origin is the upper-left
/// corner of the first item. Positions count from 1, line by line.
class AutoHideNode : public pv::Node {
 public:
  explicit AutoHideNode(AutoHideNodeParams params);
  void build() override;

  /// Replaces the items.
  void setData(std::shared_ptr<TileData> data);
  const std::shared_ptr<TileData>& getData() const { return data_; }
  // Call these after the data has changed.
  void insert(int pos);
  void remove(int pos, bool isAction);
  void update(int pos);
  void reset();
  void setMinViewPos(int pos);

  /// Updates the visible items immediately. On stage this happens every frame.
  void forceUpdate();
  /// Selects an item as if it had been tapped.
  void setSelected(int pos, bool force);

  int getTileNum() const;
  // The first and last position that have a node; -1 if none has.
  int getMinViewPos() const { return cells_.empty() ? -1 : cells_.begin()->first; }
  int getMaxViewPos() const { return cells_.empty() ? -1 : cells_.rbegin()->first; }
  std::vector<int> getViewItemPos() const;
  /// Null while the item is not visible.
  Ptr getNode(int pos) const;

  pv::Size getSize() const;
  pv::Size getPageSize() const { return sizeOf(params_.colCount, params_.rowCount); }
  pv::Size getItemSize() const { return item_; }
  int getItemNumPerPage() const { return params_.colCount * params_.rowCount; }
  /// The centre of an item, in grid and in screen coordinates.
  pv::Point getCenter(int pos) const;
  pv::Point getWorldPosition(int pos) const { return convertToWorldSpace(getCenter(pos)); }

 protected:
  void entered() override;
  void cleanedUp() override;
  // Convert between item positions and layout order, for grids that number their items differently.
  virtual int getLocalPos(int pos) const { return pos; }
  virtual int getUserPos(int local) const { return local; }

  const AutoHideNodeParams params_;

 private:
  struct Cell {
    std::shared_ptr<pv::Widget> widget;
    TileContent content;
    int pos = 0;  // kept while it is idle
    bool idle = true, stale = false;
  };
  using CellPtr = std::shared_ptr<Cell>;
  struct Lines {
    int first, last;
    bool operator==(const Lines&) const = default;
  };

  int lineLength() const { return std::max(params_.isVertical ? params_.colCount : params_.rowCount, 1); }
  int lineOf(int pos) const { return (getLocalPos(pos) - 1) / lineLength() + 1; }
  pv::Size sizeOf(int columns, int rows) const;
  Lines linesInSight(const pv::Node& view) const;
  CellPtr newCell();
  CellPtr takeCell(int pos);
  void hide(const CellPtr& cell);
  void place(const Cell& cell) const;
  void renumber(int from, int by);
  void slide(int pos);

  std::shared_ptr<TileData> data_;
  pv::Size item_;
  std::map<int, CellPtr> cells_;
  std::vector<CellPtr> idle_;
  Lines lines_{0, 0};
  int itemNum_ = -1;  // last reported
  bool stale_ = true;
  int slidePos_ = 0;  // first item that slides to close a deletion's gap
  double slideWay_ = 0;
};

std::shared_ptr<AutoHideNode> newAutoHideNode(AutoHideNodeParams params);

}  // namespace PVUI
