/*
 * Turns a duration into text by walking through the format and taking each unit from what the
 * larger ones left over.
 */
#include "app/common/CountDownUtil.h"

#include <algorithm>

#include "app/common/StringUtil.h"

namespace CountDownUtil {

std::string formatTime(std::int64_t milliseconds, std::string_view format) {
  // Part seconds are dropped, and a negative time counts as 0.
  std::int64_t left = std::max<std::int64_t>(milliseconds, 0) / 1000;
  std::string out;
  for (std::size_t at = 0; at < format.size();) {
    const char letter = format[at];
    const std::int64_t unit = letter == 'h' ? 3600 : letter == 'm' ? 60 : letter == 's' ? 1 : 0;
    if (unit == 0) {
      out += format[at++];
      continue;
    }
    const std::size_t end = std::min(format.find_first_not_of(letter, at), format.size());
    // For 3905 s, "hh:mm:ss" gives 1 and leaves 305, then 5 and 5: "01:05:05".
    out += formatText(end - at > 1 ? "%02d" : "%d", left / unit);
    left %= unit;
    at = end;
  }
  return out;
}

}  // namespace CountDownUtil
