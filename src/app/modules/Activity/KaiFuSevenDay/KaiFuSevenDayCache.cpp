/*
 * Requests the activities of one day through an event, and on success puts them into the activity
 * cache and notes the time. The activities themselves live in that cache; only the times are held
 * here. isOutdated() looks at both to tell whether a day has to be fetched again.
 */
#include "app/modules/Activity/KaiFuSevenDay/KaiFuSevenDayCache.h"

#include "app/managers/Cache.h"
#include "app/modules/Activity/ActivityCache.h"
#include "app/modules/Public/Cache/ServerTimeCache.h"

using Proto::Game::IActivityProxy;

KaiFuSevenDayCache& Cache::sevenDayCache() { return ofRole<KaiFuSevenDayCache>(); }

static Date now() { return createDate(Cache::serverTimeCache().getServerTime()); }

std::optional<Date> KaiFuSevenDayCache::getLastActiveInfoCacheDt(int day) const {
  const auto fetched = lastActiveInfoCacheDt_.find(day);
  return fetched == lastActiveInfoCacheDt_.end() ? std::nullopt : std::optional(fetched->second);
}

void KaiFuSevenDayCache::setLastActiveInfoCacheDt(int day) { lastActiveInfoCacheDt_[day] = now(); }

bool KaiFuSevenDayCache::isOutdated(int day) const {
  const auto fetched = getLastActiveInfoCacheDt(day);
  // A day whose activities are there without a noted time counts as up to date. One noted
  // yesterday is outdated even though its activities are still there.
  return !Cache::activityCache().sevenDayInfo.contains(day) || (fetched && fetched->ToDay() != now().ToDay());
}

void KaiFuSevenDayCache::fetch(int day, const Contest& contest, const pv::OwnedCallback<>& onFetched,
                               const ActivityFailed& onFailed) {
  // The activities and the time are stored before onFetched() runs, so the caller can read them
  // from within it. After a failure no time is noted, so an outdated day stays outdated.
  const auto keep = [this, day, onFetched](const IActivityProxy::getSevenDayActiveData::Results& found) {
    Cache::activityCache().setSevenDayInfo(found.activeInfos);
    setLastActiveInfoCacheDt(day);
    onFetched();
  };
  // For a day without a contest the first two types are 0, and the welfare is still asked for.
  EventDispatcher::dispatchEvent(EventType::GET_SEVENDAY_ACTIVE_INFO,
                                 {.day = day,
                                  .type1 = static_cast<int>(contest.code),
                                  .type2 = static_cast<int>(contest.tCode),
                                  .type3 = static_cast<int>(EActiveType::EActiveTypeAccumulateForSevenDay),
                                  .onSuccess = owned(keep),
                                  .onFailed = onFailed});
}
