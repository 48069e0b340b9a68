/*
 * Works out what an NPC says and which quests it has, by joining the configured rows with the
 * player and the quest cache. It keeps no state, so each call reflects the moment. Lists of text
 * ids become lines through pageOf, and a missing row leads to an empty result. The quest lists
 * filter the cache by NPC, while getNPCCanExecQuest picks the one target that a talk should serve.
 */
#include "app/modules/TaskDialog/TaskDialogConfig.h"

#include "app/gamebase/map/SceneInfo.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Quest/QuestCache.h"
#include "config/EntryAt.h"
#include "config/Quests.h"
#include "config/Scenes.h"

using Cache::questCache;
using namespace Define;

namespace TaskDialogConfig {
namespace {

// The texts are resolved with the player's name and sex. No ids give an empty page, just as a
// missing row does, so callers cannot tell the two apart.
DialogList pageOf(const std::vector<int>& textIds) {
  const PlayerCache& player = Cache::playerCache();
  DialogList page;
  for (const int id : textIds)
    page.push_back(LanguageReader::getNPCDialogParam(id, player.getRoleName(), player.getSex()));
  return page;
}

// Null if there is no current scene, no such row, or a row of another scene: an NPC of scene 12 is
// not found while the player is in scene 11.
const NpcRow* findInCurrentScene(int npcId) {
  const SceneInfo* scene = Cache::mapCache().getCurSceneInfo();
  const NpcRow* npc = scenesReader::findNpcInfo(npcId);
  return scene && npc && npc->scene == scene->getSceneId() ? npc : nullptr;
}

// The pointer to member selects which list of the row is read, so that the three talks below share
// one check of the scene.
DialogList talkOf(int npcId, std::vector<int> NpcRow::*textIds) {
  const NpcRow* npc = findInCurrentScene(npcId);
  return npc ? pageOf(npc->*textIds) : DialogList{};
}

// Null for an unknown quest and for a number past the last target. The loop in getNPCCanExecQuest
// relies on the latter to end.
const QuestRow::Target* findTarget(int qid, int target) {
  const QuestRow* quest = QuestReader::getQuestInfo(qid);
  return quest ? config::entryAt(quest->targets, target) : nullptr;
}

/// Whether the end of the talk counts for the target, or starts its fight.
bool isAdvancedByTalk(const QuestCache::Accepted& quest, int target) {
  using enum EQuestTargetType;
  // Dereferenced without a check, so the caller must know that the target exists.
  // getNPCCanExecQuest does, having just read its type.
  const QuestRow::Target& row = *findTarget(quest.qid, target);
  const auto index = static_cast<std::size_t>(target - 1);
  // Target 1 has its counter at index 0. The list may be shorter than the targets, and a missing
  // counter is taken as 0: with the values {3}, target 2 reads 0 and is still open if its count is
  // 1.
  const int counter = index < quest.value.size() ? quest.value[index] : 0;
  return counter < row.count && (row.type == qtTalk || row.type == qtMasterShip || row.type == qtFight);
}

}  // namespace

Speaker getNpcNameAndModelID(int npcId) {
  const NpcRow* npc = findInCurrentScene(npcId);
  return npc ? Speaker{npc->name, npc->modelId} : Speaker{};
}

DialogList getDefaultTalk(int npcId) { return talkOf(npcId, &NpcRow::defalutDialog); }
DialogList getAssessTalk(int npcId) { return talkOf(npcId, &NpcRow::assessDialog); }
DialogList getBaishiTalk(int npcId) { return talkOf(npcId, &NpcRow::tutorDialog); }

DialogList getQuestTalk(int qid, QuestState state) {
  const QuestRow* quest = QuestReader::getQuestInfo(qid);
  if (quest && state == QUEST_STATE_CANACCEPT) return pageOf(quest->acceptDialog);
  if (quest && state == QUEST_STATE_FINISHING) return pageOf(quest->finishDialog);
  return {};
}

DialogList getQuestTargetTalk(int qid, int npcId, int target) {
  const QuestRow::Target* found = findTarget(qid, target);
  return found && found->findnpc == npcId ? pageOf(found->dialog) : DialogList{};
}

std::optional<EQuestTargetType> getTaskTargetType(int qid, int target) {
  const QuestRow::Target* found = findTarget(qid, target);
  return found ? std::optional(static_cast<EQuestTargetType>(found->type)) : std::nullopt;
}

// Compares the NPC with comp, while getNPCCanAcceptQuest compares it with prom, so a quest can be
// offered by one NPC and handed in at another.
std::vector<NpcQuest> getNPCCanSubmitQuest(int npcId) {
  std::vector<NpcQuest> quests;
  for (const QuestCache::Accepted& finished : questCache().getCanSubmitQuestList()) {
    const QuestRow* quest = QuestReader::getQuestInfo(finished.qid);
    if (quest && quest->comp.npc == npcId) quests.push_back({quest->id, QUEST_STATE_FINISHING});
  }
  return quests;
}

std::vector<NpcQuest> getNPCCanAcceptQuest(int npcId) {
  std::vector<NpcQuest> quests;
  for (const int qid : questCache().getCanAcceptQuestList()) {
    const QuestRow* quest = QuestReader::getQuestInfo(qid);
    if (quest && quest->prom.npc == npcId) quests.push_back({qid, QUEST_STATE_CANACCEPT});
  }
  return quests;
}

std::vector<NpcQuest> getNPCAllQuest(int npcId) {
  std::vector<NpcQuest> quests = getNPCCanSubmitQuest(npcId);
  std::ranges::copy(getNPCCanAcceptQuest(npcId), std::back_inserter(quests));
  return quests;
}

// One pass serves two searches: a target that the talk advances is returned at once, and the first
// other one with lines here is kept in case none turns up. If quest 10 has lines here for target
// 1, already met, and for target 2, an open talk, the hint becomes {10, 1} but the result is {10,
// 2}.
QuestTarget getNPCCanExecQuest(int npcId) {
  QuestTarget hint;  // its lines have been heard, or only say what to do
  for (const QuestCache::Accepted& accepted : questCache().getQueryQuest()) {
    const int qid = accepted.qid;
    // Passes over quests in other states, such as those ready to be handed in, which
    // getNPCAllQuest lists.
    if (questCache().getQuestState(qid) != QUEST_STATE_ACCEPTING) continue;
    for (int target = 1; const auto type = getTaskTargetType(qid, target); ++target) {
      // A collect target is passed over even if it has lines at this NPC.
      if (*type == EQuestTargetType::qtCollect || getQuestTargetTalk(qid, npcId, target).empty()) continue;
      if (isAdvancedByTalk(accepted, target)) return {qid, target};
      // A qid of 0 means that no hint has been found yet, so later ones do not replace the first.
      if (hint.qid == 0) hint = {qid, target};
    }
  }
  return hint;
}

}  // namespace TaskDialogConfig
