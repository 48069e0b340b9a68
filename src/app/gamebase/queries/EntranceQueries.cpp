/*
 * Connects the menu icons' questions to the mailbox and activity caches. The lambdas look the
 * caches up at each call, so answers follow their current content.
 */
#include "app/gamebase/queries/EntranceQueries.h"

#include "app/modules/Activity/ActivityCache.h"
#include "app/modules/MailBox/MailBoxCache.h"

EntranceQueries::EntranceQueries() {
  hasMailUnReadOrAttached = [] { return Cache::mailBoxCache().hasMailUnReadOrAttached(); };
  getActivityInfoByType = [](std::string_view activityType) {
    std::vector<Activity> found;
    // Copies just the fields the menus need, so callers hold no pointers into the cache.
    for (const ActivityPtr& activity : Cache::activityCache().getActivityInfoByType(activityType))
      found.push_back({activity->activeTemplate, activity->isNotWork,
                       ActivityJson::intOf(activity->content["ACTIVE_TYPE_SOURCE"], 1)});
    return found;
  };
  isActivityTypeCanGet = [](std::string_view activityType) {
    return Cache::activityCache().isActivityTypeCanGet(activityType);
  };
}

EntranceQueries EntranceQueries::sample() {
  // The constructor has installed the cache lookups; the answers below replace all three of them.
  EntranceQueries entrances;
  entrances.hasMailUnReadOrAttached.answer(true);
  entrances.getActivityInfoByType.answer({{Proto::Public::EActiveTemplate::EActiveTempLateContinueLogin}});
  entrances.isActivityTypeCanGet.answer(true);
  entrances.isAnyWelfareRewardCanGet.answer(true);
  // 0 is a present value, unlike the empty optional that means the feature is absent.
  entrances.getChallengeTime.answer(0);
  entrances.hasFreeCall.answer(true);
  return entrances;
}
