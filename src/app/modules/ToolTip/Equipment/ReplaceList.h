#pragma once

#include "app/gamebase/item/ItemData.h"
#include "app/modules/ToolTip/ToolTipData.h"

/// An equipment slot of a mount or a look. Both functions are asked again whenever the bag changes.
struct ReplaceSlot {
  std::function<std::vector<ItemData>()> getReplaceEquipItem = {};  // unset: no slot, the cells stay empty
  std::function<bool()> canDress = {};
};

/// Adds the first eight pieces that could go into the slot, and a line that tells whether it can be dressed.
/// The tooltip closes when there is no such piece.
void addReplaceList(ToolTipProvider& tip, const ReplaceSlot& slot);
