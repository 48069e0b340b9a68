/*
 * Turns each line, frame, circle or dot into filled polygons when it is added, and hands the
 * stored list to the canvas at each draw. Later shapes therefore lie over earlier ones.
 */
#include "engine/nodes/DrawNode.h"

#include "engine/draw/Canvas.h"

namespace pv {
namespace {

/// Fine enough that no corner shows.
int cornersOf(double radius) { return std::clamp(static_cast<int>(radius), 16, 180); }

// Starts at the right and doesn't repeat the first point at the end.
std::vector<Point> round(Point centre, double radius, int corners) {
  std::vector<Point> points;
  for (int i = 0; i < corners; ++i) {
    const double angle = 2 * std::numbers::pi * i / corners;
    points.push_back(centre + Point{std::cos(angle), std::sin(angle)} * radius);
  }
  return points;
}

}  // namespace

void DrawNode::drawLine(Point from, Point to, Color color, double width) {
  const double length = Point::distance(from, to);
  // Without a length there is no direction, and the division below would be by zero.
  if (length == 0) return drawDot(from, width / 2, color);
  // At right angles to the line, half the width long: from (0, 0) to (10, 0) with width 2 it is
  // (0, 1).
  const Point side = Point{from.y - to.y, to.x - from.x} * (width / 2 / length);
  shapes_.push_back({{from + side, to + side, to - side, from - side}, color});
}

void DrawNode::drawRect(const Rect& rect, Color color, double width) {
  // The line lies inside, and its sides share no corner, which would show through twice.
  const double w = std::min({width, rect.width / 2, rect.height / 2});
  drawSolidRect({rect.x, rect.y, rect.width, w}, color);
  drawSolidRect({rect.x, rect.top() - w, rect.width, w}, color);
  drawSolidRect({rect.x, rect.y + w, w, rect.height - 2 * w}, color);
  drawSolidRect({rect.right() - w, rect.y + w, w, rect.height - 2 * w}, color);
}

void DrawNode::drawSolidRect(const Rect& rect, Color color) {
  const auto corners = rect.corners();
  shapes_.push_back({{corners.begin(), corners.end()}, color});
}

void DrawNode::drawCircle(Point centre, double radius, Color color, double width) {
  const int corners = cornersOf(radius);
  auto ring = round(centre, radius, corners);
  // If the width reaches the radius, the inner circle shrinks to the centre and the ring is a full
  // disc.
  const auto inner = round(centre, std::max(0.0, radius - width), corners);
  // One outline: once around outside, then back inside.
  ring.push_back(ring.front());
  ring.push_back(inner.front());
  // Backwards, so that the hole runs against the outside; 16 corners make 34 points.
  ring.insert(ring.end(), inner.rbegin(), inner.rend());
  shapes_.push_back({std::move(ring), color});
}

void DrawNode::drawDot(Point centre, double radius, Color color) {
  shapes_.push_back({round(centre, radius, cornersOf(radius)), color});
}

void DrawNode::drawPolygon(std::vector<Point> points, Color color) {
  shapes_.push_back({std::move(points), color});
}

void DrawNode::draw(Canvas& canvas, const DrawState& state) {
  for (const auto& [points, color] : shapes_) canvas.polygon(points, color, state);
}

}  // namespace pv
