#pragma once

#include "app/gamebase/item/ItemCell.h"

/// A cell that shows a percentage in place of the amount: a discount, or a share of a prize pool.
class HuntForTreasureItemCell : public ItemCell {
 public:
  HuntForTreasureItemCell(const ItemCellParams& params, double discount)
      : ItemCell(params), discount_(discount) {}

 private:
  void _setUnnilData(const ItemData& item) override;

  double discount_;
};

/// A `discount` of 12.5 shows "12.5%".
std::shared_ptr<HuntForTreasureItemCell> newHuntForTreasureItemCell(const ItemCellParams& params,
                                                                    double discount);
