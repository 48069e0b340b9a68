// What crowns a victory or mourns a defeat: larger and finer than icons.
#pragma once

#include <string_view>

#include "engine/draw/Brush.h"

namespace pv::art {

/// `what` is "wing", "defeat", "medal" or "level"; all else is a shield around the caption. Medals and levels
/// take their colour from the first number in `name`; a level shows the second.
void honour(Sheet& sheet, std::string_view what, std::string_view name, std::string_view caption);

}  // namespace pv::art
