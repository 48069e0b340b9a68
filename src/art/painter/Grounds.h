// Landscapes for whole screens: mountains in the mist, a lake, a ferry.
#pragma once

#include <string_view>

#include "engine/draw/Brush.h"

namespace pv::art {

/// Fills the sheet. Words like "night", "dawn", "fight" choose the time of day; without one it follows
/// from a hash of the name. "_west" or "_east" puts the moon or sun on that side, "_empty" leaves out the
/// ferry.
void landscape(Sheet& sheet, std::string_view name);

}  // namespace pv::art
