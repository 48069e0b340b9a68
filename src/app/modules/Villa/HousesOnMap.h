// The buildings of the estate for a small picture of its map, which has only the lobby and the empty plots.
#pragma once

#include "engine/scene/Node.h"

/// A pixel of the map becomes `scale` pixels.
pv::Node::Ptr newHousesOnMap(double scale);
