#pragma once

#include <map>
#include <optional>

#include "app/common/Date.h"
#include "app/modules/Activity/ActivityEvents.h"
#include "app/modules/Activity/KaiFuSevenDay/Contests.h"
#include "engine/core/Owner.h"

/// Fetches the activities of the seven days, and remembers when. Answers are kept even if the window that
/// asked has closed.
class KaiFuSevenDayCache : public pv::Owner {
 public:
  /// Nothing for a day that was never fetched.
  std::optional<Date> getLastActiveInfoCacheDt(int day) const;
  void setLastActiveInfoCacheDt(int day);

  /// Whether the client lacks the activities of that day, or has fetched them before today. Days change at
  /// midnight UTC.
  bool isOutdated(int day) const;
  void fetch(int day, const Contest& contest, const pv::OwnedCallback<>& onFetched,
             const ActivityFailed& onFailed = {});

 private:
  std::map<int, Date> lastActiveInfoCacheDt_;
};

namespace Cache {
KaiFuSevenDayCache& sevenDayCache();
}
