/*
 * Turns packets into frames and a byte stream back into packets. A body of 5 bytes makes a frame
 * of 13.
 */
#include "engine/net/Frames.h"

namespace pv {
namespace {

constexpr std::size_t headSize = 8;

}  // namespace

std::string Frames::write(const NetPacket& packet) {
  if (packet.failed() || packet.body().size() > maxBody) return {};
  Bytes frame;
  frame.put(static_cast<std::uint32_t>(packet.body().size()));
  frame.put(packet.system());
  frame.put(packet.message());
  frame.putRaw(packet.body());
  return frame.data();
}

// Call it until it returns nothing: bytes may hold several packets. Returned packets just advance
// `at_`; the used bytes are erased together once no whole packet is left.
std::optional<NetPacket> Frames::next() {
  const std::string_view rest = std::string_view(stream_).substr(at_);
  if (!broken_ && rest.size() >= headSize) {
    Bytes head{std::string(rest.substr(0, headSize))};
    const auto size = head.take<std::uint32_t>();
    const auto system = head.take<std::uint16_t>(), message = head.take<std::uint16_t>();
    // Checked before waiting for the body, so an oversized claim isn't buffered for.
    broken_ = size > maxBody;
    if (!broken_ && rest.size() >= headSize + size) {
      NetPacket packet(system, message);
      packet.rest(rest.substr(headSize, size));
      at_ += headSize + size;
      return packet;
    }
  }
  stream_.erase(0, std::exchange(at_, 0));
  return std::nullopt;
}

}  // namespace pv
