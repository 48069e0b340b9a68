// A row of item cells.
//
//   ui.setChild("awards", newItemRow(quest.awards));
//   ui.setChild("gifts", newItemRow(FixedGiftBagConfig::parseRewards(text), {.scale = 0.8}));
#pragma once

#include "app/gamebase/item/ItemCell.h"

/// A fixed number of cells, the first centred on the row's position. Items appear at once, or pop in one
/// after the other.
class ItemDisplayComponents : public pv::Node {
 public:
  struct Params {
    double xoffSet = 55;  // from cell to cell
    int num = 5;
    double scale = 1;
    bool isJump = false;    // items pop in
    double duration = 0.3;  // seconds for each
  };

  explicit ItemDisplayComponents(const Params& params) : params_(params) {}
  void build() override;

  /// Items beyond the last cell are not shown. It ends a pop-in that is under way.
  void updateDataProvider(std::vector<CellItem> items);

 private:
  void popIn(const std::shared_ptr<ItemCell>& place, const CellItem& item);

  Params params_;
  std::vector<std::shared_ptr<ItemCell>> cells_;
  Ptr flying_;  // holds the cells that pop in
  pv::Timer nextPop_;
};

struct ItemRowParams {
  double x = 0, y = 0;
  pv::Point anchorPoint = PVUI::POINT_CENTER;
  double scale = 1;
  double gap = 10;  // between cells
  int most = 8;     // further items are not shown
  bool isJump = false;
};

/// A row that is as long as its items. What is no item, such as a skill among awards, is left out.
pv::Node::Ptr newItemRow(std::vector<CellItem> items, const ItemRowParams& params = {});
/// The same for a list of anything that a `CellItem` converts from.
template <class Source>
pv::Node::Ptr newItemRow(const std::vector<Source>& items, const ItemRowParams& params = {}) {
  return newItemRow(std::vector<CellItem>(items.begin(), items.end()), params);
}
