// The skeleton that all people share.
#pragma once

#include "art/figures/Rig.h"

namespace pv::figures {

/// About 145 high, dressed by the words of the name. Skins change weapon (1), clothes, eyes, mouth and hair
/// (5).
SkeletonData person(const std::string& name, Facing facing);

}  // namespace pv::figures
