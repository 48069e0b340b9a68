// The text of a meditation's duration.
#pragma once

#include <cstdint>
#include <string>

namespace MeditateUtil {
/// "01:05", from an hour on "01:01:01", and from 25 hours on a number of days.
std::string secondsConvert(std::int64_t seconds);
}  // namespace MeditateUtil
