/*
 * Writes a text behind its 16-bit length, or fails if it is longer.
 */
#include "engine/net/NetPacket.h"

namespace pv {

void NetPacket::writeString(std::string_view value) {
  if (value.size() > 0xFFFF) return bytes_.fail();
  bytes_.put(static_cast<std::uint16_t>(value.size()));
  bytes_.putRaw(value);
}

}  // namespace pv
