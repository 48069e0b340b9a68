// The reflection tables that schemac generates for schema structs, used by `Record`.
#pragma once

#include <atomic>
#include <cstddef>
#include <functional>
#include <map>
#include <span>
#include <vector>

#include "engine/net/Record.h"

namespace pv {

struct ListType;
struct DictionaryType;

enum class Kind : std::uint8_t {
  I8,
  U8,
  I16,
  U16,
  I32,
  U32,
  I64,
  U64,
  F32,
  F64,  // same bytes in memory and on the wire
  Bool,
  Text,
  Raw,
  Enum,
  Record,
  List,
  BoolList,
  Dictionary
};

/// The type of a field, element, key or value.
struct ValueType {
  constexpr ValueType(Kind k) : kind(k) {}
  constexpr ValueType(const EnumType* type) : kind(Kind::Enum), names(type) {}
  constexpr ValueType(const RecordType* type) : kind(Kind::Record), record(type) {}
  constexpr ValueType(const ListType* type) : kind(Kind::List), list(type) {}
  constexpr ValueType(const DictionaryType* type) : kind(Kind::Dictionary), dictionary(type) {}

  Kind kind;
  union {
    const EnumType* names = nullptr;
    const RecordType* record;
    const ListType* list;
    const DictionaryType* dictionary;
  };
};

struct EnumType {
  struct Member {
    std::int32_t value;
    const char* name;
  };
  const char* name;
  std::span<const Member> members;  // sorted by value
  std::uint8_t size;                // in bytes
};

struct Field {
  const char* name;
  ValueType type;
  std::uint32_t offset;
  bool unsent = false, secret = false;
};

/// One step of reading or writing a record: a value, or a run of numbers of up to 64 bytes that is copied
/// whole.
struct Step {
  ValueType type;
  std::uint32_t offset, size = 0;  // in bytes
  std::uint64_t ends = 0;          // bit n: a number ends with byte n
};

struct RecordType {
  const char* name;
  std::span<const Field> fields;
  std::uint32_t least;  // minimum size on the wire
  void* (*create)();
  void (*destroy)(const void* record);
  MessageKey key = {};      // of a message of the game socket
  std::int32_t uid = -1;    // of a pushed message
  bool repeatable = false;  // of a request: no order, so the player goes on
  /// The steps, with nested records flattened and unsent fields left out. Computed on first use.
  mutable std::atomic<const std::vector<Step>*> steps = nullptr;
};

struct ListType {
  ValueType element;
  std::uint32_t stride;
  std::size_t (*size)(const void* list);
  const void* (*data)(const void* list);
  void* (*create)(void* list, std::size_t size);  // replaces the content
  void (*drop)(void* list);                       // removes the last element
};

struct DictionaryType {
  ValueType key, value;
  std::size_t (*size)(const void* dictionary);
  void (*each)(const void* dictionary, const std::function<void(const void* key, const void* value)>& visit);
  /// Inserts the key and value that `fill` reads, replacing an existing entry.
  void (*add)(void* dictionary, const std::function<void(void* key, void* value)>& fill);
};

/// An operation of a remote interface.
struct Operation {
  const char *interface, *name;
  std::uint16_t number;
  const RecordType* arguments;
  const RecordType* results = nullptr;  // null: it has none
};

/// What one file of the schema defines.
struct SchemaFile {
  std::span<const RecordType* const> records;
  std::span<const Operation* const> operations;
};
std::span<const SchemaFile* const> schemaFiles();

// Maps a C++ type to its `ValueType`.
constexpr ValueType valueType(const std::int8_t*) { return Kind::I8; }
constexpr ValueType valueType(const std::uint8_t*) { return Kind::U8; }
constexpr ValueType valueType(const std::int16_t*) { return Kind::I16; }
constexpr ValueType valueType(const std::uint16_t*) { return Kind::U16; }
constexpr ValueType valueType(const std::int32_t*) { return Kind::I32; }
constexpr ValueType valueType(const std::uint32_t*) { return Kind::U32; }
constexpr ValueType valueType(const std::int64_t*) { return Kind::I64; }
constexpr ValueType valueType(const std::uint64_t*) { return Kind::U64; }
constexpr ValueType valueType(const float*) { return Kind::F32; }
constexpr ValueType valueType(const double*) { return Kind::F64; }
constexpr ValueType valueType(const bool*) { return Kind::Bool; }
constexpr ValueType valueType(const std::string*) { return Kind::Text; }
constexpr ValueType valueType(const Raw*) { return Kind::Raw; }
constexpr ValueType valueType(const std::vector<bool>*) { return Kind::BoolList; }
template <SchemaEnum T>
constexpr ValueType valueType(const T*) {
  return enumType(T{});
}
template <SchemaRecord T>
constexpr ValueType valueType(const T*) {
  return &T::TYPE;
}
template <class T>
constexpr ValueType valueType(const std::vector<T>*);
template <class Key, class Value>
constexpr ValueType valueType(const std::map<Key, Value>*);

template <class T>
struct ListFunctions {
  using List = std::vector<T>;
  static std::size_t size(const void* list) { return static_cast<const List*>(list)->size(); }
  static const void* data(const void* list) { return static_cast<const List*>(list)->data(); }
  static void* create(void* list, std::size_t size) {
    List fresh(size);
    static_cast<List*>(list)->swap(fresh);
    return static_cast<List*>(list)->data();
  }
  static void drop(void* list) { static_cast<List*>(list)->pop_back(); }
};
template <class T>
inline constexpr ListType listType{valueType(static_cast<const T*>(nullptr)),
                                   sizeof(T),
                                   ListFunctions<T>::size,
                                   ListFunctions<T>::data,
                                   ListFunctions<T>::create,
                                   ListFunctions<T>::drop};

template <class Key, class Value>
inline constexpr DictionaryType dictionaryType{
    valueType(static_cast<const Key*>(nullptr)), valueType(static_cast<const Value*>(nullptr)),
    [](const void* dictionary) { return static_cast<const std::map<Key, Value>*>(dictionary)->size(); },
    [](const void* dictionary, const std::function<void(const void*, const void*)>& visit) {
      for (const auto& [key, value] : *static_cast<const std::map<Key, Value>*>(dictionary))
        visit(&key, &value);
    },
    [](void* dictionary, const std::function<void(void*, void*)>& fill) {
      Key key{};
      Value value{};
      fill(&key, &value);
      static_cast<std::map<Key, Value>*>(dictionary)->insert_or_assign(std::move(key), std::move(value));
    }};

template <class T>
constexpr ValueType valueType(const std::vector<T>*) {
  return &listType<T>;
}
template <class Key, class Value>
constexpr ValueType valueType(const std::map<Key, Value>*) {
  return &dictionaryType<Key, Value>;
}

/// Encode and decode an untyped argument: a record, a `std::vector` or a `std::map`.
Raw toRaw(const ValueType& type, const void* value);
void fromRaw(const Raw& raw, const ValueType& type, void* fresh);
template <class T>
Raw toRaw(const T& value) {
  return toRaw(valueType(&value), &value);
}
template <class T>
T fromRaw(const Raw& raw) {
  T value{};
  fromRaw(raw, valueType(&value), &value);
  return value;
}

/// What the schema says of a field.
struct FieldMarks {
  bool unsent = false, secret = false;
};

template <class T>
constexpr Field field(const char* name, std::size_t offset, FieldMarks marks = {}) {
  return {name, valueType(static_cast<const T*>(nullptr)), static_cast<std::uint32_t>(offset), marks.unsent,
          marks.secret};
}

template <class T>
constexpr RecordType recordType(const char* name, std::span<const Field> fields, std::uint32_t least,
                                bool repeatable = false) {
  MessageKey key;
  std::int32_t uid = -1;
  if constexpr (requires { T::KEY; }) key = T::KEY;
  if constexpr (requires { T::UID; }) uid = T::UID;
  return {name,
          fields,
          least,
          [] { return static_cast<void*>(new T); },
          [](const void* record) { delete static_cast<const T*>(record); },
          key,
          uid,
          repeatable};
}

}  // namespace pv
