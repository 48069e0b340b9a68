#pragma once

namespace pv {

/// Whether an accepted connection comes from a program of the user who runs this one. False if its other end
/// has been closed already, true if the system doesn't tell whose it is.
bool isFromOwnUser(int connection);

}  // namespace pv
