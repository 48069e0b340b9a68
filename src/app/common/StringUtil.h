// Text formatting, parsing, and escaping of player input.
#pragma once

#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace StringUtil {

/// A number without trailing zeros: 15 and 15.5, never 15.500000.
std::string numberText(double number);

/// A value for `formatText`.
class Argument {
 public:
  Argument(double value) : number_(value), text_(numberText(value)) {}
  template <std::integral T>
  Argument(T value) : number_(static_cast<double>(value)), text_(std::to_string(value)) {}
  Argument(std::string value) : text_(std::move(value)) {}
  Argument(std::string_view value) : text_(value) {}
  Argument(const char* value) : text_(value ? value : "") {}

  const std::string& text() const { return text_; }
  const std::optional<double>& number() const { return number_; }
  /// The number, also parsed from text; `nullopt` if the text is not a number.
  std::optional<double> toNumber() const;

 private:
  std::optional<double> number_;
  std::string text_;
};

/// Fills "%s", "%d", "%02d", "%.1f" in order; "%%" is a percent sign. Formats come from tables, so it never
/// throws: a missing value prints nothing, extra values are ignored, and texts and numbers are converted as
/// needed.
std::string formatText(std::string_view text, std::initializer_list<Argument> values);
template <class... Values>
std::string formatText(std::string_view text, const Values&... values) {
  return formatText(text, {Argument(values)...});
}

/// Escapes text from players so that markup shows it literally. Line breaks become spaces, so that nobody can
/// forge another player's line. Markup parsers unescape with `unliteral`.
std::string literal(std::string_view text);
std::string unliteral(std::string_view text);

/// Splits at each separator and keeps empty pieces.
std::vector<std::string> split(std::string_view text, std::string_view separator);
/// `nullopt` unless the whole text is an integer.
std::optional<std::int64_t> toNumber(std::string_view text);
/// The length in characters, not bytes.
std::size_t getLength(std::string_view text);

}  // namespace StringUtil

using StringUtil::formatText;
using StringUtil::literal;
using StringUtil::numberText;
