// The structs of the schema, whatever their type: reading, writing and printing. schemac writes each struct
// with a table of its fields, so nobody reads or writes a field by hand.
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

/// The two numbers that name a message of the game socket.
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

/// A record looked at, whatever its type. Valid as long as the record is.
class RecordRef {
 public:
  template <SchemaRecord T>
  RecordRef(const T& record) : type_(&T::TYPE), data_(&record) {}
  RecordRef(const RecordType& type, const void* data) : type_(&type), data_(data) {}

  const RecordType& type() const { return *type_; }
  const void* data() const { return data_; }
  /// Null if it is no T.
  template <SchemaRecord T>
  const T* get() const {
    return type_ == &T::TYPE ? static_cast<const T*>(data_) : nullptr;
  }

 private:
  const RecordType* type_;
  const void* data_;
};

/// A record of any type, or none. Copies share it.
class AnyRecord {
 public:
  AnyRecord() = default;
  template <SchemaRecord T>
  AnyRecord(T record) : type_(&T::TYPE), data_(std::make_shared<T>(std::move(record))) {}
  /// Takes over what the type's `create` made.
  AnyRecord(const RecordType& type, void* created);

  explicit operator bool() const { return type_ != nullptr; }
  RecordRef operator*() const { return {*type_, data_.get()}; }
  /// Null if it is no T.
  template <SchemaRecord T>
  const T* get() const {
    return type_ ? (**this).get<T>() : nullptr;
  }

 private:
  const RecordType* type_ = nullptr;
  std::shared_ptr<const void> data_;
};

/// Bytes as they travel: what follows in a packet, or an argument that may be any record, list or dictionary.
/// Read back, it holds everything up to the end.
struct Raw {
  std::string bytes;
  auto operator<=>(const Raw&) const = default;
};

namespace Record {

void write(NetPacket& packet, RecordRef record);
void write(CPimCdeSerializestream& stream, RecordRef record);

/// From the game socket nothing fails: what the packet lacks keeps its start value, and the packet tells of
/// it. From a remote-call stream, an end that comes too early and a value outside its enum throw. `fresh` is
/// a record with its start values.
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

/// "ClientUseItem{.guid = 5}": what differs from the start values, secrets masked.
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
