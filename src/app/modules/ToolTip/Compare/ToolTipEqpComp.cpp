/*
 * Shows a linked piece and, if the player wears one in that slot, his own after it, both as
 * equipment tooltips.
 */
#include "app/modules/ToolTip/Compare/ToolTipEqpComp.h"

#include "app/modules/ToolTip/Equipment/EquipmentUtil.h"

void ToolTipEqpComp::fill(const ItemSource& source, ToolTipProvider& tip) {
  // Only the item is kept, not its cell, so neither tooltip gets buttons.
  tip.content.add([linked = source.item] {
    constexpr auto kind = ToolTipType::EQUIPMENT;
    auto row = pv::make<CompareRow>(6);
    row->addTip(kind, toToolTipDataOf(kind, linked));
    if (const auto own = EquipmentUtil::getEquipByType(linked))
      row->addTip(kind, toToolTipDataOf(kind, *own));
    return row;
  });
}
