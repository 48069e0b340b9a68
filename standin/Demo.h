// The account "demo", with which a new world starts. Any password opens it the first time.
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
