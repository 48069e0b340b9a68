#include "app/modules/Quest/QuestEntry.h"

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

std::string getEmptyTabText(Define::QuestTag tab) {
  using namespace Define;
  const bool isBook = tab == QUEST_TAG_GODBOOK;
  if (!Cache::questCache().hasTasks(isBook ? QUEST_TAG_NORMAL : QUEST_TAG_GODBOOK))
    return Lang::ClientTexts("task_none");
  return Lang::ClientTexts(isBook ? "task_in_list" : "task_in_book");
}
