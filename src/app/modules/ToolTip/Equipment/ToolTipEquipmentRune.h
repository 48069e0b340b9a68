#pragma once

#include "app/modules/ToolTip/ToolTipBase.h"

struct RuneLadder {
  int level = 0;  // of the rune in the hole; 0: none
  std::string runeName = {};
  bool active = false;
  int equipType = 0;  // `EEquip`
  int hole = 1;
};

/// What a rune gives in one hole at each level, from its own to the highest.
class ToolTipEquipmentRune : public ToolTipFor<RuneLadder> {
  void fill(const RuneLadder& rune, ToolTipProvider& tip) override;
};
