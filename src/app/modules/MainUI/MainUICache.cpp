#include "app/modules/MainUI/MainUICache.h"

#include <utility>

#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/mvc/GameController.h"
#include "app/modules/Combat/CombatController.h"
#include "app/modules/Copy/CopyCache.h"
#include "app/modules/MainUI/MainUIEvents.h"
#include "app/modules/TaskDialog/TaskDialogController.h"

namespace {

/// What covers the others comes first.
MainUIModes modeOfGame() {
  if (GameController::getCtrl<CombatController>(ModuleType::COMBAT_FIGHT)->IsFighting())
    return MainUIModes::TRUN_COMBAT;
  if (TaskDialogController::get().isShow()) return MainUIModes::TASK_DIALOG;
  if (Cache::copyCache().getIsInQiYuFuBen()) return MainUIModes::QIYU_FUBEN;
  return Cache::copyCache().isInCopy() ? MainUIModes::FIGHT_COPY : MainUIModes::NORMAL;
}

}  // namespace

void MainUICache::setCurMode(MainUIModes value) {
  if (!modeEnabled_ || value == curMode_) return;
  if (curMode_ == MainUIModes::QUESTION && value == MainUIModes::FUNCTION) return;
  prevMode_ = std::exchange(curMode_, value);
  EventDispatcher::dispatchEvent(EventType::MAIN_SCREEN_SWITCH_MODE, {value});
}

void MainUICache::updateMode() { setCurMode(modeOfGame()); }

void MainUICache::exitFuncMode() {
  if (curMode_ == MainUIModes::FUNCTION) gotoPrevMode();
}

std::string MainUICache::getActivityPromptType(const std::string& iconType) {
  return std::string(moduleName(ModuleType::ACTIVITY)) + iconType;
}
