// People in pieces that can move against each other.
#pragma once

#include <string_view>

#include "engine/draw/Brush.h"

namespace pv::art {

enum class View { Front, Back, Side };  // Side looks to the right

/// One piece of a person, as `figure` would dress it.
struct PuppetPiece {
  std::string_view name;
  /// Where it lies in the figure's box of 100 × 170, whose feet stand at (50, 165); y runs down.
  float x, y, width, height;
};

/// "hair behind", "leg" and "arm" (the left ones as seen from the front, hanging down), "skirt", "chest",
/// "head", "eyes", "mouth", "hair", "weapon" (held by the left arm), "carried" (on the back). Throws `Error`
/// for any other.
const PuppetPiece& puppetPiece(std::string_view name);
/// Fills the sheet with a piece of the person that `name` calls for.
void puppet(Sheet& sheet, std::string_view name, std::string_view piece, View view);

}  // namespace pv::art
