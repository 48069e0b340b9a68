// What others ask of quests and NPC dialogs, and what the quest cache announces.
#pragma once

#include <cstdint>
#include <variant>

#include "app/gamedefine/client/EventType.h"
#include "app/gamedefine/client/clientDefine.h"
#include "app/modules/Quest/QuestEntry.h"

/// Carries out the next step of a quest that is accepted or can be accepted.
struct EventType::QuestExecTask {
  int questId = 0;
};
/// Opens the NPC's dialog.
struct EventType::TaskTalkToNpc {
  int npcId = 0;
  std::int64_t handle = 0;
};
/// Opens the chooser of the items to turn in.
struct EventType::QuestOpenMaterial {
  int questId = 0;
};

// Requests to the server. The quest cache changes when the answer arrives.

struct EventType::QuestReqQuestList {};
struct EventType::QuestGiveupOnceQuest {
  int questId = 0;
};
struct EventType::QuestQuickFinish {
  int questId = 0;
};
struct EventType::QuestNpcAcceptQuest {
  std::int64_t handle = 0;  // the NPC's
  int questId = 0;
};
struct EventType::QuestNpcFinishQuest {
  std::int64_t handle = 0;  // the NPC's
  int questId = 0;
};
struct EventType::QuestFlashMove {
  int sceneId = 0, x = 0, y = 0;
};
/// Asks for the school's next ring quest.
struct EventType::QuestGetHuanQuest {};
/// The quest's talk with that NPC is done.
struct EventType::QuestTalkNpc {
  int questId = 0, npcId = 0;
};
struct EventType::QuestTurninItem {
  std::int64_t guid = 0;  // a stack of the bag
  int needCount = 0;
};

/// Asks the tracker to act as if that task was tapped. Nothing listens.
struct EventType::TaskTraceClick {
  int taskId = 0;
};

// Raised by the quest cache.

/// The whole trace list, or one quest whose progress has changed.
struct EventType::TaskTraceUpdate {
  std::variant<std::vector<QuestEntry>, QuestEntry> entries;
};
/// The quests of that class have changed, or the panel asks for them.
struct EventType::QuestPanelUpdate {
  Define::QuestClass classType = Define::QUEST_CLASS_QUERY;
};
