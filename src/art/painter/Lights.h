// Shapes of light, which the layouts of effects turn, stretch and fade.
#pragma once

#include <string_view>

#include "art/painter/Controls.h"

namespace pv::art {

/// The first of these that `words` holds: star, wave, circle, slash, streak, impact, rays, seal, swirl,
/// bubble, leaf; else a ball. It fills the sheet, and what has a front looks to the left.
void light(Sheet& sheet, const Look& look, std::string_view words);
/// Grows and cools while `age` goes from 0 to 1.
void lightBurst(Sheet& sheet, const Look& look, float age);

}  // namespace pv::art
