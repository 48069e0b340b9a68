// State that outlasts a restart of the server, and its form in the save file.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <tuple>
#include <utility>
#include <vector>

#include "engine/core/Base.h"
#include "engine/files/Json.h"
#include "engine/net/Record.h"

/// Makes a struct savable. Name all of its members in their order; a missing one does not compile. Members
/// may be numbers, enums, strings, schema records, other savable structs, and vectors, sets and maps of
/// these.
///
///     struct Bell {
///       int rings = 0;
///       std::set<std::int64_t> listeners;
///       SAVED(Bell, rings, listeners);
///     };
#define SAVED(Type, ...)                                            \
  static auto savedFields(auto& self) {                             \
    auto& [__VA_ARGS__] = self;                                     \
    return std::tie(__VA_ARGS__);                                   \
  }                                                                 \
  [[maybe_unused]] static constexpr const char* SAVED_NAME = #Type; \
  static constexpr const char* SAVED_FIELDS = #__VA_ARGS__

namespace standin {

template <class T>
concept Savable = requires {
  T::SAVED_FIELDS;
};

namespace saved {

/// What a save holds and this version has no place for: states such as "Bell", and members such as
/// "Bell.rings".
using Dropped = std::set<std::string>;

pv::Json writeRecord(pv::RecordRef record);
void readRecord(const pv::Json& json, const pv::RecordType& type, void* record, Dropped& dropped);
/// Cuts a text that is too long to be read back.
pv::Json writeText(const std::string& text);
/// Splits "rings, listeners".
std::vector<std::string> fieldNames(const char* list);
/// Throws `pv::Error` unless the saved value fits the type that reads it.
void expect(bool fits);
/// How each member of a struct is read, by its name.
using Readers = std::map<std::string, std::function<void(const pv::Json& value)>>;
/// Reads the members that `json` has. One that is gone since then or has another type is dropped alone.
void readMembers(const pv::Json& json, const std::string& type, const Readers& readers, Dropped& dropped);

template <class T>
pv::Json write(const T& value) {
  if constexpr (Savable<T>) {
    const auto names = fieldNames(T::SAVED_FIELDS);
    auto name = names.begin();
    pv::Json json;
    std::apply([&](const auto&... field) { (json.set(*name++, write(field)), ...); }, T::savedFields(value));
    return json;
  } else if constexpr (pv::SchemaRecord<T>) {
    return writeRecord(value);
  } else if constexpr (std::is_enum_v<T>) {
    return static_cast<std::int64_t>(value);
  } else if constexpr (std::is_same_v<T, std::string>) {
    return writeText(value);
  } else if constexpr (std::is_arithmetic_v<T>) {
    return value;
  } else if constexpr (requires { value.second; }) {
    return pv::Json::List{write(value.first), write(value.second)};
  } else {
    pv::Json::List list;
    for (const auto& element : value) list.push_back(write(element));
    return list;
  }
}

/// Throws `pv::Error` if `json` was written from another type. Members that it lacks or that are dropped keep
/// their defaults.
template <class T>
T read(const pv::Json& json, Dropped& dropped) {
  T value{};
  if constexpr (Savable<T>) {
    const auto names = fieldNames(T::SAVED_FIELDS);
    auto name = names.begin();
    Readers readers;
    const auto add = [&]<class Field>(Field& field) {
      readers[*name++] = [&](const pv::Json& member) { field = read<Field>(member, dropped); };
    };
    std::apply([&](auto&... field) { (add(field), ...); }, T::savedFields(value));
    readMembers(json, T::SAVED_NAME, readers, dropped);
  } else if constexpr (pv::SchemaRecord<T>) {
    readRecord(json, T::TYPE, &value, dropped);
  } else if constexpr (std::is_same_v<T, std::string>) {
    expect(json.isText());
    value = json.toText();
  } else if constexpr (std::is_same_v<T, bool>) {
    expect(json.isBool());
    value = json.toBool();
  } else if constexpr (std::is_floating_point_v<T>) {
    expect(json.isNumber());
    value = static_cast<T>(json.toNumber());
  } else if constexpr (std::is_integral_v<T> || std::is_enum_v<T>) {
    value = std::is_unsigned_v<T> ? static_cast<T>(json.toUnsigned()) : static_cast<T>(json.toInteger());
    expect(write(value) == json);
  } else if constexpr (requires { typename T::mapped_type; }) {
    expect(json.isList());
    for (const pv::Json& pair : json.list())
      value.emplace(read<typename T::key_type>(pair.at(0), dropped),
                    read<typename T::mapped_type>(pair.at(1), dropped));
  } else {
    expect(json.isList());
    for (const pv::Json& element : json.list())
      value.insert(value.end(), read<typename T::value_type>(element, dropped));
  }
  return value;
}

struct StateType {
  const char* name;
  pv::Json (*write)(const void* state);
  std::shared_ptr<void> (*read)(const pv::Json& json, Dropped& dropped);
};
const StateType& addStateType(StateType type);

/// Initialised at program start for every struct that is used as a state, so a save can be read up front.
template <Savable T>
inline const StateType& stateType =
    addStateType({T::SAVED_NAME, [](const void* state) { return write(*static_cast<const T*>(state)); },
                  [](const pv::Json& json, Dropped& dropped) -> std::shared_ptr<void> {
                    return std::make_shared<T>(read<T>(json, dropped));
                  }});

}  // namespace saved

/// The states that features keep on one role or on the world: one of each type, created at first use.
class States {
 public:
  template <Savable T>
  T& get() {
    auto& state = states_[&saved::stateType<T>];
    if (!state) state = std::make_shared<T>();
    return *static_cast<T*>(state.get());
  }

  pv::Json save() const;
  /// Leaves out what no longer exists or fits.
  void restore(const pv::Json& json, saved::Dropped& dropped);

 private:
  std::map<const saved::StateType*, std::shared_ptr<void>> states_;
};

}  // namespace standin
