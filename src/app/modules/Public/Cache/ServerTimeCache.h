// The server's clock. The server sends "short time": seconds since the start of 2010 at UTC+8.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "app/gamebase/mvc/Dispatcher.h"
#include "app/gamedefine/server/RuleDef.h"
#include "app/managers/Event.h"
#include "engine/core/Owner.h"

class ServerTimeCache : private pv::Owner {
 public:
  void startClock(std::int64_t secTime);
  /// Seconds since 1970. Falls back to the device's clock until the server has sent its time.
  std::int64_t getServerTime() const;
  std::string getServerTimeFormat(std::string_view format = "YYYY-MM-DD hh:mm:ss") const;
  /// Seconds until `time`, never below 0.
  std::int64_t getIntervalTime(std::int64_t time) const;
  /// Seconds since local midnight.
  std::int64_t todayTime() const;

  static std::int64_t secondTimeToTime(std::int64_t secTime) { return secTime + Define::START_OF_2010; }
  static std::int64_t timeToSecondTime(std::int64_t time) { return time - Define::START_OF_2010; }

  /// Dispatched once a second while the clock runs:
  /// `listen(cache.seconds(), ServerTimeCache::SECOND, &MainClock::show)`.
  static constexpr Event<void> SECOND{"SECOND", 1};
  Dispatcher& seconds() { return seconds_; }

  void setRoleCreateTime(std::int64_t time) { roleCreateTime_ = time; }
  std::int64_t getRoleCreateTime() const { return roleCreateTime_; }

  /// Stops the clock and removes its listeners.
  void clear();

 private:
  pv::Timer counter_;
  std::int64_t startTime_ = 0, elapsed_ = 0;  // milliseconds
  std::int64_t roleCreateTime_ = 0;
  Dispatcher seconds_;
};

namespace Cache {
ServerTimeCache& serverTimeCache();
}
