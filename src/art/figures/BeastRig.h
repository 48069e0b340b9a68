// The skeleton that all beasts share.
#pragma once

#include "art/figures/Rig.h"
#include "art/figures/Species.h"

namespace pv::figures {

/// Body, neck, head, jaw and tail, and in pairs ears, wings and jointed legs: as many as the species has.
SkeletonData beast(const Species& species, Facing facing);

/// Paints one moment of an animation, seen from the side, with the point between the feet at the sheet's
/// origin. `part` of the animation has passed. Runs on any thread.
void beastFrame(art::Sheet& sheet, const Species& species, const std::string& animation, double part);

/// Paints the beast's head and shoulders over the whole sheet, on any thread.
void beastPortrait(art::Sheet& sheet, const Species& species);

}  // namespace pv::figures
