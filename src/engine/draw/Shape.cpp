/*
 * Draws a picture into a rectangle, either stretched whole or cut into nine parts so that the
 * borders keep their width while the middle stretches. The overload for a Texture finds its
 * region, or a panel in its place, and passes it to the overload for a Region, which does the
 * cutting.
 */
#include "engine/draw/Shape.h"

#include "engine/core/Runtime.h"
#include "engine/draw/Artist.h"

namespace pv {
namespace {

/// The panel that is shown in place of a missing picture.
struct Panel {
  RegionPtr region = Atlas::add(Artist::current().missingPicture());
};

}  // namespace

// For a picture 64 wide, an inner x of 20 and width of 24 give 20 on the left and 20 on the right.
// An inner rectangle that reaches outside gives no negative borders.
Insets Insets::around(const Rect& inner, Size picture) {
  const double left = std::clamp(inner.x, 0.0, picture.width), top = std::clamp(inner.y, 0.0, picture.height);
  return {left, std::max(0.0, picture.width - left - std::max(0.0, inner.width)), top,
          std::max(0.0, picture.height - top - std::max(0.0, inner.height))};
}

void Shape::picture(Canvas& canvas, Texture& texture, const Rect& source, const Insets& insets,
                    const Rect& target, const DrawState& state, bool flipX, bool flipY) {
  if (target.empty()) return;
  if (const Region* region = texture.region())
    return picture(canvas, *region, source, insets, target, state, flipX, flipY);
  // A texture with no region that isn't missing either draws nothing this time.
  if (texture.missing()) {
    const Region& panel = *engineState<Panel>().region;
    picture(canvas, panel, {0, 0, 64, 64}, {20, 20, 20, 20}, target, state);
  }
}

void Shape::picture(Canvas& canvas, const Region& region, const Rect& source, const Insets& insets,
                    const Rect& target, const DrawState& state, bool flipX, bool flipY) {
  if (insets.none()) return canvas.picture(region, source, target, state, {}, flipX, flipY);
  // The cuts of one axis. Where there is no room for both borders, they shrink alike.
  struct Cuts {
    double from[4], to[4];
    Cuts(double start, double length, double first, double last, double place, double room) {
      // Borders of 20 and 20 in a room of 30 give 0.75, so each becomes 15 and the middle
      // vanishes. The tiny minimum avoids a division by zero when this axis has no borders.
      const double fit = std::min(1.0, room / std::max(first + last, 1e-9));
      // Borders wider than the source must not overlap: with a length of 30 and borders of 20 and
      // 20, the cuts are 0, 20, 20 and 30.
      const double source[] = {0, std::min(first, length), std::max(length - last, std::min(first, length)),
                               length};
      const double target[] = {0, first * fit, room - last * fit, room};
      for (int i = 0; i < 4; ++i) {
        from[i] = start + source[i];
        to[i] = place + target[i];
      }
    }
  };
  // A mirrored picture has its borders the other way round, too.
  const Cuts x(source.x, source.width, insets.left, insets.right, 0, target.width);
  const Cuts y(source.y, source.height, insets.top, insets.bottom, 0, target.height);
  for (int row = 0; row < 3; ++row) {
    for (int column = 0; column < 3; ++column) {
      const Rect part{x.from[column], y.from[row], x.from[column + 1] - x.from[column],
                      y.from[row + 1] - y.from[row]};
      const double width = x.to[column + 1] - x.to[column], height = y.to[row + 1] - y.to[row];
      if (part.empty() || width <= 0 || height <= 0) continue;
      const double left = flipX ? target.width - x.to[column + 1] : x.to[column];
      // Rows count from the top but the target's y goes up: in a height of 100, a top row 20 high
      // starts at 80, or at 0 when flipped.
      const double below = flipY ? y.to[row] : target.height - y.to[row + 1];
      canvas.picture(region, part, {target.x + left, target.y + below, width, height}, state, {}, flipX,
                     flipY);
    }
  }
}

}  // namespace pv
