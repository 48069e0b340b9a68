// Connects the painter, the figures and the grounds to the engine.
#pragma once

#include "engine/draw/Artist.h"

namespace pv::art {

/// The artist of the game, for `App::Options::artist`.
const Artist& gameArtist();

}  // namespace pv::art
