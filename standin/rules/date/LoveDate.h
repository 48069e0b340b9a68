#pragma once

namespace standin {

class Role;

/// The role gets into a flower carriage.
struct RideBegins {};
/// The ride is over, and the role stands on its feet again.
struct RideEnded {};

/// Whether the role sits in a flower carriage.
bool isRiding(Role& role);

}  // namespace standin
