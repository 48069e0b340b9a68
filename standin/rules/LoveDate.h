#pragma once

namespace standin {

class Role;

/// The role gets into a flower carriage.
struct RideBegins {};

/// Whether the role sits in a flower carriage.
bool isRiding(const Role& role);

}  // namespace standin
