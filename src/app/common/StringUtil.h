// Texts with values in them, and texts that come from players.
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

/// 15 and 15.5, never 15.500000.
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
  /// The number, also one that came as text; nothing for other texts.
  std::optional<double> toNumber() const;

 private:
  std::optional<double> number_;
  std::string text_;
};

/// Fills "%s", "%d", "%02d", "%.1f" in order; "%%" is a percent sign. Texts come from tables, so nothing can
/// go wrong: a missing value leaves nothing, one too many is passed over, a text may stand for a number and a
/// number for a text.
std::string formatText(std::string_view text, std::initializer_list<Argument> values);
template <class... Values>
std::string formatText(std::string_view text, const Values&... values) {
  return formatText(text, {Argument(values)...});
}

/// Players' words within markup: shown as they are, but line breaks become spaces, so that nobody can forge
/// another's line. The markup reader turns them back with `unliteral`.
std::string literal(std::string_view text);
std::string unliteral(std::string_view text);

/// The pieces between separators, empty ones too.
std::vector<std::string> split(std::string_view text, std::string_view separator);
/// Nothing for a text that is more or less than a whole number.
std::optional<std::int64_t> toNumber(std::string_view text);
/// Characters, not bytes.
std::size_t getLength(std::string_view text);

}  // namespace StringUtil

using StringUtil::formatText;
using StringUtil::literal;
using StringUtil::numberText;
