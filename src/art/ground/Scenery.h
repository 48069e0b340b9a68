// The things that stand on a map: plants, buildings and props.
#pragma once

#include <span>
#include <string_view>

#include "art/painter/Style.h"

namespace pv::art {

/// A kind of thing, named by the tile property `thing`. It is painted in pixels of the map around its foot,
/// with y down, and scaled to the width that the map gives it.
struct Scenery {
  std::string_view name;
  Spot size;
  /// Paints it, a little differently for each `chance`. Null for a thing that is only `shapes`.
  void (*paint)(Sheet& sheet, Chance& chance) = nullptr;
  /// A drawing over what `paint` has made: see `readShapes`.
  std::string_view shapes = {};
  /// Writing on top of both.
  struct Sign {
    std::string_view text;
    Spot centre;
    float size = 0;
    Ink paint = colour::bronze4;
    bool upright = false;
  } sign = {};
  Spot shadow = {};       // the radii of its round shadow
  bool wild = false;      // it varies in size and does not stand exactly on its tile
  float stray = 1;        // how far it moves from there on its own kind of ground
  Ink light = ink(0, 0);  // what it casts indoors
};

/// Null for an unknown name.
const Scenery* sceneryNamed(std::string_view name);
/// Paints it with its foot at the origin of the sheet's frame.
void paintScenery(Sheet& sheet, const Scenery& scenery, Chance chance);

// For the files that paint scenery.

std::span<const Scenery> plants();
std::span<const Scenery> buildings();
std::span<const Scenery> props();

/// Draws shapes with the scenery's thin outline and its materials "timber", "plank", "slate" and "granite".
void drawScenery(Sheet& sheet, std::string_view shapes);
/// Fills the path, with the scenery's outline around it.
void outlined(Sheet& sheet, const Path& path, const Tone& tone, Ink outline = ink(0x241a14, 0.85f));

}  // namespace pv::art
