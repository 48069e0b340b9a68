// How beasts move.
#pragma once

#include "art/figures/Motion.h"
#include "art/figures/Species.h"

namespace pv::figures {

/// Offsets from the standing pose. Lengths are those of a beast whose body stands 40 high.
struct BeastPose {
  Point shift = {};   // of the body: ahead and up
  double crouch = 0;  // 1: the belly lies on the ground
  // In degrees. Body, neck and head tip ahead; the jaw opens, ears lie back, tail and wings rise.
  double pitch = 0, neck = 0, nod = 0, jaw = 0, ears = 0, tail = 0, wings = 0;
  double wag = 0.3;   // how far the tail swings, 1 at most
  double beat = 1;    // how far the wings of a flying beast beat
  double sprawl = 0;  // how far all feet slide outwards
  struct Feet {
    Point right = {}, left = {};
  } fore = {}, hind = {};
};

const Motions<BeastPose>& beastMotions(Gait gait);

}  // namespace pv::figures
