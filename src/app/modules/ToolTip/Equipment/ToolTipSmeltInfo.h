#pragma once

#include "app/modules/ToolTip/ToolTipBase.h"

/// Explains the smelting of equipment.
class ToolTipSmeltInfo : public ToolTipFor<NoInput> {
  void fill(const NoInput&, ToolTipProvider& tip) override;
};
