// The events of the hang-up. AUTO_FIGHT_START, AUTO_FIGHT_STOP and AUTO_AWARD_GET have no payload.
#pragma once

#include <optional>

#include "app/gamebase/map/MapPoint.h"
#include "app/gamedefine/client/EventType.h"
#include "app/gamedefine/client/HangupType.h"
#include "app/gamedefine/server/SystemParamDef.h"

/// Moves the centre of the area in which the player fights.
struct EventType::AutoFightUpdateRangeCenter {
  std::optional<MapPoint> pixelPos = {};  // default: where the player stands
};
/// The meditation panel or the gains of a hang-up have been shown or hidden.
struct EventType::AutoHuangupForceVisibleEvent {
  bool visible = false;
};
struct EventType::AutoFightHangupTypeChanged {
  HangupType type = HangupType::NO_HANGUP;
};
/// Sets the place in which the role idles.
struct EventType::AutoUploaddata {
  int fubenId = 0;
  int floorIdx = 0;  // the tier of floors, from 1
};
/// Buys a speed-up.
struct EventType::AutoSpeedup {
  int id = 0;  // the option, from 1
  Define::EAwardType costType = Define::EAwardType::qatYuanbao;
};
/// The opening values of `ModuleType::AUTO_FIGHT`.
struct AutoFightOpening {
  static constexpr int PLACE_CHOOSER = 1;
  int index = PLACE_CHOOSER;  // any other opens nothing
};
