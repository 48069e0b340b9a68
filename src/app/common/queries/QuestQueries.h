#pragma once

#include "app/common/FeatureQueries.h"
#include "app/gamedefine/client/clientDefine.h"

/// What the map asks of the quests.
// TODO(quests): ask the quest cache instead.
struct QuestQueries {
  struct CollectTarget {
    int questId = 0, targetId = 0;
  };

  /// The quest that a tap on the NPC carries out; 0 for none.
  Query<int(int npcId)> getNPCCanExecQuest;
  Query<Define::QuestState(int npcId)> getNPCQuestState;
  /// The first tracked quest that still needs this gatherable.
  Query<CollectTarget(int entityId)> getCollectQuestID;
};
