/*
 * Builds display texts for quests: a title from the type and the name, and the hint for an empty
 * tab from the quest cache and the quest tables.
 */
#include "app/modules/Quest/QuestEntry.h"

#include <algorithm>

#include "app/common/Lang.h"
#include "app/common/LanguageReader.h"
#include "app/gamedefine/client/NameList.h"
#include "app/gamedefine/server/SystemParamDef.h"
#include "app/modules/Quest/QuestCache.h"

std::string getQuestTitle(const QuestRow& quest) {
  const std::string type = quest.type == Define::EQuestType::qtGodBook
                               ? Define::TIANSHU_TYPE_NAME[quest.tianshuType]
                               : Define::QUEST_TYPE_NAME[quest.type];
  return Lang::ClientTexts("common_sym_left") + type + Lang::ClientTexts("common_sym_right") +
         LanguageReader::getTaskNameLanguage(quest.name).name;
}

/// Whether the last main quest has been handed in.
static bool isStoryTold() {
  // Unknown counts as 0, so any main quest with a positive id then keeps the story open. With main
  // quests 1 and 40, the last id must be at least 40.
  const int last = Cache::questCache().getLastMainTask().value_or(0);
  return std::ranges::none_of(QuestReader::getQuests(), [last](const QuestRow* quest) {
    return quest->type == Define::EQuestType::qtMain && quest->id > last;
  });
}

std::string getEmptyTabText(Define::QuestTag tab) {
  using namespace Define;
  const bool isBook = tab == QUEST_TAG_GODBOOK;
  // The story matters only when the other tab is empty too.
  if (!Cache::questCache().hasTasks(isBook ? QUEST_TAG_NORMAL : QUEST_TAG_GODBOOK))
    return Lang::ClientTexts(isStoryTold() ? "task_none_after_story" : "task_none");
  return Lang::ClientTexts(isBook ? "task_in_list" : "task_in_book");
}
