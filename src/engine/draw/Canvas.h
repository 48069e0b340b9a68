// The drawing interface for nodes. Consecutive draws from the same atlas page are batched.
#pragma once

#include <span>

#include "engine/draw/Atlas.h"
#include "engine/scene/Node.h"

namespace pv {

/// Coordinates are design pixels, y up. The state's colour, opacity and effects apply to everything drawn.
class Canvas {
 public:
  virtual ~Canvas() = default;

  /// Draws `source` (pixels of the region, from its top left) into `target` (in the node), tinted by `color`.
  virtual void picture(const Region& region, const Rect& source, const Rect& target, const DrawState& state,
                       Color color = {}, bool flipX = false, bool flipY = false) = 0;
  /// The same, clipped to a polygon in the node's coordinates.
  virtual void picture(const Region& region, const Rect& source, const Rect& target,
                       std::span<const Point> within, const DrawState& state) = 0;
  virtual void fill(const Rect& target, Color color, const DrawState& state) = 0;
  virtual void polygon(std::span<const Point> points, Color color, const DrawState& state) = 0;

  /// Clips to a rectangle of the node until `popClip`, intersected with the current clip.
  virtual void pushClip(const Rect& rect, const DrawState& state) = 0;
  virtual void popClip() = 0;

  /// Shows what is drawn until `popStencil` only within the shapes that `stencil` draws, or only outside
  /// them. A picture counts as its rectangle.
  virtual void pushStencil(const std::function<void(Canvas&)>& stencil, bool inverted) = 0;
  virtual void popStencil() = 0;

  /// Called with a text node before its glyphs are drawn and with null after them. Used by screen checks.
  virtual void writing(const Node* text) { static_cast<void>(text); }

  /// Target pixels per design pixel. Glyphs are rasterised at this scale.
  virtual double scale() const = 0;
};

}  // namespace pv
