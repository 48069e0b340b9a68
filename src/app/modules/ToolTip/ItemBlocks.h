// The blocks of the item tooltip that show what absent features know about an item: component equipment,
// drugs and runes. Each appends its entries to the tooltip.
#pragma once

#include "app/modules/ToolTip/ToolTipComs.h"

namespace ItemBlocks {

/// Whether the item's own buttons are shown: only in the bag and in a feeding panel.
bool _isDisplayBtn(const ItemSource& source);
/// The button that opens the estate's smelting page.
void addSmeltButton(ToolTipProvider& tip);

void _getPowerParams(const ItemSource& source, ToolTipProvider& tip);
void _getAtrUseDesParams(const ItemSource& source, ToolTipProvider& tip);
void _getMountDrugParams(const ItemSource& source, ToolTipProvider& tip);
void _getPetLightDrugParams(const ItemSource& source, ToolTipProvider& tip);
void _getEquipRunePropertyData(const ItemSource& source, ToolTipProvider& tip);

void _getMountEquipParams(const ItemSource& source, ToolTipProvider& tip);
void _getMountEquipBtnParams(const ItemSource& source, ToolTipProvider& tip);
void _getSmeltBtnParams(const ItemSource& source, ToolTipProvider& tip);
void _getPetLightEquipParams(const ItemSource& source, ToolTipProvider& tip);
void _getPetLightEquipBtnParams(const ItemSource& source, ToolTipProvider& tip);

}  // namespace ItemBlocks
