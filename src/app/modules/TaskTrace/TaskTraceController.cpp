#include "app/modules/TaskTrace/TaskTraceController.h"

#include "app/modules/Quest/QuestCache.h"
#include "app/modules/TaskTrace/TaskTraceModule.h"

std::shared_ptr<View> TaskTraceController::_initViewClass() { return pv::make<TaskTraceModule>(); }

TaskTraceModule& TaskTraceController::view() const { return static_cast<TaskTraceModule&>(*getView()); }

void TaskTraceController::_onShow(const std::any&) {
  // A new panel is on its first tab, and the cache of a role that enters again may still be on the second.
  Cache::questCache().changeTarceTaskIndex(Define::QUEST_TAG_NORMAL);
  listen(EventType::TASK_TRACE_UPDATE, &TaskTraceController::onTraceUpdate);
  listen(EventType::MAIN_UI_UPDATE_VISIBLE, &TaskTraceController::onUpdateVisible);
  view().panel().updateTask(Cache::questCache().getTarceTaskList());
}

void TaskTraceController::onTraceUpdate(const EventType::TaskTraceUpdate& update) {
  std::visit([this](const auto& entries) { view().panel().updateTask(entries); }, update.entries);
}

void TaskTraceController::onUpdateVisible(const EventType::MainUiUpdateVisible& update) {
  view().panel().setVisible(update.visible);
}

void TaskTraceController::removeTaskDoingEffect() {
  if (isShow()) view().panel().clearTaskEffect();
}
