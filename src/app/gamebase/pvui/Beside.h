// Positions tooltips, menus and windows next to an area of the screen.
#pragma once

#include "engine/core/Base.h"

namespace PVUI {

struct Beside {
  pv::Point position, anchor;
};
/// Places a pop-up to the right of `refer`, aligned with its top edge. It flips left or upwards where there
/// is no room. All values are in screen coordinates.
Beside placeBeside(const pv::Rect& refer, pv::Size size);

}  // namespace PVUI
