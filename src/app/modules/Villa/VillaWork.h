// The count-down of a construction or upgrade, for the map and the upgrade window. Times are short time.
#pragma once

#include <functional>
#include <string>

#include "engine/core/Owner.h"

namespace VillaWork {

/// The seconds until a work ends; below 0 once the end has passed.
std::int64_t secondsLeft(std::int64_t upTime);
/// Whether a work that ends at this time still goes on.
bool isRunning(std::int64_t upTime);
/// 1时2分5秒, without leading zeros; empty when no time is left.
std::string timeText(std::int64_t seconds);
/// What it costs to finish the work on a building of that kind now.
std::int64_t speedUpPrice(int buildType, std::int64_t secondsLeft);

/// Calls `onTick` after each second while time is left, and `onEnd` a second after the end. For an end in the
/// past it calls nothing.
pv::Timer countDown(pv::Owner& owner, std::int64_t upTime,
                    std::function<void(std::int64_t left, double percentDone)> onTick,
                    std::function<void()> onEnd);

}  // namespace VillaWork
