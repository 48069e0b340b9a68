// Where tooltips, menus and windows open that belong to something on the screen.
#pragma once

#include "engine/core/Base.h"

namespace PVUI {

struct Beside {
  pv::Point position, anchor;
};
/// Right of `refer` and hanging down from its upper edge; on the left or growing upwards where there is no
/// room. All on the screen.
Beside placeBeside(const pv::Rect& refer, pv::Size size);

}  // namespace PVUI
