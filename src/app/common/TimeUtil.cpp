/*
 * Formats durations and feeds them to countdowns. Times that come from the server are first turned
 * into a duration with the help of `ServerTimeCache`.
 */
#include "app/common/TimeUtil.h"

#include <algorithm>

#include "app/modules/Public/Cache/ServerTimeCache.h"

namespace TimeUtil {

std::string getFormatTime(std::int64_t seconds) {
  struct Unit {
    std::int64_t seconds;
    const char* name;
  };
  const Unit units[] = {{86400, "天"}, {3600, "小时"}, {60, "分"}, {1, "秒"}};
  // Negative durations show as 0秒.
  std::int64_t left = std::max<std::int64_t>(seconds, 0);
  const Unit* unit = units;
  while (unit->seconds > 1 && left < unit->seconds) ++unit;
  std::string text = std::to_string(left / unit->seconds) + unit->name;
  left %= unit->seconds;
  // Only the next smaller unit may follow: 90061 seconds give 1天1小时, but a day and five minutes
  // give just 1天. The first check keeps `unit[1]` inside the table.
  if (unit->seconds > 1 && left >= unit[1].seconds)
    text += std::to_string(left / unit[1].seconds) + unit[1].name;
  return text;
}

std::string getFormatOffsetTime(std::int64_t secTime) {
  return getFormatTime(Cache::serverTimeCache().getServerTime() - ServerTimeCache::secondTimeToTime(secTime));
}

pv::Timer newCountDown(pv::Owner& owner, std::int64_t seconds,
                       std::function<void(const std::string& text)> onTick, std::function<void()> onEnd,
                       bool isOffset, bool isUp) {
  // Must precede the lambda, which captures `seconds` as the full length: with 60 seconds and 45
  // left, `isUp` shows 15秒.
  if (isOffset) seconds = Cache::serverTimeCache().getIntervalTime(seconds);
  const auto tick = [seconds, onTick = std::move(onTick), isUp](std::int64_t left) {
    onTick(getFormatTime(isUp ? seconds - left : left));
  };
  return owner.countDown(seconds, tick, std::move(onEnd));
}

}  // namespace TimeUtil
