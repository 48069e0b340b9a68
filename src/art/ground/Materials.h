// The colour of each material of the ground at a place of the map, in pixels from its top left.
#pragma once

#include "engine/draw/Brush.h"

namespace pv::art::material {

/// `depth` is the distance from the shore in tiles.
Ink water(Spot place, float depth);
Ink sand(Spot place);
Ink earth(Spot place);
Ink grass(Spot place);
Ink caveFloor(Spot place);

/// The distance between the ridges of a field. One lies in the middle of each such strip.
inline constexpr float furrowStep = 32;
Ink field(Spot place);

struct Flagstone {
  Spot centre;
  Ink colour;  // clear in the joints
};
Flagstone flagstone(Spot place);
/// Boards that run from left to right.
Ink planks(Spot place);

// Raised ground is seen from the south: its top, and below it a face. `height` counts from the face's foot.

inline constexpr float tallestFace = 128;
float rockHeight(Spot place);
/// `share` is 0 at the foot and 1 at the rim.
Ink cliffFace(Spot place, float height, float share);
/// `depth` is the distance from the rim in tiles.
Ink cliffTop(Spot place, float depth);
Ink rockFace(Spot place, float height, float share);
Ink rockTop(Spot place, float depth);
Ink wallFace(Spot place, float height);
Ink wallTop(Spot place);

}  // namespace pv::art::material
