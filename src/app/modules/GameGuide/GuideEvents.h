// Tells the tutorial guide what has just happened, so that it may start.
#pragma once

#include <cstdint>

#include "app/gamedefine/client/EventType.h"
#include "app/gamedefine/client/clientDefine.h"

struct EventType::GameGuideCheck {
  Define::GAME_GUIDE_TRIGGER_TYPE type;
  std::int64_t id = 0;  // the level, item, quest, skill, companion or NPC; of a view its `UIMap` value
};
/// The window with the offline reward, behind which the guides wait, has closed.
FEATURE_EVENT(GAME_GUIDE_RESUME, GameGuideResume);
struct EventType::GameGuideResume {};
/// The player has walked up to a boss that was searched for.
struct EventType::GuideReachBoss {
  int bossCode = 0;
};
