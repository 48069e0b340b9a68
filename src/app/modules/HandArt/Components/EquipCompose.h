#pragma once

#include "app/gamebase/mvc/Screen.h"
#include "app/modules/Player/Pack/BagRecord.h"

/// Takes marked items of the bag apart for wash points. It lists the bag as it is when it opens.
class EquipCompose : public Screen {
 public:
  EquipCompose();

 private:
  struct Cell {
    BagRecord record;
    pv::Node::Ptr mark;
  };

  void setUp(const std::any&) override;
  void initComposeItemList();
  void toggleCell(std::size_t index);
  void toggleQuality(int box);
  Layout qualityBox(int box) const { return ui.in("check" + std::to_string(box)); }
  void updateValues();
  void decompose();

  std::vector<Cell> cells_;
  std::vector<std::int64_t> composeList_;  // guids of the marked items
};
