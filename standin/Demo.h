// The roles of `DEMO_ACCOUNT`, with which a new world starts.
#pragma once

#include "World.h"

namespace standin {

/// Creates a fresh role and one of level 40.
void createDemoRoles(World& world);
/// The demo role of level 40; null if it has been deleted or renamed.
Role* findDemoRole(World& world);
/// The same, but throws `pv::Error`.
Role& demoRole(World& world);

}  // namespace standin
