// What the map asks of quests and NPC dialogs.
#pragma once

#include <cstdint>

#include "app/gamedefine/client/EventType.h"

/// Carries out the next step of a tracked quest.
struct EventType::QuestExecTask {
  int questId = 0;
};
/// Opens the NPC's dialog.
struct EventType::TaskTalkToNpc {
  int npcId = 0;
  std::int64_t handle = 0;
};
