// The palette, materials and shading that all painted pictures share.
#pragma once

#include <string_view>

#include "engine/draw/Brush.h"

namespace pv::art {

namespace colour {
inline constexpr Ink night = ink(0x14181c), ink1 = ink(0x1d2328), ink2 = ink(0x2a3238), ink3 = ink(0x414c54);
inline constexpr Ink paper = ink(0xf0e6cf), paper2 = ink(0xdfcfac), paper3 = ink(0xb79f74);
inline constexpr Ink bronze1 = ink(0x4a3119), bronze2 = ink(0x8d6430), bronze3 = ink(0xcda35c),
                     bronze4 = ink(0xf6e0ab);
inline constexpr Ink jade1 = ink(0x123f38), jade2 = ink(0x2c7d6b), jade3 = ink(0x74c3a6),
                     jade4 = ink(0xd4f3e2);
inline constexpr Ink cinnabar1 = ink(0x5f1a14), cinnabar2 = ink(0xa93524), cinnabar3 = ink(0xe27a56);
inline constexpr Ink indigo1 = ink(0x1b2c40), indigo2 = ink(0x345573), indigo3 = ink(0x86abc8);
}  // namespace colour

/// A material: its highlight, base and shadow colours.
struct Stuff {
  Ink light, middle, dark;
  float shine = 0.5f;
};
/// A flat colour without shading.
constexpr Stuff plain(Ink colour) { return {colour, colour, colour, 0}; }
/// A common material by name ("bronze", "jade", "steel", "red" …); throws `Error` for one that it does not
/// know.
const Stuff& stuff(std::string_view name);

/// Fills the path with an ink outline and shading, lit from the top left.
void solid(Sheet& sheet, const Path& path, const Stuff& stuff, float line = 1);

/// A soft drop shadow below `path`.
void shadow(Sheet& sheet, const Path& path, float distance, float softness, float strength);

}  // namespace pv::art
