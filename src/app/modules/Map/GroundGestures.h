#pragma once

#include "app/modules/Map/MapEvents.h"

/// Makes `map` take every touch that reaches it, and reports those that are a tap or a vertical swipe. Points
/// and distances are in the node's own coordinates, so they shrink with the zoom.
void listenForGroundGestures(pv::Node& map,
                             std::function<void(const EventType::MapGroundGesture&)> onGesture);
