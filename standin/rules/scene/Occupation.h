// What a role is busy with on the spot, such as gathering or meditating: one thing at a time.
#pragma once

namespace standin {

class Role;

/// The role begins something, which ends what it was doing. `breakOff` is called as soon as the role walks,
/// fights, gets into a carriage, comes to another place, leaves the game or begins something else.
void occupy(Role& role, void (*breakOff)(Role&));
/// Breaks off what the role is doing, if anything.
void interrupt(Role& role);
/// The role has come to the end of it, or has broken it off itself.
void release(Role& role);
bool isOccupied(Role& role);

}  // namespace standin
