// The bytes of remote calls, their answers and pushed messages.
#pragma once

#include "engine/net/Bytes.h"

namespace pv {

/// Numbers have their own width, a date the 64 bits of its seconds, counts and the lengths of texts 32 bits.
/// A read past the end throws `Error`.
class CPimCdeSerializestream {
 public:
  CPimCdeSerializestream() = default;
  explicit CPimCdeSerializestream(std::string data) : bytes_(std::move(data)) {}
  virtual ~CPimCdeSerializestream() = default;

  /// The outgoing stream holds the arguments of the call being built; the incoming one (`false`) the reply or
  /// push being handled.
  static CPimCdeSerializestream& getInstance(bool outgoing = true);

  /// Scope guard that puts `data` into the incoming stream.
  class Incoming {
   public:
    explicit Incoming(std::string data);
    ~Incoming();
    Incoming(const Incoming&) = delete;
    Incoming& operator=(const Incoming&) = delete;

   private:
    Bytes before_;
  };

  void writeByte(std::int8_t value) { bytes_.put(value); }
  void writeBool(bool value) { bytes_.put<std::uint8_t>(value); }
  void writeShort(std::int16_t value) { bytes_.put(value); }
  void writeInt(std::int32_t value) { bytes_.put(value); }
  void writeLong64(std::int64_t value) { bytes_.put(value); }
  void writeFloat(float value) { bytes_.put(value); }
  void writeDouble(double value) { bytes_.put(value); }
  void writeDate(std::int64_t seconds) { bytes_.put(seconds); }
  void writeSize(std::size_t count) { bytes_.put(static_cast<std::uint32_t>(count)); }
  void writeString(std::string_view value) {
    writeSize(value.size());
    bytes_.putRaw(value);
  }

  std::int8_t readByte() { return take<std::int8_t>(); }
  bool readBool() { return take<std::uint8_t>() != 0; }
  std::int16_t readShort() { return take<std::int16_t>(); }
  std::int32_t readInt() { return take<std::int32_t>(); }
  std::int64_t readLong64() { return take<std::int64_t>(); }
  float readFloat() { return take<float>(); }
  double readDouble() { return take<double>(); }
  std::int64_t readDate() { return take<std::int64_t>(); }
  std::uint32_t readSize() { return take<std::uint32_t>(); }
  std::string readString() {
    std::string text = bytes_.takeText(readSize());
    checkEnd();
    return text;
  }

  /// Turned off around the plain elements of a list. Has no effect: our encoding uses no bit marks.
  virtual void setUseBitMark(bool) {}

  Bytes& bytes() { return bytes_; }
  /// Throws if a read has passed the end.
  void checkEnd() const;

 private:
  template <class T>
  T take() {
    const T value = bytes_.take<T>();
    if (bytes_.failed()) checkEnd();
    return value;
  }

  Bytes bytes_;
};

}  // namespace pv
