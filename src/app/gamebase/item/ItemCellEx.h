#pragma once

#include "app/gamebase/item/ItemCell.h"

/// A cell for a bare number. It has no record, so a tap only runs its callbacks.
class ItemCellEx : public ItemCell {
 public:
  struct Look {
    std::string iconSrc = {};  // default: experience
    std::string framSrc = {};  // default: purple
  };

  ItemCellEx(const ItemCellParams& params, Look look) : ItemCell(params), look_(std::move(look)) {}
  void build() override;

  void setValue(std::int64_t value) { showAmountLabelNode(value); }

 private:
  Look look_;
};

std::shared_ptr<ItemCellEx> newItemCellEx(const ItemCellParams& params, const ItemCellEx::Look& look);
std::shared_ptr<ItemCellEx> newItemCellExp(const ItemCellParams& params = {});
std::shared_ptr<ItemCellEx> newItemCellMoney(const ItemCellParams& params = {});
