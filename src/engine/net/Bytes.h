// The little-endian byte buffer behind packets and remote-call streams.
#pragma once

#include <bit>
#include <cstdint>
#include <cstring>
#include <string>
#include <string_view>
#include <utility>

namespace pv {

static_assert(std::endian::native == std::endian::little);

/// Reads are bounds-checked: a read past the end returns 0 or an empty text and sets `failed()`, and so do
/// all later reads.
class Bytes {
 public:
  Bytes() = default;
  explicit Bytes(std::string data) : data_(std::move(data)) {}

  template <class T>
  void put(T value) {
    char raw[sizeof value];
    std::memcpy(raw, &value, sizeof value);
    data_.append(raw, sizeof value);
  }
  void putRaw(std::string_view raw) { data_ += raw; }

  template <class T>
  T take() {
    T value{};
    if (left() < sizeof value) {
      fail();
      return value;
    }
    std::memcpy(&value, data_.data() + at_, sizeof value);
    at_ += sizeof value;
    return value;
  }
  /// Valid until the next write.
  std::string_view takeRaw(std::size_t size) {
    if (left() < size) {
      fail();
      return {};
    }
    at_ += size;
    return {data_.data() + at_ - size, size};
  }
  /// Reads a text of `size` bytes. Invalid UTF-8 becomes U+FFFD.
  std::string takeText(std::size_t size);

  const std::string& data() const { return data_; }
  std::size_t left() const { return data_.size() - at_; }
  bool failed() const { return failed_; }
  void fail() {
    failed_ = true;
    at_ = data_.size();
  }
  void clear() { *this = {}; }

 private:
  std::string data_;
  std::size_t at_ = 0;
  bool failed_ = false;
};

}  // namespace pv
