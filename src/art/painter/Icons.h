// Icons: a motif on its ground.
#pragma once

#include <string_view>

#include "engine/draw/Brush.h"

namespace pv::art {

void icon(Sheet& sheet, std::string_view name);   // on a square tile: goods
void medal(Sheet& sheet, std::string_view name);  // on a round one: skills
/// Alone, for functions and marks, `share` as large as the sheet.
void emblem(Sheet& sheet, std::string_view name, float share = 0.92f);

/// Takes the colour out of what is painted: for what can't be used now.
void pale(Sheet& sheet);

/// The ground of a tile, and what stands before it with a shadow, kept within its rim.
void tile(Sheet& sheet, std::string_view name);
void layOnTile(Sheet& sheet, const Sheet& motif);

}  // namespace pv::art
