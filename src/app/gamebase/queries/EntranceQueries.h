#pragma once

#include "app/gamebase/queries/FeatureQueries.h"
#include "schema/remote/activedef.h"

/// What the HUD's menus ask to decide which of their icons are there, and which are highlighted.
struct EntranceQueries {
  struct Activity {
    Proto::Public::EActiveTemplate activeTemplate = {};
    bool hide = false;
    int sourcePackage = 1;  // the resource package that it needs
  };

  // By default these three ask the caches of the mailbox and of the activities.
  Query<bool()> hasMailUnReadOrAttached;
  Query<std::vector<Activity>(std::string_view activityType)> getActivityInfoByType;
  Query<bool(std::string_view activityType)> isActivityTypeCanGet;

  Query<bool()> isAnyWelfareRewardCanGet;
  Query<bool()> isAnyInvestmentRewardCanGet;
  Query<bool()> isCanAddTime;  // of the offline hang-up

  /// Today's title challenges; nothing without the feature.
  Query<std::optional<int>()> getChallengeTime;
  std::function<void(int page, int row)> setLastSelect = [](int, int) {};  // of the title challenge
  Query<bool()> getIsCanGainReaward;                                       // of the mirror battle
  Query<bool()> isShowPromptByAll;                                         // of the illustrations
  Query<bool()> hasFreeCall;                                               // of a pet

  EntranceQueries();
  static EntranceQueries sample();
};
