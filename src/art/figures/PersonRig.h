// The skeleton that all people wear.
#pragma once

#include "art/figures/Rig.h"

namespace pv::figures {

/// About 145 high, dressed as the name calls for. Skins change weapon (1), clothes, eyes, mouth and hair (5).
SkeletonData person(const std::string& name, Facing facing);

}  // namespace pv::figures
