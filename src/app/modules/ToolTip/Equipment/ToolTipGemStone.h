#pragma once

#include "app/modules/ToolTip/ToolTipBase.h"

struct GemLadder {
  int type = 0;           // `EEquip`
  int index = 1;          // the hole
  int level = 0;          // 0 shows as 1
  bool showGray = false;  // the gem is not inlaid
};

/// What a gem gives in one hole at each level, from its own to the highest.
class ToolTipGemStone : public ToolTipFor<GemLadder> {
  void fill(const GemLadder& gem, ToolTipProvider& tip) override;
};
