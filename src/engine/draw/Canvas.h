// Where nodes draw. Neighbours from the same page go out in one batch.
#pragma once

#include <span>

#include "engine/draw/Atlas.h"
#include "engine/scene/Node.h"

namespace pv {

class Canvas {
 public:
  virtual ~Canvas() = default;

  /// Draws `source` (pixels of the region, from its top left) into `target` (in the node, y up), tinted by `color` and
  /// by the state's colour and opacity. The state's effect is not applied here: choose the right region for it.
  virtual void picture(const Region& region, const Rect& source, const Rect& target, const DrawState& state,
                       Color color = {}, bool flipX = false, bool flipY = false) = 0;
  /// A filled rectangle, and a filled polygon as a fan around its first point.
  virtual void fill(const Rect& target, Color color, const DrawState& state) = 0;
  virtual void polygon(std::span<const Point> points, Color color, const DrawState& state) = 0;

  /// Cuts everything until `popClip` to a rectangle on the screen, within the clips that hold already.
  virtual void pushClip(const Rect& onScreen) = 0;
  virtual void popClip() = 0;

  /// Pixels of the target for one design pixel: glyphs are rasterised at this scale.
  virtual double scale() const = 0;
};

}  // namespace pv
