// The text of a count-down. Count-downs themselves are started with `pv::Owner::countDown`.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace CountDownUtil {

/// "hh:mm:ss" or "mm:ss": the first unit carries what is above it.
std::string formatTime(std::int64_t milliseconds, std::string_view format);

}  // namespace CountDownUtil
