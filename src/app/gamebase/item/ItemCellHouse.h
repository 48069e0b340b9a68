#pragma once

#include "app/gamebase/item/ItemCell.h"

/// A cell of the estate's warehouse or bag. Its tooltip has one more button, which moves the item.
class ItemCellHouse : public ItemCell {
 public:
  struct Options {
    std::string btnTipText = {};  // default: "store"
    PVUI::Callback<ItemCell&> btnClick = {};
    bool isHouse = false;  // it lies in the warehouse
  };

  ItemCellHouse(const ItemCellParams& params, Options options)
      : ItemCell(params), options_(std::move(options)) {}

  std::optional<ToolTipType> getTipType() const override { return ToolTipType::HOUSE_TIP; }
  std::string getBtnTipText() const;
  const PVUI::Callback<ItemCell&>& getBtnClick() const { return options_.btnClick; }
  bool getIsHouse() const { return options_.isHouse; }

 private:
  Options options_;
};

std::shared_ptr<ItemCellHouse> newItemCellHouse(const ItemCellParams& params,
                                                const ItemCellHouse::Options& options);
