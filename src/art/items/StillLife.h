// Paints a small object in relief: each shape is rounded by its own thickness, lit from the top left, and
// throws a shadow on those behind it.
#pragma once

#include <string_view>

#include "engine/draw/Brush.h"

namespace pv::art {

/// Paints "material outline; …" from back to front, in the sheet's frame, within a box of 64 × 64. Before a
/// material may stand, in this order:
///   |      mirrors the shape to both sides of x = 32
///   @45    turns this shape and all later ones around (32, 32)
/// and one manner, the last four with an opacity in percent:
///   none   a rounded body
///   #      a flat body with a narrow bevel
///   %      a polygon, cut into facets
///   +      a glint that fills the outline's box
///   =80    a pattern on the last body, under its light; the outline may be "scales", "weave" or "grain"
///   ~50    a soft blush on the last body
///   -80    a flat line or wash
///   *50    a glow
void paintStillLife(Sheet& sheet, std::string_view shapes);

}  // namespace pv::art
