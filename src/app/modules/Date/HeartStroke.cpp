/*
 * Reduces a drawn stroke to one dot for each point of the configured half heart. filterDots()
 * checks the length first, since closestTo() reads two points unasked.
 */
#include "app/modules/Date/HeartStroke.h"

#include <span>

#include "config/Carriages.h"

using pv::Point;

namespace {

constexpr std::size_t EXTRA_POINTS = 5, MAX_POINTS = 260;

double squaredDistance(Point a, Point b) { return (a.x - b.x) * (a.x - b.x) + (a.y - b.y) * (a.y - b.y); }

// Mirroring twice gives the point back: x = 75 becomes 200 and then 75 again.
Point mirrored(Point point) { return {HeartStroke::CANVAS.width - point.x, point.y}; }

/// The nearest point of the stroke, or the middle between the two nearest if that is nearer still.
Point closestTo(Point target, const std::vector<Point>& stroke) {
  struct Slot {
    Point point;
    double distance;
  };
  const auto slotOf = [target](Point point) { return Slot{point, squaredDistance(point, target)}; };
  Slot first = slotOf(stroke[0]), second = slotOf(stroke[1]);
  for (const Point point : std::span(stroke).subspan(2)) {
    // The farther of the two slots makes room, so the two nearest points remain: with distances 9
    // and 4, a candidate at 5 replaces the 9.
    Slot& farther = first.distance > second.distance ? first : second;
    if (const Slot candidate = slotOf(point); candidate.distance < farther.distance) farther = candidate;
  }
  const Slot nearer = first.distance < second.distance ? first : second;
  // For a target at (0, 0) and points at (-3, 1) and (3, 1), the middle has squared distance 1
  // instead of 10.
  const Slot middle = slotOf((first.point + second.point) * 0.5);
  return middle.distance < nearer.distance ? middle.point : nearer.point;
}

}  // namespace

std::optional<std::vector<Point>> HeartStroke::filterDots(const std::vector<Point>& stroke, bool isLeft) {
  const auto& heart = DateConfig::getConfigDots();
  if (stroke.size() < heart.size() + EXTRA_POINTS || stroke.size() > MAX_POINTS) return std::nullopt;
  std::vector<Point> dots;
  for (const Point point : heart)
    dots.push_back(isLeft ? mirrored(closestTo(mirrored(point), stroke)) : closestTo(point, stroke));
  return dots;
}
