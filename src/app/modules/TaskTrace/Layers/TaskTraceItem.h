#pragma once

#include "app/gamebase/mvc/Component.h"
#include "app/modules/Quest/QuestEntry.h"

/// One quest in the tracker, named "quest_<id>": its title, description and a row for each target. A tap
/// executes it.
class TaskTraceItem : public Component {
 public:
  static constexpr double WIDTH = 200;

  /// The entry must have a `config`.
  explicit TaskTraceItem(QuestEntry entry);

  int getQuestId() const { return entry_.qid; }
  void showProgress(const QuestEntry& entry);
  void clearTaskEffect();

 private:
  void setUp() override;
  void execute();

  QuestEntry entry_;
};
