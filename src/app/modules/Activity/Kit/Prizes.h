// How a page tells what a draw has won. The usual tips about new items are off while it is open:
// `EventType::MSG_ROLL_GAIN_VISIBLE`.
#pragma once

#include "engine/scene/Node.h"

/// "You get plum × 3", in the colour of the item. An unknown item shows nothing.
void showPrizeTip(int itemCode, std::int64_t amount);
/// A small cell of the item flies from there, in screen coordinates, to the head icon.
void flyPrize(int itemCode, pv::Point from);
