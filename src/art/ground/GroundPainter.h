// Paints a map from its tiles: the terrain, and the scenery that stands on it.
#pragma once

#include "engine/draw/Pixels.h"

namespace pv {

struct MapData;

/// `width` × `height` pixels of the map at `scale`, beginning (x, y) such pixels from its top left.
/// Neighbouring pieces fit together. Any thread may paint.
/// Negative places and those beyond the map show its surroundings.
Pixels paintGround(const MapData& map, int x, int y, int width, int height, double scale);

}  // namespace pv
