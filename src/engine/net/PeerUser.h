#pragma once

namespace pv {

/// Whether an accepted connection comes from a program of the user who runs this one. Ask once for each.
/// False if either end has been closed already, or if the program hides its end. True if the kernel tells
/// nothing of any connection.
bool isFromOwnUser(int connection);

}  // namespace pv
