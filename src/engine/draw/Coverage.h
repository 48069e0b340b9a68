// Which pixels shapes cover, so that their rims are smooth on every renderer.
#pragma once

#include <span>
#include <vector>

#include "engine/draw/Pixels.h"

namespace pv {

class Canvas;
using Polygon = std::vector<Point>;

/// On the screen, what `draw` draws; a picture counts as its rectangle.
std::vector<Polygon> outlines(const std::function<void(Canvas&)>& draw);
bool covers(std::span<const Polygon> polygons, Point point);

/// Pixels of the target that are covered alike.
struct Covered {
  Area area;
  std::uint8_t alpha;
};

/// All that lies in at least one of the polygons and within `bounds`, whose places count down too.
std::vector<Covered> coverage(std::span<const Polygon> polygons, const Area& bounds);

}  // namespace pv
