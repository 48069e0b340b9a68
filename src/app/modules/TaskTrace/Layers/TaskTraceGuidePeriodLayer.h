#pragma once

#include <vector>

#include "app/gamebase/mvc/Component.h"
#include "app/gamedefine/client/clientDefine.h"
#include "app/modules/Quest/QuestEntry.h"

class TaskTraceItem;

/// The quest tracker's panel at the left edge: two tabs, the list of quests, and a button that slides it
/// away. A tap on the chosen tab opens the quest panel or the heavenly book. An empty list offers the way to
/// the next quest.
class TaskTraceGuidePeriodLayer : public Component {
 public:
  TaskTraceGuidePeriodLayer();

  /// Rebuilds the list.
  void updateTask(const std::vector<QuestEntry>& entries);
  /// Refreshes the progress of one quest, if it is listed.
  void updateTask(const QuestEntry& entry);
  /// Ends the "doing" animations.
  void clearTaskEffect();

 private:
  void setUp() override;
  void pressTab(Define::QuestTag tab);
  Define::QuestTag otherTab() const;
  void showTabs();
  void toggleCollapsed();

  Define::QuestTag tab_ = Define::QUEST_TAG_NORMAL;
  bool collapsed_ = false;
  int nextQuest_ = 0;
  std::vector<std::shared_ptr<TaskTraceItem>> items_;
};
