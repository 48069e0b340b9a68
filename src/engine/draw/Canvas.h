// Where nodes draw. Neighbours from the same page go out in one batch.
#pragma once

#include <span>

#include "engine/draw/Atlas.h"
#include "engine/scene/Node.h"

namespace pv {

/// Places count in design pixels, y up. Colours, opacity and effects of the state apply to all that is drawn.
class Canvas {
 public:
  virtual ~Canvas() = default;

  /// Draws `source` (pixels of the region, from its top left) into `target` (in the node), tinted by `color`.
  virtual void picture(const Region& region, const Rect& source, const Rect& target, const DrawState& state,
                       Color color = {}, bool flipX = false, bool flipY = false) = 0;
  /// The same, as far as it lies within a polygon of the node.
  virtual void picture(const Region& region, const Rect& source, const Rect& target,
                       std::span<const Point> within, const DrawState& state) = 0;
  virtual void fill(const Rect& target, Color color, const DrawState& state) = 0;
  virtual void polygon(std::span<const Point> points, Color color, const DrawState& state) = 0;

  /// Cuts everything until `popClip` to a rectangle of the node, within the clips that hold already.
  virtual void pushClip(const Rect& rect, const DrawState& state) = 0;
  virtual void popClip() = 0;

  /// Shows what is drawn until `popStencil` only within the shapes that `stencil` draws, or only outside
  /// them. A picture counts as its rectangle.
  virtual void pushStencil(const std::function<void(Canvas&)>& stencil, bool inverted) = 0;
  virtual void popStencil() = 0;

  /// Frames the pictures of a text: first the node that it belongs to, then null. For those who check
  /// screens.
  virtual void writing(const Node* text) { static_cast<void>(text); }

  /// Pixels of the target for one design pixel: glyphs are rasterised at this scale.
  virtual double scale() const = 0;
};

}  // namespace pv
