// How packets follow each other on the game socket: u32 length of the body, u16 system, u16 message, body.
#pragma once

#include <optional>
#include <string>

#include "engine/net/NetPacket.h"

namespace pv {

/// Finds whole packets in a stream that arrives in pieces.
class Frames {
 public:
  static constexpr std::size_t maxBody = 4u << 20;

  /// Empty for a packet that can't be sent: too long, or with a text that is.
  static std::string write(const NetPacket& packet);

  void add(std::string_view bytes) { stream_ += bytes; }
  /// The next packet, once all of it is there.
  std::optional<NetPacket> next();
  /// A frame claimed more than `maxBody`: nothing after it can be trusted.
  bool broken() const { return broken_; }

 private:
  std::string stream_;
  std::size_t at_ = 0;
  bool broken_ = false;
};

}  // namespace pv
