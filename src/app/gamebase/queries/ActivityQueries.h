#pragma once

#include <cstdint>
#include <functional>

#include "app/common/langReader.h"
#include "app/gamebase/queries/FeatureQueries.h"
#include "app/managers/MsgManager.h"
#include "schema/remote/dailytarget.h"

/// What activities ask of features that this world does not have, and tell them.
struct ActivityQueries {
  /// Where the player's mount, pet or look stands in its growth.
  struct StageStarExp {
    int stage = 0, star = 0;
    std::int64_t exp = 0, maxExp = 0;
  };

  Query<bool()> hasLevelUpFund;
  std::function<void(std::int64_t activityId)> setLevelUpFundId = [](std::int64_t) {};

  using DailyTarget = Proto::Game::EDailyTargetMinType;
  Query<int()> getAllActive;                      // the points of today's targets
  Query<int(DailyTarget target)> getFinishedNum;  // how often the player has done it today
  std::function<void(DailyTarget target)> jumpToDailyTarget = [](DailyTarget) {
    MsgManager::showRollTipsMsg(langReader::getString(110804));  // not open yet
  };

  /// `kind` is a row of the seven-day contests, from 1 to 8.
  Query<StageStarExp(int kind)> getStageStarExp;
  Query<int(int activityCode)> getRechargeCrazyTotal;
};
