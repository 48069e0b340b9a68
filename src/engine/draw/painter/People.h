// Heads, half lengths and whole figures, each with the hair, hat and colours that its name calls for.
#pragma once

#include <string_view>

#include "engine/draw/Brush.h"

namespace pv::art {

void face(Sheet& sheet, std::string_view name);  // on a tile
void bust(Sheet& sheet, std::string_view name);
/// A person, or the beast or thing that the name speaks of.
void figure(Sheet& sheet, std::string_view name);

}  // namespace pv::art
