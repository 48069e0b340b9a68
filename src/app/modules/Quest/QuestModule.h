#pragma once

#include "app/gamebase/mvc/View.h"
#include "app/gamedefine/client/clientDefine.h"
#include "app/modules/Quest/QuestEntry.h"

class QuestPanel;

/// The window of the quest module. Its opening value is a `QuestTag`: the quest panel for
/// `QUEST_TAG_NORMAL`, else the heavenly book.
class QuestModule : public View {
 public:
  QuestModule();

  /// Ignored unless the quest panel is shown, on the tab of that class.
  void updateTask(Define::QuestClass classType, const std::vector<QuestEntry>& entries);

 private:
  pv::Node::Ptr _initRealView(const std::any& values) override;
  void _onRealViewDestroy() override { panel_ = nullptr; }

  std::shared_ptr<QuestPanel> panel_;
};
