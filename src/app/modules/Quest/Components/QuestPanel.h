#pragma once

#include "app/gamebase/mvc/Component.h"
#include "app/gamedefine/client/clientDefine.h"
#include "app/modules/Quest/QuestEntry.h"

/// Lists the accepted and the acceptable quests on two tabs, each with its rewards and a button that executes
/// it.
class QuestPanel : public Component {
 public:
  QuestPanel();

  /// The quest controller answers with `updateTask`.
  void askForList() const;
  /// The class of the other tab changes only what an empty list says.
  void updateTask(Define::QuestClass classType, const std::vector<QuestEntry>& entries);

 private:
  void setUp() override;
  void changeTab(Define::QuestClass tab);
  void showTabs();
  void showRows(const std::vector<QuestEntry>& entries);

  Define::QuestClass curTag_ = Define::QUEST_CLASS_QUERY;
};

/// What a quest's button does in the panel and in the book.
void executeQuestAndClose(int qid);
void closeQuestModule();
