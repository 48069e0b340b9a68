// The grid behind lists and pages of equal items. Screens use `newTileList` and `newPageTileView`.
#pragma once

#include <map>
#include <vector>

#include "app/gamebase/pvui/Style.h"
#include "engine/widgets/Widget.h"

namespace PVUI {

class TileData;

/// A node that can show any item.
struct TileContent {
  pv::Node::Ptr node;
  std::function<void(int pos)> setState = {};  // fills the node with the item at that position
  bool isNumbered = false;                     // shows the position, too: filled again when that changes
};

struct AutoHideNodeParams {
  std::weak_ptr<pv::Node> rectNode = {};  // through which the grid is seen
  bool isVertical = false;                // its lines are rows, else columns
  int colCount = 5, rowCount = 5;
  double itemRowGap = 0, itemColGap = 0;  // between columns, between rows
  std::optional<double> itemWidth = {}, itemHeight = {};
  std::function<TileContent()> itemTemplate = {};
  bool isReverseZOrder = false, swallowTouches = true;
  bool isCancelState = false, isForce = false;  // see `TileListParams`
  std::function<void()> onItemNumChange = {};
  std::function<void(int selectedPos, int lastPos)> onSelected = {};  // 0: none
  std::function<void(int pos)> onMinViewPos = {};                     // is to scroll there
};

/// Has nodes only for the items in sight, and uses them again for others when it is scrolled. It lies at the
/// upper left corner of its first item. Positions count from 1, line by line.
class AutoHideNode : public pv::Node {
 public:
  explicit AutoHideNode(AutoHideNodeParams params);
  void build() override;

  /// Shows these items from now on.
  void setData(std::shared_ptr<TileData> data);
  // After changes of the data.
  void insert(int pos);
  void remove(int pos, bool isAction);
  void update(int pos);
  void reset();
  void setMinViewPos(int pos);

  /// Shows what is in sight now, as each frame does on stage.
  void forceUpdate();
  /// As a tap on the item does.
  void setSelected(int pos, bool force);

  int getTileNum() const;
  // Of the items that have a node; -1: none.
  int getMinViewPos() const { return cells_.empty() ? -1 : cells_.begin()->first; }
  int getMaxViewPos() const { return cells_.empty() ? -1 : cells_.rbegin()->first; }
  std::vector<int> getViewItemPos() const;
  /// Null while the item is out of sight.
  Ptr getNode(int pos) const;

  pv::Size getSize() const;
  pv::Size getPageSize() const { return sizeOf(params_.colCount, params_.rowCount); }
  pv::Size getItemSize() const { return item_; }
  int getItemNumPerPage() const { return params_.colCount * params_.rowCount; }
  /// The middle of an item: in the grid, on the screen.
  pv::Point getCenter(int pos) const;
  pv::Point getWorldPosition(int pos) const { return convertToWorldSpace(getCenter(pos)); }

 protected:
  void entered() override;
  void cleanedUp() override;
  // Between positions and places along the lines, for grids that number their items otherwise.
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
  int itemNum_ = -1;  // last told
  bool stale_ = true;
  int slidePos_ = 0;  // from here on the items slide into the place of one that was deleted
  double slideWay_ = 0;
};

std::shared_ptr<AutoHideNode> newAutoHideNode(AutoHideNodeParams params);

}  // namespace PVUI
