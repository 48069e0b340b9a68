/*
 * Builds a cell from two pictures instead of an item record, and makes its ready variants for
 * experience and money.
 */
#include "app/gamebase/item/ItemCellEx.h"

#include "app/gamebase/item/ItemCellParts.h"

using ItemCellParts::picture;

void ItemCellEx::build() {
  ItemCell::build();
  // The look is applied once, at build; an empty path selects the default picture.
  setIconSrc(look_.iconSrc.empty() ? picture("item_exp") : look_.iconSrc);
  showItemColorNode(look_.framSrc.empty() ? picture("cell_frame_4") : look_.framSrc);
}

std::shared_ptr<ItemCellEx> newItemCellEx(const ItemCellParams& params, const ItemCellEx::Look& look) {
  return PVUI::newControl<ItemCellEx>(params, look);
}

std::shared_ptr<ItemCellEx> newItemCellExp(const ItemCellParams& params) { return newItemCellEx(params, {}); }

// It leaves the frame path empty, so the frame falls back to the default.
std::shared_ptr<ItemCellEx> newItemCellMoney(const ItemCellParams& params) {
  return newItemCellEx(params, {.iconSrc = picture("item_gold")});
}
