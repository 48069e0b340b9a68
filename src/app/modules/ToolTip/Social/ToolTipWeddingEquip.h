#pragma once

#include "app/modules/ToolTip/ToolTipComs.h"

/// A wedding ring, with the bonuses of its level and stars. In the bag it can be worn or recycled, and a worn
/// one leads to where its stars are raised.
class ToolTipWeddingEquip : public ToolTipFor<ItemSource> {
  void fill(const ItemSource& source, ToolTipProvider& tip) override;
};
