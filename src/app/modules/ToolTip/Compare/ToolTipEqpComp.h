#pragma once

#include "app/modules/ToolTip/Compare/CompareRow.h"

/// A piece of equipment that another player has linked in the chat, and to its right the player's own piece
/// of that type.
class ToolTipEqpComp : public ToolTipFor<ItemSource> {
 public:
  ToolTipEqpComp() : ToolTipFor(invisibleFrame()) {}

 private:
  void fill(const ItemSource& source, ToolTipProvider& tip) override;
};
