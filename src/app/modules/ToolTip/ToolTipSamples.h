// Inputs for the samples that kinds register with `Feature::toolTipSample`.
#pragma once

#include "app/gamebase/item/ItemCell.h"

namespace ToolTipSamples {

/// The id of the first row that fits. Throws `Error` if the sample world has none.
int findItemCode(const std::function<bool(const ItemData&)>& fits);
/// An item that was made today, with a uid that no real item has. `jsStr` holds its extras.
ItemData item(int itemCode, int amount = 1, const std::string& jsStr = {});
/// The same for the first item of a group.
ItemData item(ItemGroup group, int amount = 1, const std::string& jsStr = {});
/// A cell with the item. In the bag, which is the default, the tooltip has its buttons.
std::shared_ptr<ItemCell> cell(const ItemData& item,
                               const ItemCellContext& context = {.cellType = ItemCellType::PLAYER_BACK_PACK});

}  // namespace ToolTipSamples
