// The account "demo", with which a new world starts. Any password opens it the first time.
#pragma once

#include "World.h"

namespace standin {

/// Creates a fresh role and one of level 40.
void createDemoRoles(World& world);
/// The one of level 40. Throws `pv::Error` if it has been deleted.
Role& demoRole(World& world);

}  // namespace standin
