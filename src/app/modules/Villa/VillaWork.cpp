#include "app/modules/Villa/VillaWork.h"

#include "app/common/Lang.h"
#include "app/modules/Public/Cache/ServerTimeCache.h"

namespace VillaWork {

std::int64_t secondsLeft(std::int64_t upTime) {
  const auto& clock = Cache::serverTimeCache();
  return clock.secondTimeToTime(upTime) - clock.getServerTime();
}

bool isRunning(std::int64_t upTime) { return upTime > 0 && secondsLeft(upTime) >= 0; }

std::string timeText(std::int64_t seconds) {
  std::string text;
  const auto add = [&text](std::int64_t number, const char* unit) {
    if (number > 0 || !text.empty()) text += std::to_string(number) + Lang::ClientTexts(unit);
  };
  add(seconds / 3600, "common_time_hour");
  add(seconds / 60 % 60, "common_time_minute");
  add(seconds % 60, "common_time_second");
  return text;
}

pv::Timer countDown(pv::Owner& owner, std::int64_t upTime, std::function<void(std::int64_t, double)> onTick,
                    std::function<void()> onEnd) {
  if (!isRunning(upTime)) return {};
  const std::int64_t total = secondsLeft(upTime);
  const auto tick = [total, onTick = std::move(onTick)](std::int64_t leftUntilQuestion) {
    const std::int64_t left = leftUntilQuestion - 1;
    if (left > 0) onTick(left, 100.0 * static_cast<double>(total - left) / static_cast<double>(total));
  };
  return owner.countDown(total + 1, tick, std::move(onEnd));
}

}  // namespace VillaWork
