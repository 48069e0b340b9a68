#pragma once

#include "engine/scene/Node.h"

class SceneInfo;

/// The mist in which a scene ends. The camera keeps the player centred even at the edge of the map. Under the
/// open sky it then shows the surroundings, with the mist behind them; a building or a cavern ends in the
/// dark.
pv::Node::Ptr newEdgeMist(const SceneInfo& scene);
