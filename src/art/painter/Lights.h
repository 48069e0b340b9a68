// Shapes of light, which the layouts of effects turn, stretch and fade.
#pragma once

#include <string_view>

#include "art/painter/Controls.h"

namespace pv::art {

/// Paints the first of these that `words` contains: star, wave, circle, slash, streak, impact, rays, seal,
/// swirl, bubble, leaf; else a ball. It fills the sheet, and directed shapes point left.
void light(Sheet& sheet, const Look& look, std::string_view words);
/// A burst that grows and fades while `age` goes from 0 to 1.
void lightBurst(Sheet& sheet, const Look& look, float age);

}  // namespace pv::art
