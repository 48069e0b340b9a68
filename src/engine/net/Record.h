// Generic reading, writing and printing of schema structs, driven by the field tables that schemac generates.
#pragma once

#include <compare>
#include <concepts>
#include <cstdint>
#include <iosfwd>
#include <memory>
#include <string>

namespace pv {

class NetPacket;
class CPimCdeSerializestream;
struct RecordType;
struct EnumType;
struct Operation;

/// The system and message ids of a game-socket message.
struct MessageKey {
  std::uint16_t system = 0, id = 0;
  auto operator<=>(const MessageKey&) const = default;
};

template <class T>
concept SchemaRecord = requires {
  { T::TYPE } -> std::convertible_to<const RecordType&>;
};
template <class T>
concept SchemaEnum = requires(T value) {
  { enumType(value) } -> std::convertible_to<const EnumType*>;
};

/// A non-owning reference to a record of any type.
class RecordRef {
 public:
  template <SchemaRecord T>
  RecordRef(const T& record) : type_(&T::TYPE), data_(&record) {}
  RecordRef(const RecordType& type, const void* data) : type_(&type), data_(data) {}

  const RecordType& type() const { return *type_; }
  const void* data() const { return data_; }
  /// Null if the record is not a T.
  template <SchemaRecord T>
  const T* get() const {
    return type_ == &T::TYPE ? static_cast<const T*>(data_) : nullptr;
  }

 private:
  const RecordType* type_;
  const void* data_;
};

/// Owns a record of any type, or none. Copies share it.
class AnyRecord {
 public:
  AnyRecord() = default;
  template <SchemaRecord T>
  AnyRecord(T record) : type_(&T::TYPE), data_(std::make_shared<T>(std::move(record))) {}
  /// Takes ownership of a record made by the type's `create`.
  AnyRecord(const RecordType& type, void* created);

  explicit operator bool() const { return type_ != nullptr; }
  RecordRef operator*() const { return {*type_, data_.get()}; }
  /// Null if the record is not a T.
  template <SchemaRecord T>
  const T* get() const {
    return type_ ? (**this).get<T>() : nullptr;
  }

 private:
  const RecordType* type_ = nullptr;
  std::shared_ptr<const void> data_;
};

/// Encoded bytes: the tail of a packet, or an argument that may be any record, list or dictionary. Reading
/// one consumes the rest of the input.
struct Raw {
  std::string bytes;
  auto operator<=>(const Raw&) const = default;
};

namespace Record {

void write(NetPacket& packet, RecordRef record);
void write(CPimCdeSerializestream& stream, RecordRef record);

/// Reads into `fresh`, a default-constructed record. A short packet does not throw: missing fields keep their
/// defaults and the packet's `failed()` is set. A remote-call stream throws if it is short or has an invalid
/// enum value.
void read(NetPacket& packet, const RecordType& type, void* fresh);
void read(CPimCdeSerializestream& stream, const RecordType& type, void* fresh);

template <SchemaRecord T, class Stream>
T read(Stream& stream) {
  T record;
  read(stream, T::TYPE, &record);
  return record;
}
AnyRecord read(NetPacket& packet, const RecordType& type);
AnyRecord read(CPimCdeSerializestream& stream, const RecordType& type);

/// Prints the fields that differ from their defaults, with secrets masked: "ClientUseItem{.guid = 5}".
std::string text(RecordRef record);
/// The name of an enum's member, else its number.
std::string text(const EnumType& type, std::int64_t value);
/// The value of the member `name`; throws `Error` if there is none.
std::int64_t valueOf(const EnumType& type, const std::string& name);

template <SchemaEnum T>
T valueOf(const std::string& name) {
  return static_cast<T>(valueOf(*enumType(T{}), name));
}

}  // namespace Record

// Tests print values with these.
std::ostream& print(std::ostream& out, const std::string& text);
template <SchemaRecord T>
std::ostream& operator<<(std::ostream& out, const T& record) {
  return print(out, Record::text(record));
}
template <SchemaEnum T>
std::ostream& operator<<(std::ostream& out, T value) {
  return print(out, Record::text(*enumType(value), static_cast<std::int64_t>(value)));
}

}  // namespace pv
