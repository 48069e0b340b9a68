/*
 * Registers the NPC dialog's controller under TASK_DIALOG and resets it on entry and return to
 * login.
 */
#include "app/gamebase/mvc/Feature.h"
#include "app/modules/TaskDialog/TaskDialogController.h"

FEATURE(TaskDialog) {
  feature.controller<TaskDialogController>(ModuleType::TASK_DIALOG);
  feature.onEntry([] { TaskDialogController::get().reset(); });
  feature.onReturnToLogin([] { TaskDialogController::get().reset(); });
}
