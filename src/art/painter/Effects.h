// Pictures that move or fill up: rings, sparks, marks on the ground, small faces for the chat.
#pragma once

#include <string_view>

#include "art/painter/Controls.h"

namespace pv::art {

/// The numbers in the last part of a path, in their order.
std::vector<int> numbersOf(std::string_view name);

/// A thick ring for radial progress.
void ring(Sheet& sheet, const Look& look);
/// One picture of a burst of light that grows and fades; the number at the end of the name tells which of
/// eight.
void burst(Sheet& sheet, const Look& look, std::string_view name);
/// A mark on the ground seen from above, breathing with the number of the picture.
void footMark(Sheet& sheet, const Look& look, std::string_view name);
/// A face for each number in a name; a second number makes it bob.
void emote(Sheet& sheet, std::string_view name);

}  // namespace pv::art
