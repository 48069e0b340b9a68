// Inputs for the samples that kinds register with `Feature::toolTipSample`.
#pragma once

#include "app/gamebase/item/ItemCell.h"

namespace ToolTipSamples {

/// The id of the first row that fits. Throws `Error` if the sample world has none.
int findItemCode(const std::function<bool(const ItemData&)>& fits);
/// Made today, with a uid that no real item has. `jsStr` holds its extras.
ItemData item(int itemCode, int amount = 1, const std::string& jsStr = {});
/// The same of the first row in that group.
ItemData item(ItemGroup group, int amount = 1, const std::string& jsStr = {});
/// In a cell of the bag, which is the default, an item has its buttons.
std::shared_ptr<ItemCell> cell(const ItemData& item,
                               const ItemCellContext& context = {.cellType = ItemCellType::PLAYER_BACK_PACK});

}  // namespace ToolTipSamples
