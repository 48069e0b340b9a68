// What lights the buttons beside the small map. DAILY_TARGET_UPDATE, DAILY_TARGET_RED_DOT,
// WELFARE_IS_REWARD_CAN_GET_EX and MULTI_PLAY_IS_REWARD_CAN_GET_EX have no payload.
#pragma once

#include "app/gamedefine/client/EventType.h"

/// Shows the circle on the button of the daily targets, or removes its prompt.
struct EventType::DailyTargetMainUiEffect {
  bool shown = false;
};
