// An incoming or outgoing message of the game socket.
#pragma once

#include "engine/net/Bytes.h"
#include "engine/net/Record.h"

namespace pv {

/// A message body with its system and message ids. Fields follow each other without tags, in the fourteen
/// types below. A read past the end returns 0, false or "" and sets `failed()`. Writing a text over 65,535
/// bytes also sets it, and the socket does not send such a packet.
class NetPacket {
 public:
  NetPacket() = default;
  NetPacket(std::uint16_t system, std::uint16_t message) : system_(system), message_(message) {}
  explicit NetPacket(MessageKey key) : NetPacket(key.system, key.id) {}
  /// A packet to read from.
  static NetPacket ToNP(std::string body) {
    NetPacket packet;
    packet.bytes_ = Bytes(std::move(body));
    return packet;
  }

  std::uint16_t system() const { return system_; }
  std::uint16_t message() const { return message_; }
  const std::string& body() const { return bytes_.data(); }
  bool failed() const { return bytes_.failed(); }
  /// Bytes not yet read.
  std::size_t left() const { return bytes_.left(); }
  Bytes& bytes() { return bytes_; }

  std::int8_t readChar() { return bytes_.take<std::int8_t>(); }
  std::uint8_t readUChar() { return bytes_.take<std::uint8_t>(); }
  std::uint8_t readByte() { return bytes_.take<std::uint8_t>(); }
  std::int16_t readShort() { return bytes_.take<std::int16_t>(); }
  std::uint16_t readUShort() { return bytes_.take<std::uint16_t>(); }
  std::uint16_t readWord() { return bytes_.take<std::uint16_t>(); }
  std::int32_t readInt() { return bytes_.take<std::int32_t>(); }
  std::uint32_t readUInt() { return bytes_.take<std::uint32_t>(); }
  std::int64_t readInt64() { return bytes_.take<std::int64_t>(); }
  std::uint64_t readUInt64() { return bytes_.take<std::uint64_t>(); }
  bool readBool() { return bytes_.take<std::uint16_t>() != 0; }
  float readFloat() { return bytes_.take<float>(); }
  double readDouble() { return bytes_.take<double>(); }
  std::string readString() { return bytes_.takeText(bytes_.take<std::uint16_t>()); }
  /// Reads all remaining bytes.
  std::string rest() { return std::string(bytes_.takeRaw(bytes_.left())); }

  void writeChar(std::int8_t value) { bytes_.put(value); }
  void writeUChar(std::uint8_t value) { bytes_.put(value); }
  void writeByte(std::uint8_t value) { bytes_.put(value); }
  void writeShort(std::int16_t value) { bytes_.put(value); }
  void writeUShort(std::uint16_t value) { bytes_.put(value); }
  void writeWord(std::uint16_t value) { bytes_.put(value); }
  void writeInt(std::int32_t value) { bytes_.put(value); }
  void writeUInt(std::uint32_t value) { bytes_.put(value); }
  void writeInt64(std::int64_t value) { bytes_.put(value); }
  void writeUInt64(std::uint64_t value) { bytes_.put(value); }
  void writeBool(bool value) { bytes_.put<std::uint16_t>(value); }
  void writeFloat(float value) { bytes_.put(value); }
  void writeDouble(double value) { bytes_.put(value); }
  void writeString(std::string_view value);
  void rest(std::string_view raw) { bytes_.putRaw(raw); }

 private:
  Bytes bytes_;
  std::uint16_t system_ = 0, message_ = 0;
};

}  // namespace pv
