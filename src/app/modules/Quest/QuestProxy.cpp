/*
 * Turns each call into one protocol message and sends it at once, keeping no state. Ids pass
 * through one cast to the unsigned type of the messages, while handles, guids and coordinates go
 * out as they are.
 */
#include "app/modules/Quest/QuestProxy.h"

#include "app/export/PimNetEngine.h"
#include "schema/binary/quest.h"

using PimNetEngine::sendProto;
using namespace Protos;

// Ids are expected to be zero or more; -1 would wrap to 4294967295.
static std::uint32_t wireId(int id) { return static_cast<std::uint32_t>(id); }

void QuestProxy::reqQuestList() { sendProto(ClientQueryQuest{}); }

void QuestProxy::reqGiveUpOneQuest(int qid) { sendProto(ClientGiveUpQuest{.qid = wireId(qid)}); }

void QuestProxy::reqQuickFinish(int qid) { sendProto(ClientQuickFinish{.qid = wireId(qid)}); }

void QuestProxy::reqNpcAcceptQuest(std::int64_t handle, int qid) {
  sendProto(ClientNpcAcceptQuest{.id = wireId(qid), .npcHandle = handle});
}

void QuestProxy::reqNpcFinishQuest(std::int64_t handle, int qid) {
  sendProto(ClientNpcFinishQuest{.id = wireId(qid), .npcHandle = handle});
}

void QuestProxy::reqQuestFlashMove(int sceneId, int x, int y) {
  sendProto(ClientQuestFlashMove{.sceneId = wireId(sceneId), .x = x, .y = y});
}

void QuestProxy::reqGetHuanQuest() { sendProto(ClientGet{}); }

void QuestProxy::ropNPCTalkFinish(int qid, int npcId) {
  sendProto(ClientNpcTalkFinish{.qid = wireId(qid), .npcId = wireId(npcId)});
}

void QuestProxy::reqTurnInQuestItem(std::int64_t guid, int needCount) {
  // The message holds the count in 16 bits, so `needCount` has to lie between 0 and 65535.
  const CommConsumeData items{.count = static_cast<std::uint16_t>(needCount), .guid = guid};
  sendProto(ClientTurnInQuestItem{.guidDatalist = {items}});
}
