/*
 * Turns JSON table files into typed values and throws on what does not fit. A Value knows its name
 * and parent, from which fail builds the path in its message and claim the key for spotting
 * repeats. An open ShippedTables scope switches both cache and readFile to the shipped data, so
 * the two stay in step.
 */
#include "config/Table.h"

#include <charconv>

#include "engine/core/Base.h"
#include "engine/files/EngineUtil.h"
#include "engine/files/Json.h"

namespace config {
namespace {

// A count rather than a flag, so scopes can nest; being per thread, a scope leaves other threads
// on the game's tables.
thread_local int shippedScopes = 0;

std::vector<void (*)()>& readers() {
  // Built at the first call, so readers can register while statics of other source files are still
  // being initialized.
  static std::vector<void (*)()> list;
  return list;
}

}  // namespace

ShippedTables::ShippedTables() { ++shippedScopes; }
ShippedTables::~ShippedTables() { --shippedScopes; }

pv::Runtime& cache() {
  static pv::Runtime shipped;
  return shippedScopes > 0 ? shipped : pv::gameRuntime();
}

void readAll() {
  for (const auto read : readers()) read();
}

bool detail::listReader(void (*read)()) {
  readers().push_back(read);
  return true;
}

void Value::fail(const std::string& what) const {
  std::string where;
  // Climbs to the file and puts each name in front: "icon", then "12, icon", then the file's name
  // before both.
  for (const Value* value = this; value; value = value->parent_)
    where = std::string(value->name_) + (where.empty() ? "" : ", ") + where;
  throw pv::Error(where + ": " + what);
}

void Value::claim() const {
  if (!origins_) return;
  std::string key;
  const Value* file = this;
  // The key leaves out the file's name, so row 12 in two files gives the same key and the second
  // claim fails, naming the first file.
  for (; file->parent_; file = file->parent_) key.append(file->name_).append("\n");
  const auto [origin, first] = origins_->try_emplace(key, file->name_);
  if (!first) fail("stands in " + origin->second + " too");
}

void Value::to(int& number) const {
  std::int64_t wide = 0;
  to(wide);
  // Checked before the cast: 3'000'000'000 fails here instead of turning into a different int.
  if (wide < INT32_MIN || wide > INT32_MAX) fail("too large a number");
  number = static_cast<int>(wide);
}

void Value::to(std::int64_t& number) const {
  number = json_.toInteger();
  // Comparing the integer with the original catches fractions: 1.5 equals no integer.
  if (!json_.isNumber() || json_ != pv::Json(number)) fail("no whole number");
}

void Value::to(double& number) const {
  if (!json_.isNumber()) fail("no number");
  number = json_.toNumber();
}

void Value::to(bool& flag) const {
  if (!json_.isBool()) fail("neither true nor false");
  flag = json_.toBool();
}

void Value::to(std::string& text) const {
  if (!json_.isText()) fail("no text");
  text = json_.toText();
}

bool Value::isList() const { return json_.isList(); }

std::size_t Value::size() const {
  if (!json_.isList()) fail("no list");
  return json_.size();
}

const pv::Json& Value::element(std::size_t index) const { return json_.at(index); }

std::string Value::elementName(std::size_t index) const {
  const pv::Json& id = json_.at(index)["id"];
  return id.isNumber() ? std::to_string(id.toInteger()) : "row " + std::to_string(index + 1);
}

std::vector<std::string> Value::keys() const {
  if (!json_.isRecord()) fail("no record");
  std::vector<std::string> keys;
  for (const auto& [key, value] : json_.record()) keys.push_back(key);
  return keys;
}

const pv::Json* Value::field(std::string_view key) const {
  const auto found = json_.record().find(key);
  return found == json_.record().end() ? nullptr : &found->second;
}

int Value::keyOf(const std::string& key, int) const {
  int number = 0;
  const auto end = key.data() + key.size();
  // The whole key has to be used up: "12a" stops early, and an empty key or one beyond int reports
  // a fault.
  if (const auto [stop, fault] = std::from_chars(key.data(), end, number);
      stop != end || fault != std::errc())
    fail("\"" + key + "\" is no number");
  return number;
}

void readFile(const char* file, void (*read)(const Value& file, void* target), void* target) {
  const auto names = EngineUtil::tableFiles(shippedScopes > 0 ? EngineUtil::assetFolder() + file : file);
  if (names.empty()) throw pv::Error(std::string(file) + " is missing");
  // Shared by all files of the table, so that claim sees repeats across them.
  Value::Origins origins;
  for (const std::string& name : names) {
    std::string why;
    const auto json = pv::jsonDecode(EngineUtil::read(name), &why, pv::DuplicateKeys::Refused);
    if (!json) throw pv::Error(name + ": " + why);
    // The parsed JSON lives for this pass only, so read must copy what it keeps.
    read(Value(*json, name, nullptr, &origins), target);
  }
}

}  // namespace config
