// The pieces of figures, as if cut from paper.
#pragma once

#include "art/painter/Motifs.h"

namespace pv::art {

/// Shapes around the joint that they turn about, in pixels of a figure at scale 1; y runs down.
struct Cutout {
  std::vector<Shape> shapes;
  /// Between these two heights it fades away, line and all, and so melts into the piece beneath it.
  struct Fade {
    float whole = 0, gone = 0;
  } fade = {};

  /// Whole pixels around all of it, from the top left; their number is even.
  Area box() const;
  /// The same for all cutouts that look the same.
  std::uint64_t fingerprint() const;
  /// Its box, with so many pixels for one.
  Pixels paint(float density) const;
};

}  // namespace pv::art
