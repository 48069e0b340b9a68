#pragma once

#include "app/gamebase/item/ItemCell.h"

/// A cell of the equipment screen. An arrow tells that the item can be improved on the cell's tab.
class ItemCellEquip : public ItemCell {
 public:
  struct Options {
    bool isHideUpIcon = false;
  };

  ItemCellEquip(const ItemCellParams& params, Options options) : ItemCell(params), options_(options) {}

  /// The tab that it serves, from 1. It counts from the next `setData` on.
  void setCurLayerIndex(int index) { layerIndex_ = index; }
  /// Whether the cell serves the tab of this name; false while the screen is closed.
  bool isLayerType(std::string_view name) const;
  bool isUpLevelIconVisible() const;

 private:
  void _reset() override;
  void _setUnnilData(const ItemData& item) override;

  Options options_;
  int layerIndex_ = 1;
  Ptr upLevelIcon_;
};

std::shared_ptr<ItemCellEquip> newItemCellEquip(const ItemCellParams& params,
                                                ItemCellEquip::Options options = {});
