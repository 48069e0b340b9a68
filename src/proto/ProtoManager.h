// Which struct holds a message of the game socket.
#pragma once

#include "engine/net/Record.h"

/// Knows every message of `schema/binary` by its two numbers.
namespace ProtoManager {

/// The message that a packet of this pair carries, read from it; none if the schema has no such pair.
pv::AnyRecord createProto(pv::MessageKey key, pv::NetPacket& packet);

/// A pair can be taken only once: "[ProtoManager] class duplicate, sysid:%d, pid:%d".
void registProto(const pv::RecordType& type);

}  // namespace ProtoManager
