/*
 * Turns JSON text into a tree of values, and lets callers query, change, compare and print such a
 * tree. While the text is parsed, callbacks grow the tree on an explicit stack of open records and
 * lists, and a breached limit is thrown as an `Error` that ends as the reason for the failure.
 * Getters look at the variant and fall back to a default or to shared empty values, so look-ups
 * can be chained through absent members. Printing, counting and comparing do recurse, and the
 * nesting limit keeps that shallow for parsed trees.
 */
#include "engine/files/Json.h"

#include <charconv>
#include <cmath>
#include <nlohmann/json.hpp>
#include <utility>

#include "engine/core/Base.h"
#include "engine/core/Limits.h"

namespace pv {
namespace {

// Look-ups return references, so what is absent needs an object that outlives the call. These
// three serve every such case.
const Json nothing;
const Json::List emptyList;
const Json::Record emptyRecord;

// Records and lists count as values too: [1,2] makes three.
constexpr Range depth{0, 200}, valueCount{0, MOST_JSON_VALUES};
constexpr Range textBytes{0, 65'535};  // as on the game socket

/// Builds the tree while the text is read, so that deep nesting never reaches the stack.
class Reader : public nlohmann::json_sax<nlohmann::json> {
 public:
  Json root;
  std::string fault;
  DuplicateKeys duplicates = DuplicateKeys::LastWins;

  // The empty braces build a default `Json`, which is null.
  bool null() override { return put({}); }
  bool boolean(bool value) override { return put(value); }
  bool number_integer(number_integer_t value) override { return put(value); }
  bool number_unsigned(number_unsigned_t value) override { return put(value); }
  bool number_float(number_float_t value, const string_t&) override { return put(value); }
  bool string(string_t& value) override {
    // Throws straight through the library's parser, up to the handler in `jsonDecode`.
    textBytes.check(value.size(), "the length of a text");
    return put(std::move(value));
  }
  bool binary(binary_t&) override { return false; }
  bool key(string_t& value) override {
    // A key arrives only inside an open record, so the stack isn't empty. Nested values are stored
    // when they close, before the next key comes, so the record already holds all earlier keys.
    if (duplicates == DuplicateKeys::Refused && levels_.back().value.record().contains(value)) {
      fault = "\"" + value + "\" stands there twice";
      return false;
    }
    key_ = std::move(value);
    return true;
  }
  bool start_object(std::size_t) override { return open(Json::Record()); }
  bool start_array(std::size_t) override { return open(Json::List()); }
  bool end_object() override { return close(); }
  bool end_array() override { return close(); }
  bool parse_error(std::size_t, const std::string&, const nlohmann::detail::exception& error) override {
    // The library puts an identifier in brackets before its message; only what follows "] " is
    // kept.
    const std::string text = error.what();
    fault = text.substr(std::min(text.find("] ") + 2, text.size()));
    return false;
  }

 private:
  // A record or list that is still open. It keeps its own key, because the keys of its members
  // overwrite `key_` meanwhile.
  struct Level {
    std::string key;  // its place in the level above
    Json value;
  };

  bool open(Json value) {
    depth.check(levels_.size() + 1, "the depth of nesting");
    levels_.push_back({std::move(key_), std::move(value)});
    return true;
  }
  // Pops first, so that `put` finds the parent on top. In {"a":{"b":1}} the inner level has kept
  // "a" while "b" was read; restoring it files the inner record under "a".
  bool close() {
    Level done = std::move(levels_.back());
    levels_.pop_back();
    key_ = std::move(done.key);
    return put(std::move(done.value));
  }
  bool put(Json value) {
    valueCount.check(++values_, "the number of values");
    // With no level open, the value is the whole document.
    if (levels_.empty())
      root = std::move(value);
    else if (Json& above = levels_.back().value; above.isList())
      above.add(std::move(value));
    else
      above.set(key_, std::move(value));
    return true;
  }

  std::vector<Level> levels_;
  // The key for the next value; without meaning while a list is innermost.
  std::string key_;
  std::size_t values_ = 0;
};

template <class Number>
void printNumber(std::string& out, Number value) {
  // Enough for the longest results: 20 characters for a 64-bit integer, 24 for a double in its
  // shortest exact form. That form writes 100.0 as 100.
  char text[32];
  out.append(text, std::to_chars(text, text + sizeof text, value).ptr);
}

void printText(std::string& out, const std::string& text) {
  // The library adds quotes and escapes. Invalid UTF-8 becomes the replacement character; by
  // default it would throw.
  out += nlohmann::json(text).dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
}

}  // namespace

bool Json::toBool(bool byDefault) const {
  const bool* value = std::get_if<bool>(&value_);
  return value ? *value : byDefault;
}

std::int64_t Json::toInteger(std::int64_t byDefault) const {
  if (const auto* whole = std::get_if<std::int64_t>(&value_)) return *whole;
  const auto* number = std::get_if<double>(&value_);
  // The bound lies just below 2^63, beyond which the cast is undefined. NaN fails the comparison
  // and gives the default as well; -2.7 gives -2.
  return number && std::abs(*number) < 9.2e18 ? static_cast<std::int64_t>(*number) : byDefault;
}

std::uint64_t Json::toUnsigned(std::uint64_t byDefault) const {
  if (const auto* whole = std::get_if<std::uint64_t>(&value_)) return *whole;
  // -1 covers both a negative number and no number at all, as either gives the default. Values up
  // to INT64_MAX are held signed, so most unsigned ones come this way.
  const std::int64_t value = toInteger(-1);
  return value >= 0 ? static_cast<std::uint64_t>(value) : byDefault;
}

double Json::toNumber(double byDefault) const {
  if (const auto* number = std::get_if<double>(&value_)) return *number;
  if (const auto* whole = std::get_if<std::int64_t>(&value_)) return static_cast<double>(*whole);
  if (const auto* whole = std::get_if<std::uint64_t>(&value_)) return static_cast<double>(*whole);
  return byDefault;
}

std::string Json::toText(std::string byDefault) const {
  const auto* text = std::get_if<std::string>(&value_);
  return text ? *text : byDefault;
}

const Json::List& Json::list() const {
  const auto* list = std::get_if<List>(&value_);
  return list ? *list : emptyList;
}

const Json::Record& Json::record() const {
  const auto* record = std::get_if<Record>(&value_);
  return record ? *record : emptyRecord;
}

const Json& Json::operator[](std::string_view key) const {
  const auto found = record().find(key);
  return found == record().end() ? nothing : found->second;
}

const Json& Json::at(std::size_t index) const { return index < list().size() ? list()[index] : nothing; }

std::size_t Json::count() const {
  // Starts with this value itself. At most one loop has members to visit: [1,{"a":2}] gives 4.
  std::size_t sum = 1;
  for (const Json& member : list()) sum += member.count();
  for (const auto& [key, member] : record()) sum += member.count();
  return sum;
}

Json& Json::set(std::string_view key, Json value) {
  // Whatever was held before, even a list, is dropped.
  if (!isRecord()) value_ = Record();
  std::get<Record>(value_).insert_or_assign(std::string(key), std::move(value));
  return *this;
}

Json& Json::add(Json value) {
  if (!isList()) value_ = List();
  std::get<List>(value_).push_back(std::move(value));
  return *this;
}

std::string Json::print() const {
  std::string out;
  printTo(out);
  return out;
}

void Json::printTo(std::string& out) const {
  if (const auto* whole = std::get_if<std::int64_t>(&value_)) return printNumber(out, *whole);
  if (const auto* positive = std::get_if<std::uint64_t>(&value_)) return printNumber(out, *positive);
  // Infinity and NaN, which JSON can't express, fall through to the last line and become null.
  if (const auto* number = std::get_if<double>(&value_); number && std::isfinite(*number))
    return printNumber(out, *number);
  if (const auto* text = std::get_if<std::string>(&value_)) return printText(out, *text);
  if (isList() || isRecord()) {
    // Holds what goes before the next member: the opening bracket once, then commas. If there was
    // no member, the bracket is still to be written after the loops.
    const char* before = isList() ? "[" : "{";
    for (const Json& member : list()) {
      out += std::exchange(before, ",");
      member.printTo(out);
    }
    for (const auto& [key, member] : record()) {
      out += std::exchange(before, ",");
      printText(out, key);
      out += ':';
      member.printTo(out);
    }
    if (size() == 0) out += before;
    out += isList() ? ']' : '}';
    return;
  }
  out += isBool() ? toBool() ? "true" : "false" : "null";
}

bool Json::operator==(const Json& other) const {
  // Only numbers of different kinds are compared as doubles, which makes 100 equal 100.0. Two of
  // the same kind compare exactly, and members of lists and records come back to this operator.
  if (value_.index() != other.value_.index() && isNumber() && other.isNumber())
    return toNumber() == other.toNumber();
  return value_ == other.value_;
}

std::optional<Json> jsonDecode(std::string_view text, std::string* why, DuplicateKeys duplicates) {
  Reader reader;
  reader.duplicates = duplicates;
  try {
    // The whole text must be one value; anything but white space after it is an error.
    if (nlohmann::json::sax_parse(text, &reader)) return std::move(reader.root);
  } catch (const Error& error) {
    reader.fault = error.what();
  }
  if (why) *why = reader.fault;
  return std::nullopt;
}

}  // namespace pv
