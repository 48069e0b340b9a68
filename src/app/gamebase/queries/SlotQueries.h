#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>

#include "app/gamebase/queries/FeatureQueries.h"

class ItemData;
namespace Proto::BroadCast {
struct SEntityInfo;
}

/// What the optional components of the main interface ask of other features.
struct SlotQueries {
  struct DailyTask {
    std::string taskName = {};
    std::string descText = {};  // markup
    int takenToday = 0, total = 0;
  };
  struct Warning {
    bool shown = false, isCircle = false;
  };

  Query<DailyTask()> getDailyTask;
  Query<Warning()> isWarningMainUI;  // of the daily targets

  Query<int()> getPartyDegree;  // the atmosphere of the guild's party
  /// The level of the guild's tree; nothing outside the guild's dungeon.
  Query<std::optional<int>()> getGuildTreeLevel;
  Query<bool(int bossCode)> hasLavalBossMaxKillInfo;
  /// The text of the inheritance that is possible with that player; empty for none.
  Query<std::string(const Proto::BroadCast::SEntityInfo&)> getInheritDesc;

  Query<bool()> hadRechargeAll;  // every reward of the first recharge is taken
  Query<bool()> anyRechargeBackRewardCanGet;
  Query<bool()> getIsCanGainReawardEx;  // the mirror battle's reward deserves a circle
  std::function<void()> showVipTipLayer = [] {};
  /// The power that wearing the piece would add.
  Query<std::int64_t(const ItemData& piece)> getEquipPower;

  static SlotQueries sample();
};
