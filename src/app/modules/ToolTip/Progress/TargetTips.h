// Things that the player is advised to do or to get.
#pragma once

#include <variant>

#include "app/modules/ToolTip/ToolTipBase.h"
#include "config/GiftBags.h"

struct DailyTargetTip {
  int minType = 0;  // `EDailyTargetMinType`
  std::string name = {};
  std::variant<std::monostate, std::string, Reward> iconSrc = {};  // a picture's path, or a reward
};

/// Level, time, description, stars and rewards of a daily target.
class ToolTipDailyTarget : public ToolTipFor<DailyTargetTip> {
  void fill(const DailyTargetTip& target, ToolTipProvider& tip) override;
};

/// The tooltip of an item, by its code. Its buttons give way to one that leads to the combat-power screen.
class ToolTipCombatTarget : public ToolTipFor<int> {
  void fill(const int& itemCode, ToolTipProvider& tip) override;
};
