// Landscapes for whole screens: mountains in the mist, a lake, a ferry.
#pragma once

#include <string_view>

#include "engine/draw/Brush.h"

namespace pv::art {

/// Fills the sheet. Words like "night", "dawn", "fight" choose the hour; else the name does.
void landscape(Sheet& sheet, std::string_view name);

}  // namespace pv::art
