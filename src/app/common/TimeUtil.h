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

/// A clock for a label: what is left of `seconds`, or with `isUp` what has passed of them. With `isOffset`
/// they are the moment of the end, by the server's clock.
pv::Timer newCountDown(pv::Owner& owner, std::int64_t seconds,
                       std::function<void(const std::string& text)> onTick, std::function<void()> onEnd = {},
                       bool isOffset = false, bool isUp = false);

}  // namespace TimeUtil
