// The text of a count-down. Count-downs themselves are started with `pv::Owner::countDown`.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace CountDownUtil {

/// `format` is "hh:mm:ss", "mm:ss" or the like; a single letter is not padded: "h:m:s" gives "1:5:9". The
/// first unit does not wrap: 90 minutes are "90:00".
std::string formatTime(std::int64_t milliseconds, std::string_view format);

}  // namespace CountDownUtil
