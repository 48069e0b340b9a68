// JSON values, for tables, back-end replies and stored records.
#pragma once

#include <concepts>
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace pv {

/// Numbers, strings and booleans are never converted into each other; 100 equals 100.0. Getters return the
/// default for a missing value or one of another type. Copies are independent.
class Json {
 public:
  using List = std::vector<Json>;
  using Record = std::map<std::string, Json, std::less<>>;

  Json() = default;  // null
  Json(bool value) : value_(value) {}
  template <std::integral T>
  requires(!std::same_as<T, bool>) Json(T value) {
    if constexpr (std::unsigned_integral<T> && sizeof(T) == 8) {
      if (value > INT64_MAX) {
        value_ = std::uint64_t{value};
        return;
      }
    }
    value_ = static_cast<std::int64_t>(value);
  }
  Json(double value) : value_(value) {}
  Json(const char* value) : value_(std::string(value)) {}
  Json(std::string value) : value_(std::move(value)) {}
  Json(List value) : value_(std::move(value)) {}
  Json(Record value) : value_(std::move(value)) {}

  bool isNull() const { return is<std::monostate>(); }
  bool isBool() const { return is<bool>(); }
  bool isNumber() const { return is<std::int64_t>() || is<std::uint64_t>() || is<double>(); }
  bool isText() const { return is<std::string>(); }
  bool isList() const { return is<List>(); }
  bool isRecord() const { return is<Record>(); }

  bool toBool(bool byDefault = false) const;
  /// Truncates fractions. A number out of range gives the default.
  std::int64_t toInteger(std::int64_t byDefault = 0) const;
  std::uint64_t toUnsigned(std::uint64_t byDefault = 0) const;
  double toNumber(double byDefault = 0) const;
  std::string toText(std::string byDefault = {}) const;
  /// Empty for other types.
  const List& list() const;
  const Record& record() const;
  /// Null when it is absent.
  const Json& operator[](std::string_view key) const;
  const Json& at(std::size_t index) const;
  std::size_t size() const { return isRecord() ? record().size() : list().size(); }
  /// How many values there are, with this one and those at any depth.
  std::size_t count() const;

  /// Makes this a record if it is none.
  Json& set(std::string_view key, Json value);
  /// Makes this a list if it is none.
  Json& add(Json value);

  /// Serialises without spaces; whole numbers have no ".0", and an empty record is {}.
  std::string print() const;
  bool operator==(const Json& other) const;

 private:
  template <class T>
  bool is() const {
    return std::holds_alternative<T>(value_);
  }
  void printTo(std::string& out) const;

  std::variant<std::monostate, bool, std::int64_t, std::uint64_t, double, std::string, List, Record> value_;
};

/// How to treat a key that occurs twice in one record. Our own files refuse it; replies of servers need not.
enum class DuplicateKeys { LastWins, Refused };

inline constexpr std::size_t MOST_JSON_VALUES = 1'000'000;
/// Parses JSON. Returns `nullopt`, with the reason in `why`, for invalid text, nesting deeper than 200, more
/// values than that, or a string above 65,535 bytes.
std::optional<Json> jsonDecode(std::string_view text, std::string* why = nullptr,
                               DuplicateKeys duplicates = DuplicateKeys::LastWins);

}  // namespace pv

using pv::jsonDecode;
