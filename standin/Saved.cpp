/*
 * Turns states into JSON and back, and keeps the registry that finds a state's type by its saved
 * name. Schema records are walked field by field through their runtime type description, while
 * plain values go through the `write` and `read` templates of the header. A value that doesn't fit
 * throws `pv::Error`; the nearest enclosing member or state catches it, notes its name in
 * `dropped` and lets the rest be read.
 */
#include "Saved.h"

#include <sstream>

#include "engine/net/RecordType.h"

namespace standin {
namespace saved {
namespace {

using pv::Json;
using pv::Kind;

// States register while globals are initialised, in no fixed order across files, so the map is
// built at its first use. A `std::map` never moves its entries, which lets `States` use their
// addresses as keys.
std::map<std::string, StateType>& stateTypes() {
  static std::map<std::string, StateType> types;
  return types;
}

/// Calls `use` with a value of the C++ type that holds a plain kind.
template <class Use>
auto withType(const pv::ValueType& type, const Use& use) {
  switch (type.kind) {
    case Kind::I8:
      return use(std::int8_t{});
    case Kind::U8:
      return use(std::uint8_t{});
    case Kind::I16:
      return use(std::int16_t{});
    case Kind::U16:
      return use(std::uint16_t{});
    case Kind::I32:
      return use(std::int32_t{});
    case Kind::U32:
      return use(std::uint32_t{});
    case Kind::I64:
      return use(std::int64_t{});
    case Kind::U64:
      return use(std::uint64_t{});
    case Kind::F32:
      return use(float{});
    case Kind::F64:
      return use(double{});
    case Kind::Bool:
      return use(bool{});
    case Kind::Text:
      return use(std::string{});
    case Kind::BoolList:
      return use(std::vector<bool>{});
    case Kind::Enum:
      // An enum is read at its own width: 1 byte, 2 bytes, or else 4. A wrong width would touch
      // the bytes of neighbouring fields.
      if (type.names->size == 1) return use(std::int8_t{});
      return type.names->size == 2 ? use(std::int16_t{}) : use(std::int32_t{});
    default:
      throw pv::Error("raw bytes can't be saved");
  }
}

Json writeValue(const pv::ValueType& type, const void* at) {
  Json::List list;
  switch (type.kind) {
    case Kind::Record:
      return writeRecord({*type.record, at});
    case Kind::List: {
      const auto* first = static_cast<const std::byte*>(type.list->data(at));
      for (std::size_t i = 0; i < type.list->size(at); ++i)
        list.push_back(writeValue(type.list->element, first + i * type.list->stride));
      return list;
    }
    case Kind::Dictionary:
      // Keys need not be text, so a dictionary becomes a list of pairs, such as [[1,"a"],[2,"b"]].
      type.dictionary->each(at, [&](const void* key, const void* value) {
        list.push_back(
            Json::List{writeValue(type.dictionary->key, key), writeValue(type.dictionary->value, value)});
      });
      return list;
    default:
      // The argument only carries the type; the value itself is taken from `at`.
      return withType(type, [&]<class T>(const T&) { return write(*static_cast<const T*>(at)); });
  }
}

void readValue(const Json& json, const pv::ValueType& type, void* at, Dropped& dropped) {
  switch (type.kind) {
    case Kind::Record:
      return readRecord(json, *type.record, at, dropped);
    case Kind::List: {
      expect(json.isList());
      auto* first = static_cast<std::byte*>(type.list->create(at, json.size()));
      try {
        for (std::size_t i = 0; i < json.size(); ++i)
          readValue(json.at(i), type.list->element, first + i * type.list->stride, dropped);
      } catch (const pv::Error&) {
        // Empties a list whose reading broke off, so that no half-filled one stays behind.
        type.list->create(at, 0);
        throw;
      }
      return;
    }
    case Kind::Dictionary:
      expect(json.isList());
      for (const Json& pair : json.list()) {
        type.dictionary->add(at, [&](void* key, void* value) {
          readValue(pair.at(0), type.dictionary->key, key, dropped);
          readValue(pair.at(1), type.dictionary->value, value, dropped);
        });
      }
      return;
    default:
      // The field is assigned only after `read` has succeeded. For a U8, a saved 300 would become
      // 44, which differs from 300 when written again, so it is refused and the field keeps its
      // value.
      return withType(type, [&]<class T>(const T&) { *static_cast<T*>(at) = read<T>(json, dropped); });
  }
}

}  // namespace

Json writeRecord(pv::RecordRef record) {
  // Starts as a record, since `readMembers` refuses anything else, even for a type without fields.
  Json json = Json::Record{};
  for (const pv::Field& field : record.type().fields)
    json.set(field.name, writeValue(field.type, static_cast<const std::byte*>(record.data()) + field.offset));
  return json;
}

void readRecord(const Json& json, const pv::RecordType& type, void* record, Dropped& dropped) {
  Readers readers;
  // The readers refer to locals and to the record's memory, so they must not outlive this call.
  for (const pv::Field& field : type.fields)
    readers[field.name] = [&, at = static_cast<std::byte*>(record) + field.offset](const Json& value) {
      readValue(value, field.type, at, dropped);
    };
  readMembers(json, type.name, readers, dropped);
}

// Keeps at most 21,845 bytes, which grow to 65,535 at worst. The cut counts bytes and may split a
// character.
Json writeText(const std::string& text) {
  // `jsonDecode` takes 65,535 bytes, and each byte that is not UTF-8 is written as three.
  return text.substr(0, 65'535 / 3);
}

std::vector<std::string> fieldNames(const char* list) {
  std::vector<std::string> names;
  std::istringstream stream(list);
  // `std::ws` skips the blank after each comma, so that names match those in the save.
  for (std::string name; std::getline(stream >> std::ws, name, ',');) names.push_back(name);
  return names;
}

void expect(bool fits) {
  if (!fits) throw pv::Error("it was written by another version");
}

void readMembers(const Json& json, const std::string& type, const Readers& readers, Dropped& dropped) {
  expect(json.isRecord());
  for (const auto& [name, value] : json.record()) {
    // Caught inside the loop, so one unknown or unfitting member doesn't cost the others.
    try {
      const auto reader = readers.find(name);
      expect(reader != readers.end());
      reader->second(value);
    } catch (const pv::Error&) {
      dropped.insert(type + "." + name);
    }
  }
}

const StateType& addStateType(StateType type) {
  const auto [entry, isNew] = stateTypes().emplace(type.name, type);
  // Two types of one name would share an entry in the save.
  if (!isNew) throw std::logic_error(std::string("two saved states are named ") + type.name);
  return entry->second;
}

}  // namespace saved

pv::Json States::save() const {
  pv::Json json = pv::Json::Record{};
  for (const auto& [type, state] : states_) json.set(type->name, type->write(state.get()));
  return json;
}

void States::restore(const pv::Json& json, saved::Dropped& dropped) {
  // Outside the loop's `try`: if the whole is not a record, the caller gets the error.
  saved::expect(json.isRecord());
  for (const auto& [name, state] : json.record()) {
    try {
      const auto type = saved::stateTypes().find(name);
      saved::expect(type != saved::stateTypes().end());
      // The key is the same address that `stateType` refers to, so `get` finds the restored state.
      // `emplace` doesn't replace a state that exists already, so restore before the first `get`.
      states_.emplace(&type->second, type->second.read(state, dropped));
    } catch (const pv::Error&) {
      dropped.insert(name);
    }
  }
}

}  // namespace standin
