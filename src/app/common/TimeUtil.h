// Formats durations for display.
#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "engine/core/Owner.h"

namespace TimeUtil {

/// A duration in its two largest units: 3天4小时, 5分12秒.
std::string getFormatTime(std::int64_t seconds);
/// The time elapsed since `secTime`, which is in the server's short time (see `ServerTimeCache`).
std::string getFormatOffsetTime(std::int64_t secTime);

/// A countdown that passes formatted text to `onTick`: the time left of `seconds`, or with `isUp` the time
/// elapsed. With `isOffset`, `seconds` is the end time by the server's clock.
pv::Timer newCountDown(pv::Owner& owner, std::int64_t seconds,
                       std::function<void(const std::string& text)> onTick, std::function<void()> onEnd = {},
                       bool isOffset = false, bool isUp = false);

}  // namespace TimeUtil
