/*
 * Keeps the server's time as a start plus elapsed milliseconds, and derives the formatted time,
 * the time of day and remaining seconds from their sum.
 */
#include "app/modules/Public/Cache/ServerTimeCache.h"

#include "app/common/Date.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "engine/core/Runtime.h"

void ServerTimeCache::startClock(std::int64_t secTime) {
  startTime_ = secondTimeToTime(secTime) * 1000;
  elapsed_ = 0;
  counter_ = countDown({.onTick = [this](std::int64_t elapsed) {
    // Stored before the dispatch, so that a listener asking for the time gets this tick's.
    elapsed_ = elapsed;
    seconds_.dispatch(EventDispatcher::keyOf(SECOND), nullptr);
  }});
}

std::int64_t ServerTimeCache::getServerTime() const {
  const std::int64_t time = startTime_ + elapsed_;
  // Rounds up to whole seconds: 5000 gives 5 and 5001 gives 6. The sum is 0 before `startClock`
  // and after `clear`.
  return time == 0 ? pv::Clock::now() : (time + 999) / 1000;
}

std::string ServerTimeCache::getServerTimeFormat(std::string_view format) const {
  return createDate(getServerTime()).asString(format);
}

std::int64_t ServerTimeCache::getIntervalTime(std::int64_t time) const {
  return std::max<std::int64_t>(time - getServerTime(), 0);
}

std::int64_t ServerTimeCache::todayTime() const {
  const Date now = createDate(getServerTime());
  return now.hour * 3600 + now.min * 60 + now.sec;
}

void ServerTimeCache::clear() {
  counter_.stop();
  seconds_.clear();
  startTime_ = elapsed_ = roleCreateTime_ = 0;
}

ServerTimeCache& Cache::serverTimeCache() { return pv::moduleState<ServerTimeCache>(); }
