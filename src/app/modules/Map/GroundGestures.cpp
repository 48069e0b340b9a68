/*
 * Records each touch as a start point and the box it swept, and decides what it was when the
 * finger lifts. The points are collected on the screen and converted to the map's space together
 * at the end, so that a scrolling map does not stretch the stroke.
 */
#include "app/modules/Map/GroundGestures.h"

#include "engine/core/Clock.h"
#include "engine/scene/Touch.h"

using namespace pv;
using MapDefines::GestureTypes;

namespace {

constexpr double MAX_TAP_TIME = 200;     // milliseconds
constexpr double MAX_TAP_SPAN = 80;      // the diagonal of the box that the touch swept
constexpr double MAX_SWIPE_DRIFT = 100;  // to either side
constexpr double MIN_SWIPE_LENGTH = 150;

/// What a touch has done so far, on the screen: while the player walks, the map moves under a finger that
/// rests.
struct Stroke {
  double startTime = 0;
  Point start, min, max;

  void extend(Point point) {
    min = {std::min(min.x, point.x), std::min(min.y, point.y)};
    max = {std::max(max.x, point.x), std::max(max.y, point.y)};
  }

  std::optional<EventType::MapGroundGesture> gestureEndingAt(Point end) const {
    // A box of 30 by 40 has a diagonal of 50 and passes. A finger that wandered far and came back
    // fails, although it ends where it began.
    if (steadyMilliseconds() - startTime < MAX_TAP_TIME && Point::distance(min, max) < MAX_TAP_SPAN)
      return {{GestureTypes::TAP, end}};
    // A swipe has no time limit, and the box also catches drift in the middle of the stroke.
    const bool isVertical = start.x - min.x <= MAX_SWIPE_DRIFT && max.x - start.x <= MAX_SWIPE_DRIFT;
    if (!isVertical || Point::distance(start, end) < MIN_SWIPE_LENGTH) return std::nullopt;
    // Here y grows upwards. A swipe carries no point.
    return {{end.y < start.y ? GestureTypes::MOVE_DOWN : GestureTypes::MOVE_UP}};
  }
};

}  // namespace

void listenForGroundGestures(Node& map, std::function<void(const EventType::MapGroundGesture&)> onGesture) {
  // The three callbacks share this one stroke, and each new touch overwrites it.
  const auto stroke = std::make_shared<Stroke>();
  const auto listener = std::make_shared<TouchListener>();
  listener->began = [stroke](Touch& touch) {
    *stroke = {steadyMilliseconds(), touch.point, touch.point, touch.point};
    return true;
  };
  listener->moved = [stroke](Touch& touch) { stroke->extend(touch.point); };
  listener->ended = [&map, stroke, onGesture = std::move(onGesture)](Touch& touch) {
    const auto onMap = [&map](Point onScreen) { return map.convertToNodeSpace(onScreen); };
    // Moving and zooming keep the order of the corners, so min and max still hold after the
    // conversion.
    const Stroke whole{stroke->startTime, onMap(stroke->start), onMap(stroke->min), onMap(stroke->max)};
    if (const auto gesture = whole.gestureEndingAt(onMap(touch.point))) onGesture(*gesture);
  };
  map.setTouchListener(listener);
}
