// What an NPC says and offers: the lines of each page of its dialog, and its quests.
#pragma once

#include "app/common/LanguageReader.h"
#include "app/gamedefine/client/clientDefine.h"
#include "app/gamedefine/server/SystemParamDef.h"

namespace TaskDialogConfig {

/// The lines of one page, in the order in which they are spoken.
using DialogList = std::vector<LanguageReader::DialogLine>;

// Only the current scene's rows count for these four. Any other NPC has no name, no model and no lines.

struct Speaker {
  std::string name = {};
  int modelId = 0;
};
Speaker getNpcNameAndModelID(int npcId);
DialogList getDefaultTalk(int npcId);
DialogList getAssessTalk(int npcId);
/// The master's talk, which is also that of a hostage.
DialogList getBaishiTalk(int npcId);

/// The talk that offers the quest or takes it back; empty in its other states.
DialogList getQuestTalk(int qid, Define::QuestState state);
/// Targets count from 1. Empty unless the target is done at that NPC.
DialogList getQuestTargetTalk(int qid, int npcId, int target = 1);
std::optional<Define::EQuestTargetType> getTaskTargetType(int qid, int target);

struct NpcQuest {
  int qid = 0;
  Define::QuestState state = Define::QUEST_STATE_NULL;

  bool operator==(const NpcQuest&) const = default;
};
std::vector<NpcQuest> getNPCCanSubmitQuest(int npcId);
std::vector<NpcQuest> getNPCCanAcceptQuest(int npcId);
/// The quests of an NPC: those to hand in, then those to accept.
std::vector<NpcQuest> getNPCAllQuest(int npcId);

struct QuestTarget {
  int qid = 0, target = 0;

  bool operator==(const QuestTarget&) const = default;
};
/// The first target of a quest under way that a talk with this NPC advances. Without one, the first that has
/// lines at him, met or not; zeros for none.
QuestTarget getNPCCanExecQuest(int npcId);

}  // namespace TaskDialogConfig
