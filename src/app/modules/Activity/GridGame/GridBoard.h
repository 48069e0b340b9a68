#pragma once

#include <string>
#include <vector>

#include "app/gamebase/item/ItemCell.h"
#include "app/modules/Activity/ActivityInfo.h"

struct GridCell {
  enum Type { empty, item, rebate };

  Type type = empty;
  Reward reward;       // of an item cell
  double percent = 0;  // of a rebate cell: the part of the diamonds that comes back

  /// What an item cell shows for this reward; nothing for an empty cell of the road.
  CellItem shown() const;
  bool hasReward() const { return type != empty; }
};

/// A map with a road of thirty cells, and the player's marker on it.
class GridBoard : public pv::Node {
 public:
  static constexpr int CELLS = 30, END = CELLS + 1;
  /// `cells` are at most `CELLS`.
  explicit GridBoard(std::vector<GridCell> cells) : cells_(std::move(cells)) {}
  void build() override;

  /// Walks on from the last position. The start is 0. `claimed` are the numbers of cells.
  void show(int position, const std::vector<int>& claimed);

 private:
  struct Marks {
    int cell = 0;
    Ptr item, sparks, stamp;
  };

  void addCell(int number, const GridCell& cell);
  void addMarker();
  void moveTo(int position);

  std::vector<GridCell> cells_;
  std::vector<Marks> marks_;
  Ptr marker_;
  std::optional<int> position_;
};
