#pragma once

#include <string>

#include "schema/remote/gamedef.h"

namespace standin {

class Role;

/// Tells a role's client that it now meditates, jumps or stands. A jump names its two ends, "x,y#x,y".
void setMoveStatus(Role& role, Proto::Public::EMoveStatus status, const std::string& jump = {});

/// A role has begun a leg of a walk.
struct WalkBegan {};

}  // namespace standin
