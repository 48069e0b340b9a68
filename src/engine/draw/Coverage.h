// Pixel coverage of polygons, for anti-aliased edges on every renderer.
#pragma once

#include <span>
#include <vector>

#include "engine/draw/Pixels.h"

namespace pv {

class Canvas;
using Polygon = std::vector<Point>;

/// The screen-space outlines of what `draw` draws. A picture counts as its rectangle.
std::vector<Polygon> outlines(const std::function<void(Canvas&)>& draw);
bool covers(std::span<const Polygon> polygons, Point point);

/// An area of the target with uniform coverage.
struct Covered {
  Area area;
  std::uint8_t alpha;
};

/// The coverage of the polygons' union within `bounds`. Both have y pointing down.
std::vector<Covered> coverage(std::span<const Polygon> polygons, const Area& bounds);

}  // namespace pv
