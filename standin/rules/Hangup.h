// The hang-up: a role that has cleared a dungeon earns by the minute, online and offline.
#pragma once

namespace standin {

class Role;

/// Lets the role idle in that tier of a cavern, from now on. Tiers count from 1. Checks nothing.
void setHangupPlace(Role& role, int dungeonId, int tier);

}  // namespace standin
