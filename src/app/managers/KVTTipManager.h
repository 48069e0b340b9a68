// Floating tips about the player: why a cost or a condition is not met, and what was just received.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "app/gamedefine/client/clientDefine.h"
#include "app/gamedefine/server/SystemParamDef.h"
#include "config/Cost.h"

namespace KVTTipManager {

// Checks. Each returns whether the player passes, and otherwise shows why not.

bool isHeroLvTips(int heroLv);
/// `languageName` names the action that fails. A kind of cost that can't be checked fails without a tip.
bool isConsumeCountTips(const Cost& cost, const std::string& languageName = {});

struct Condition {
  Define::ECondType type = {};
  std::int64_t count = 0;
  int id = 0;  // of the skill, companion or item
  bool needTips = true;
};
/// A kind of condition that can't be checked counts as met.
bool getCondition(const Condition& condition);

// Awards

/// Empty for kinds other than items, coins and ingots.
std::string getIconImgByType(const Cost& award);
/// A special item slides in at the left; any other rises over the player on the map.
void showAwardItemTips(int itemId);
/// Shows items, coins, ingots, experience and study points.
void showAwardTips(const Cost& award);
void showTaskAwardTips(const std::vector<Cost>& awards);

/// Announces a quest that was accepted, or is ready to be handed in.
void showTaskStateTips(int questId, Define::QuestState state);

}  // namespace KVTTipManager
