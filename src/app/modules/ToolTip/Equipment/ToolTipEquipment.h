#pragma once

#include "app/modules/ToolTip/ToolTipComs.h"

/// A piece of equipment: its stars, power, attributes and runes. A cell of the role panel gets buttons for
/// the functions of the equipment screen, and a cell of the bag one to wear the piece.
class ToolTipEquipment : public ToolTipFor<ItemSource> {
  void fill(const ItemSource& source, ToolTipProvider& tip) override;
};
