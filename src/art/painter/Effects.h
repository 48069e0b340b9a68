// Pictures that move or fill up: rings, sparks, marks on the ground, small faces for the chat.
#pragma once

#include <string_view>

#include "art/painter/Controls.h"

namespace pv::art {

/// The numbers in the last part of a path, in their order.
std::vector<int> numbersOf(std::string_view name);

/// From now on the sheet is that many units wide.
void fitWidth(Sheet& sheet, float units);
/// Fills the path with a light whose edge is blurred over `softness` units.
void softLight(Sheet& sheet, const Path& path, Ink light, float softness, float strength = 1);
/// A ring that lies on the ground.
Path ellipticRing(Spot centre, float rx, float ry, float width);

/// A thick ring for radial progress.
void ring(Sheet& sheet, const Look& look);
/// A frame of a burst of light that grows and fades. The last number in the name is the frame, of eight.
void burst(Sheet& sheet, const Look& look, std::string_view name);
/// A frame of a pulsing mark on the ground. The number in the name is the frame.
void footMark(Sheet& sheet, const Look& look, std::string_view name);

}  // namespace pv::art
