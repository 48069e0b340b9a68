#pragma once

#include "engine/scene/Node.h"

class SceneInfo;

/// The mist in which a scene ends. The camera keeps the player centred even at the edge of the map, and would
/// otherwise look into the void.
pv::Node::Ptr newEdgeMist(const SceneInfo& scene);
