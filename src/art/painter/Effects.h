// Pictures that move or fill up: rings, sparks, marks on the ground, small faces for the chat.
#pragma once

#include <string_view>

#include "art/painter/Controls.h"

namespace pv::art {

/// The numbers in the last part of a path, in their order.
std::vector<int> numbersOf(std::string_view name);

/// A thick ring for radial progress.
void ring(Sheet& sheet, const Look& look);
/// A frame of a burst of light that grows and fades. The last number in the name is the frame, of eight.
void burst(Sheet& sheet, const Look& look, std::string_view name);
/// A frame of a pulsing mark on the ground. The number in the name is the frame.
void footMark(Sheet& sheet, const Look& look, std::string_view name);
/// The first number in the name chooses the face, the second is the frame.
void emote(Sheet& sheet, std::string_view name);

}  // namespace pv::art
