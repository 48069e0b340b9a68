#pragma once

#include "app/gamebase/queries/EquipmentQueries.h"
#include "app/modules/ToolTip/ToolTipBase.h"

/// Explains one function of the equipment screen. One that is not open yet gives a message and an empty
/// panel.
class ToolTipEquipmentInfo : public ToolTipFor<EquipmentQueries::Function> {
 public:
  ToolTipEquipmentInfo()
      : ToolTipFor(
            {.minWidth = 0, .paddingLeft = 3, .paddingRight = 3, .paddingTop = 3, .paddingBottom = 17}) {}

 private:
  void fill(const EquipmentQueries::Function& function, ToolTipProvider& tip) override;
};
