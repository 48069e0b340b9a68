#pragma once

#include <optional>
#include <string>

#include "schema/binary/default.h"
#include "schema/remote/gamedef.h"

namespace standin {

class Role;

/// Whether the role can walk on water.
bool ownsBoat(Role& role);

/// Tells a role's client that it now meditates, jumps or stands, and the others in its scene who meditates. A
/// jump names its two ends, "x,y#x,y".
void setMoveStatus(Role& role, Proto::Public::EMoveStatus status, const std::string& jump = {});
/// The message that must follow the appearance of a role that meditates; nothing for any other.
std::optional<Protos::ServerEntityPropertyChange> postureOf(Role& role);

/// A role has begun a leg of a walk.
struct WalkBegan {};

}  // namespace standin
