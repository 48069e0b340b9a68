// A flat piece of a figure, such as a sleeve or a head.
#pragma once

#include "art/painter/Motifs.h"

namespace pv::art {

/// The origin of the shapes is their joint. Units are pixels of a figure at scale 1; y runs down.
struct Cutout {
  std::vector<Shape> shapes;
  /// The piece and its outline fade out between these two heights, to blend into the piece beneath.
  struct Fade {
    float whole = 0, gone = 0;
  } fade = {};

  /// The bounding box, from the top left, with an even width and height.
  Area box() const;
  /// A hash: equal for cutouts that look the same.
  std::uint64_t fingerprint() const;
  /// Paints the bounding box with `density` pixels for each unit.
  Pixels paint(float density) const;
  /// Draws the shapes in the sheet's current frame, without the fade.
  void draw(Sheet& sheet) const;
};

}  // namespace pv::art
