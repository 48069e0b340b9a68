#pragma once

#include "app/gamebase/mvc/Controller.h"
#include "app/modules/MainUI/MainUIEvents.h"
#include "app/modules/Quest/QuestEvents.h"

class TaskTraceModule;

/// Keeps the quest tracker in step with the quest cache while it is shown.
class TaskTraceController : public Controller {
 public:
  /// The player has reached the target of a job of the map.
  void removeTaskDoingEffect();

 private:
  std::shared_ptr<View> _initViewClass() override;
  void _onShow(const std::any& values) override;
  TaskTraceModule& view() const;

  void onTraceUpdate(const EventType::TaskTraceUpdate& update);
  void onUpdateVisible(const EventType::MainUiUpdateVisible& update);
};
