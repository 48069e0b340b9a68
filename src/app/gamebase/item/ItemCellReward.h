#pragma once

#include "app/gamebase/item/ItemCell.h"
#include "config/GiftBags.h"

/// A cell for a reward. Its tooltip opens in the loading layer, above dialogs and guides.
class ItemCellReward : public ItemCell {
 public:
  using ItemCell::ItemCell;

  /// A kind of reward that no item stands for leaves the cell as it is.
  void setReward(const Reward& reward);

 private:
  Ptr getTipFather() const override;
};

std::shared_ptr<ItemCellReward> newItemCellReward(const ItemCellParams& params = {});
