/*
 * Makes warehouse and bag cells and gives the text of their extra button: the caller's own, or a
 * language string read at the time of the call.
 */
#include "app/gamebase/item/ItemCellHouse.h"

#include "app/common/langReader.h"

std::string ItemCellHouse::getBtnTipText() const {
  return options_.btnTipText.empty() ? langReader::getString(108060) : options_.btnTipText;  // store
}

std::shared_ptr<ItemCellHouse> newItemCellHouse(const ItemCellParams& params,
                                                const ItemCellHouse::Options& options) {
  return PVUI::newControl<ItemCellHouse>(params, options);
}
