// Draws pictures whole or as a nine-slice.
#pragma once

#include "engine/draw/Canvas.h"
#include "engine/draw/TextureManager.h"

namespace pv {

/// The border widths of a nine-slice picture.
struct Insets {
  double left = 0, right = 0, top = 0, bottom = 0;
  bool none() const { return *this == Insets{}; }
  /// The borders around the inner rectangle of a picture, which is counted from its top left.
  static Insets around(const Rect& inner, Size picture);
  bool operator==(const Insets&) const = default;
};

namespace Shape {

/// Draws `source` (pixels from the top left) into `target` (in the node, y up). A missing picture shows as a
/// panel.
void picture(Canvas& canvas, Texture& texture, const Rect& source, const Insets& insets, const Rect& target,
             const DrawState& state, bool flipX = false, bool flipY = false);
void picture(Canvas& canvas, const Region& region, const Rect& source, const Insets& insets,
             const Rect& target, const DrawState& state, bool flipX = false, bool flipY = false);

}  // namespace Shape
}  // namespace pv
