#pragma once

#include <optional>

#include "app/managers/Cache.h"
#include "schema/remote/publicrecords.h"

/// The free stamina meal: the activity that offers it, and whether it can be claimed now.
class BigMealCache {
 public:
  bool getIsCanReward() const { return isCanReward_; }
  void setIsCanReward(bool value) { isCanReward_ = value; }
  void setActivityData(const Proto::Public::SActiveToClient& record) { activityData_ = record; }
  /// Nothing before the server has sent the activity.
  std::optional<std::int64_t> getActivityId() const {
    return activityData_ ? std::optional(activityData_->id) : std::nullopt;
  }
  void clear() { *this = {}; }

 private:
  bool isCanReward_ = true;
  std::optional<Proto::Public::SActiveToClient> activityData_;
};

namespace Cache {
inline BigMealCache& bigMealCache() { return ofRole<BigMealCache>(); }
}  // namespace Cache
