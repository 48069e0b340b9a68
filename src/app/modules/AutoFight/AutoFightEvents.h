// The events of the automatic fight. AUTO_FIGHT_START and AUTO_FIGHT_STOP have no payload.
#pragma once

#include <optional>

#include "app/gamebase/map/MapPoint.h"
#include "app/gamedefine/client/EventType.h"

/// Moves the centre of the area in which the player fights.
struct EventType::AutoFightUpdateRangeCenter {
  std::optional<MapPoint> pixelPos = {};  // default: where the player stands
};
/// The meditation panel or the gains of a hang-up have been shown or hidden.
struct EventType::AutoHuangupForceVisibleEvent {
  bool visible = false;
};
/// The opening values of `ModuleType::AUTO_FIGHT`.
struct AutoFightOpening {
  int index = 1;  // 1: the speed-up page
};
