// The part of the screen that the bars and the quest tracker leave free. Components in the slots measure
// their places from its edges instead of the screen's, where they would be covered.
#pragma once

#include "engine/core/Base.h"

namespace SlotArea {
/// The right edge of the quest tracker's list.
inline constexpr double LEFT = 235;
/// The lower left corner of the target's avatar, which has a band of its own under the top bar.
pv::Point targetCorner();
/// The upper edge of the free part, below that band.
inline double top() { return targetCorner().y; }
}  // namespace SlotArea
