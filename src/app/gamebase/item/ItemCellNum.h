#pragma once

#include "app/gamebase/item/ItemCell.h"

/// Shows "owned/required": the item's amount, green if it is enough and else red, and `exData.amount`.
class ItemCellNum : public ItemCell {
 public:
  using ItemCell::ItemCell;

 private:
  void _reset() override;
  void _setUnnilData(const ItemData& item) override;

  std::shared_ptr<PVUI::Label> required_;
};

std::shared_ptr<ItemCellNum> newItemCellNum(const ItemCellParams& params = {});
