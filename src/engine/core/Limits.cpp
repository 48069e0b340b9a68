/*
 * Does the work behind the range checks that templates in the header leave out: parsing text,
 * wording the refusal and logging a shortened list.
 */
#include "engine/core/Limits.h"

#include <charconv>
#include <cstdio>

#include "engine/core/Base.h"
#include "engine/core/Log.h"

namespace pv {
namespace {

std::string print(double value) {
  char text[32];
  std::snprintf(text, sizeof text, "%.12g", value);
  return text;
}

}  // namespace

double Range::parse(std::string_view text, std::string_view what) const {
  double value = 0;
  const char* const end = text.data() + text.size();
  const auto [stop, fault] = std::from_chars(text.data(), end, value);
  // Text left over counts as a fault, so "12px" is refused, and so is empty text.
  if (fault != std::errc() || stop != end)
    throw Error(std::string(what) + " must be a number, not \"" + std::string(text) + "\"");
  // `from_chars` also accepts "nan" and "inf". NaN fails both comparisons in `contains`, and
  // infinity exceeds any finite range.
  return check(value, what);
}

void Range::refuse(double value, std::string_view what) const {
  throw Error(std::string(what) + " must be from " + print(least) + " to " + print(most) + ", not " +
              print(value));
}

void Limit::logCut(std::size_t count, std::size_t most, std::string_view what) {
  Log::line("only " + std::to_string(most) + " of " + std::to_string(count) + " " + std::string(what) +
            " are used");
}

}  // namespace pv
