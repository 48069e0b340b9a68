/*
 * Reads a jump from a text or a list of points. Both ends are set together or not at all, and
 * `getDistance` relies on that when it tests only the start.
 */
#include "app/gamebase/map/JumpData.h"

#include <charconv>

#include "app/common/StringUtil.h"

namespace MapDefines {
namespace {

std::optional<double> readCoordinate(std::string_view text) {
  double value = 0;
  const char* end = text.data() + text.size();
  const auto [stop, error] = std::from_chars(text.data(), end, value);
  // `from_chars` stops at the first character it can't use, so "12a" fails on `stop`. It also
  // reads "inf" and "nan", which `isfinite` turns away.
  if (error != std::errc() || stop != end || !std::isfinite(value)) return std::nullopt;
  return value;
}

/// Empty unless every part is two numbers.
std::vector<pv::Point> readPoints(std::string_view text) {
  std::vector<pv::Point> points;
  for (const std::string& part : StringUtil::split(text, "#")) {
    const auto numbers = StringUtil::split(part, ",");
    // One bad part spoils the whole text, even behind the two points that are used.
    if (numbers.size() != 2) return {};
    const auto x = readCoordinate(numbers[0]);
    const auto y = readCoordinate(numbers[1]);
    if (!x || !y) return {};
    points.push_back({*x, *y});
  }
  return points;
}

}  // namespace

bool JumpData::parser(const Source& data) {
  *this = {};
  std::vector<pv::Point> points;
  if (const auto* text = std::get_if<std::string>(&data)) points = readPoints(*text);
  if (const auto* list = std::get_if<std::vector<pv::Point>>(&data)) points = *list;
  if (points.size() < 2) return false;
  from_ = points[0];
  to_ = points[1];
  return true;
}

}  // namespace MapDefines
