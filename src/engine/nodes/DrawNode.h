// Lines and filled shapes.
#pragma once

#include <span>
#include <vector>

#include "engine/scene/Node.h"

namespace pv {

/// Shapes stay until `clear`. Coordinates are relative to the node's lower-left corner.
class DrawNode : public Node {
 public:
  void drawLine(Point from, Point to, Color color, double width = 1);
  void drawRect(const Rect& rect, Color color, double width = 1);
  void drawSolidRect(const Rect& rect, Color color);
  void drawCircle(Point centre, double radius, Color color, double width = 1);
  void drawDot(Point centre, double radius, Color color);
  /// Filled as a triangle fan around the first point.
  void drawPolygon(std::vector<Point> points, Color color);
  void clear() { shapes_.clear(); }

  void draw(Canvas& canvas, const DrawState& state) override;

 private:
  struct Shape {
    std::vector<Point> points;
    Color color;
  };
  std::vector<Shape> shapes_;
};

}  // namespace pv
