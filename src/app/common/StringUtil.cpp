/*
 * Formats, splits and parses text. `formatText` walks the format, lets `readPlace` parse what
 * follows a percent sign, and has `fill` convert and pad the next value. Malformed input leads to
 * a fallback or an empty optional instead of an exception.
 */
#include "app/common/StringUtil.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdio>

#include "engine/core/Literal.h"
#include "engine/core/Utf8.h"

namespace StringUtil {
namespace {

/// "%-05.2f" without its sign: flags, width, decimals and kind.
struct Place {
  bool left = false, zeros = false, plus = false;
  std::size_t width = 0;
  // -1 means that none were given; "%f" then prints six.
  int decimals = -1;
  char kind = 0;
};

// Starts behind the percent sign and leaves `at` behind the kind. If the text ends first, `kind`
// stays 0, which `formatText` treats as unknown.
Place readPlace(std::string_view text, std::size_t& at) {
  Place place;
  for (; at < text.size(); ++at) {
    if (text[at] == '-')
      place.left = true;
    else if (text[at] == '0')
      place.zeros = true;
    else if (text[at] == '+')
      place.plus = true;
    else
      break;
  }
  const auto number = [&] {
    std::size_t value = 0;
    // The cap at 64 keeps a long run of digits from overflowing and from asking for huge padding.
    // Without digits the result is 0.
    for (; at < text.size() && text[at] >= '0' && text[at] <= '9'; ++at)
      value = std::min<std::size_t>(value * 10 + (text[at] - '0'), 64);
    return value;
  };
  place.width = number();
  if (at < text.size() && text[at] == '.') {
    ++at;
    place.decimals = static_cast<int>(std::min<std::size_t>(number(), 9));
  }
  if (at < text.size()) place.kind = text[at++];
  return place;
}

std::string fill(const Place& place, const Argument& value) {
  std::string text = value.text();
  const bool number = place.kind == 'd' || place.kind == 'i' || place.kind == 'f';
  // A value given as text is not parsed here, so "%d" prints it unchanged, though still padded.
  if (number && value.number()) {
    const double exact = *value.number();
    // The largest double has 309 digits before the point; with sign, point and nine decimals it
    // still fits.
    char digits[400];
    if (place.kind == 'f')
      std::snprintf(digits, sizeof digits, "%.*f", place.decimals < 0 ? 6 : place.decimals, exact);
    // Whole numbers keep their own digits, since a double has too few for ids.
    if (place.kind == 'f')
      text = digits;
    else if (text.find_first_of(".e") != text.npos)
      text = numberText(std::trunc(exact));
    if (place.plus && exact >= 0) text = "+" + text;
  }
  // Counts characters, so that Chinese text is padded by what is seen and not by its bytes.
  const std::size_t length = getLength(text);
  if (length >= place.width) return text;
  const std::size_t missing = place.width - length;
  if (place.left) return text + std::string(missing, ' ');
  // Zeros go behind a sign: -42 in "%05d" becomes -0042.
  if (place.zeros && number) return text.insert(text.find_first_not_of("+-") == 1 ? 1 : 0, missing, '0');
  return std::string(missing, ' ') + text;
}

}  // namespace

std::string numberText(double number) {
  if (!std::isfinite(number)) return "0";
  // Six decimals, since more than that are rounding errors: no table has so many.
  char digits[400];
  std::string text(digits, std::snprintf(digits, sizeof digits, "%.6f", number));
  // "%.6f" always prints a point, so this cannot eat the zeros of a whole number: 10.000000
  // becomes "10." and then "10".
  text.erase(text.find_last_not_of('0') + 1);
  if (text.back() == '.') text.pop_back();
  // Tiny negative numbers round to "-0.000000", which is cut down to "-0".
  return text == "-0" ? "0" : text;
}

std::string formatText(std::string_view text, std::initializer_list<Argument> values) {
  std::string out;
  auto value = values.begin();
  for (std::size_t at = 0; at < text.size();) {
    const char c = text[at++];
    if (c != '%') {
      out += c;
      continue;
    }
    const std::size_t start = at;
    const Place place = readPlace(text, at);
    if (place.kind == '%') {
      out += '%';
    } else if (place.kind == 's' || place.kind == 'd' || place.kind == 'i' || place.kind == 'f') {
      // Values are used up in order, and "%%" takes none.
      if (value != values.end()) out += fill(place, *value++);
    } else {
      // An unknown kind was no placeholder: the percent sign is printed and reading resumes right
      // behind it, so "5% off" comes out whole.
      out += '%';
      at = start;
    }
  }
  return out;
}

std::string literal(std::string_view text) { return pv::literal(text); }
std::string unliteral(std::string_view text) { return pv::unliteral(text); }

std::vector<std::string> split(std::string_view text, std::string_view separator) {
  std::vector<std::string> pieces;
  // An empty separator would match at the start forever; the text is then returned as one piece.
  while (!separator.empty()) {
    const std::size_t end = text.find(separator);
    if (end == text.npos) break;
    pieces.emplace_back(text.substr(0, end));
    text.remove_prefix(end + separator.size());
  }
  // What follows the last separator, even if empty: "a,b," gives three pieces and an empty text
  // gives one.
  pieces.emplace_back(text);
  return pieces;
}

std::optional<std::int64_t> toNumber(std::string_view text) {
  std::int64_t number = 0;
  const char* end = text.data() + text.size();
  const auto read = std::from_chars(text.data(), end, number);
  // `ec` rejects empty and overflowing input, the end pointer rejects leftovers as in "12a".
  // Leading spaces and a plus sign fail too.
  if (read.ec != std::errc() || read.ptr != end) return {};
  return number;
}

std::optional<double> Argument::toNumber() const {
  double number = number_.value_or(0);
  const char* end = text_.data() + text_.size();
  if (!number_) {
    const auto read = std::from_chars(text_.data(), end, number);
    if (read.ec != std::errc() || read.ptr != end) return {};
  }
  // `from_chars` also reads "inf" and "nan", which are turned away here.
  return std::isfinite(number) ? std::optional(number) : std::nullopt;
}

std::size_t getLength(std::string_view text) { return pv::utf8Chars(text).size(); }

}  // namespace StringUtil
