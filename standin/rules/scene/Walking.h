#pragma once

#include <optional>
#include <string>

#include "engine/core/Base.h"
#include "schema/binary/default.h"
#include "schema/binary/move.h"
#include "schema/remote/gamedef.h"

namespace standin {

class Role;

/// Whether the role can walk on water.
bool ownsBoat(Role& role);

/// Whether the role's last leg may still be under way on somebody's screen.
bool isWalking(Role& role);
/// Whether that point lies about where the role may be on its last leg.
bool isOnItsWay(Role& role, pv::Point point);
/// What others are told of a leg.
Protos::ServerBroadCastEntityMove legOf(const Role& walker, pv::Point from, pv::Point to);
/// Lets the role's client walk there, which it reports as if the player had tapped the ground.
void sendOnItsWay(Role& role, pv::Point to);

/// Tells a role's client that it now meditates, jumps or stands, and the others in its scene who meditates. A
/// jump names its two ends, "x,y#x,y".
void setMoveStatus(Role& role, Proto::Public::EMoveStatus status, const std::string& jump = {});
/// The message that must follow the appearance of a role that meditates; nothing for any other.
std::optional<Protos::ServerEntityPropertyChange> postureOf(Role& role);

/// A role has begun a leg of a walk.
struct WalkBegan {
  pv::Point from, to;
};

}  // namespace standin
