// Packet framing on the game socket: u32 length of the body, u16 system, u16 message, body.
#pragma once

#include <optional>
#include <string>

#include "engine/net/NetPacket.h"

namespace pv {

/// Reassembles packets from a byte stream.
class Frames {
 public:
  static constexpr std::size_t maxBody = 4u << 20;

  /// Encodes a packet. Empty if the packet, or a text in it, is too long.
  static std::string write(const NetPacket& packet);

  void add(std::string_view bytes) { stream_ += bytes; }
  /// The next packet, once all of it is there.
  std::optional<NetPacket> next();
  /// True once a frame claimed more than `maxBody`; the rest of the stream is unusable.
  bool broken() const { return broken_; }

 private:
  std::string stream_;
  std::size_t at_ = 0;
  bool broken_ = false;
};

}  // namespace pv
