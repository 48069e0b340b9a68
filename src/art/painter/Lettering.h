// Large letters as if written with a brush: titles, names of functions, words over a fight.
#pragma once

#include <string_view>

#include "art/painter/Controls.h"

namespace pv::art {

/// Writes `text` as large as it fits into the middle of the sheet; in a column if the sheet is upright.
void letters(Sheet& sheet, std::string_view text, const Look& look);
/// A plain caption for controls, within `share` of the sheet's height.
void label(Sheet& sheet, std::string_view text, const Look& look, float share);

/// The outline of `text` around the origin, in letters of that size; with `upright` in a column.
Path inscription(std::string_view text, float size, bool upright = false);

/// Each character in a cell of its own, all of one width: for counters.
void cells(Sheet& sheet, std::string_view text, const Look& look);

}  // namespace pv::art
