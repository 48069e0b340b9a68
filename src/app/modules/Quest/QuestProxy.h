#pragma once

#include <cstdint>

#include "app/gamebase/mvc/Proxy.h"

/// Sends the requests of the quest system. None of them waits for an answer.
class QuestProxy : public Proxy {
 public:
  void reqQuestList();
  void reqGiveUpOneQuest(int qid);
  void reqQuickFinish(int qid);
  void reqNpcAcceptQuest(std::int64_t handle, int qid);
  void reqNpcFinishQuest(std::int64_t handle, int qid);
  void reqQuestFlashMove(int sceneId, int x, int y);
  /// Asks for the school's next ring quest.
  void reqGetHuanQuest();
  /// Reports that the quest's talk with that NPC is done.
  void ropNPCTalkFinish(int qid, int npcId);
  void reqTurnInQuestItem(std::int64_t guid, int needCount);
};
