// Icons: a motif on a tile.
#pragma once

#include <string_view>

#include "engine/draw/Brush.h"

namespace pv::art {

void icon(Sheet& sheet, std::string_view name);   // on a square tile
void medal(Sheet& sheet, std::string_view name);  // on a round one: skills
/// The motif without a tile. `share` is its size relative to the sheet.
void emblem(Sheet& sheet, std::string_view name, float share = 0.92f);

/// Turns the sheet grey, for the disabled state.
void pale(Sheet& sheet);

/// `tile` paints an empty tile; `layOnTile` puts a picture on it, with a shadow and clipped to its rim.
void tile(Sheet& sheet, std::string_view name);
void layOnTile(Sheet& sheet, const Sheet& motif);

}  // namespace pv::art
