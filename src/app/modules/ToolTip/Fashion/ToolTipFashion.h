#pragma once

#include "app/modules/ToolTip/ToolTipComs.h"

/// A fashion look: a preview, its power and its attributes. Where the cell stands decides which upgrade level
/// and enchant count it shows, and which button it has.
class ToolTipFashion : public ToolTipFor<ItemSource> {
  void fill(const ItemSource& source, ToolTipProvider& tip) override;
};
