/*
 * Picks a corner point of `refer` and an anchor for the pop-up.
 */
#include "app/gamebase/pvui/Beside.h"

#include "engine/scene/Scene.h"

using namespace pv;

namespace PVUI {

Beside placeBeside(const Rect& refer, Size size) {
  const Size screen = winSize();
  Beside place{{refer.right(), refer.top()}, {0, 1}};
  auto& [position, anchor] = place;
  const bool toTheLeft = position.x + size.width > screen.width;
  if (toTheLeft) {
    position.x = refer.x;
    anchor.x = 1;
  }
  if (position.y < size.height) {
    if (refer.y + size.height <= screen.height) {
      position.y = refer.y;
      anchor.y = 0;
    } else {
      // With the top at 300 and a height of 400 the anchor is 0.75, so the lower edge lies at 300
      // - 0.75 * 400 = 0.
      anchor.y = position.y / size.height;  // down to the edge of the screen
    }
  }
  if (toTheLeft && position.x < size.width) position.x = size.width + 5;
  return place;
}

}  // namespace PVUI
