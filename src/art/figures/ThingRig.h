// Chests, plants and houses.
#pragma once

#include "art/figures/Rig.h"

namespace pv::figures {

/// One picture, the same from all sides. It shakes when it is hit; plants also sway in the wind.
SkeletonData thing(const std::string& name);

}  // namespace pv::figures
