/*
 * Fills the tooltip with one info panel, whose text comes from the smelting queries when the panel
 * is built.
 */
#include "app/modules/ToolTip/Equipment/ToolTipSmeltInfo.h"

#include "app/gamebase/queries/SmeltQueries.h"
#include "app/modules/ToolTip/Equipment/EquipmentComs.h"

void ToolTipSmeltInfo::fill(const NoInput&, ToolTipProvider& tip) {
  tip.content.add([] { return EquipmentComs::newInfoPanel(featureQueries<SmeltQueries>().getSmeltInfo()); });
}
