/*
 * Measures a work against the server's clock, words and prices the time left, and drives its
 * count-down. The other functions take their time from `secondsLeft` or from the caller.
 */
#include "app/modules/Villa/VillaWork.h"

#include <algorithm>

#include "app/common/Lang.h"
#include "app/gamedefine/server/SystemParamDef.h"
#include "app/modules/Public/Cache/ServerTimeCache.h"
#include "app/modules/Villa/VillaCache.h"

namespace VillaWork {

// The end is in short time and must be converted before the subtraction, or two scales would mix.
std::int64_t secondsLeft(std::int64_t upTime) {
  const auto& clock = Cache::serverTimeCache();
  return clock.secondTimeToTime(upTime) - clock.getServerTime();
}

// An end of 0 means no work. The final second, with 0 left, still counts as running.
bool isRunning(std::int64_t upTime) { return upTime > 0 && secondsLeft(upTime) >= 0; }

std::string timeText(std::int64_t seconds) {
  std::string text;
  const auto add = [&text](std::int64_t number, const char* unit) {
    // Once a larger unit is written, zeros after it are kept: 3605 gives 1 hour, 0 minutes, 5
    // seconds, while 65 starts at the minutes.
    if (number > 0 || !text.empty()) text += std::to_string(number) + Lang::ClientTexts(unit);
  };
  add(seconds / 3600, "common_time_hour");
  add(seconds / 60 % 60, "common_time_minute");
  add(seconds % 60, "common_time_second");
  return text;
}

std::int64_t speedUpPrice(int buildType, std::int64_t secondsLeft) {
  const VillaCache& estate = Cache::villaCache();
  const int level = buildType == number(Define::EVILLAHOUSETYPE::lobby)
                        ? estate.getVillaLobbyData().level
                        : estate.getVillLevelByBuildId(buildType);
  // The clock may be a second behind, and a new work would seem to take a minute more.
  if (const BuildingRow* row = villaconfig::findBuilding(buildType))
    secondsLeft = std::min<std::int64_t>(secondsLeft, row->secondsAt(level));
  return villaconfig::get().speedUpPrice(secondsLeft);
}

pv::Timer countDown(pv::Owner& owner, std::int64_t upTime, std::function<void(std::int64_t, double)> onTick,
                    std::function<void()> onEnd) {
  if (!isRunning(upTime)) return {};
  const std::int64_t total = secondsLeft(upTime);
  const auto tick = [total, onTick = std::move(onTick)](std::int64_t leftUntilQuestion) {
    const std::int64_t left = leftUntilQuestion - 1;
    if (left > 0) onTick(left, 100.0 * static_cast<double>(total - left) / static_cast<double>(total));
  };
  // With 10 seconds in total this counts 11: a tick at 10 reports 9 left and 10 percent, and the
  // tick at 1 reports nothing. A total of 0 never reaches the division.
  return owner.countDown(total + 1, tick, std::move(onEnd));
}

}  // namespace VillaWork
