/*
 * Guards the changes of the screen mode, remembers one step back and announces each accepted
 * change.
 */
#include "app/modules/MainUI/MainUICache.h"

#include <utility>

#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/modules/MainUI/MainUIEvents.h"

void MainUICache::setCurMode(MainUIModes value) {
  if (!modeEnabled_ || value == curMode_) return;
  if (curMode_ == MainUIModes::QUESTION && value == MainUIModes::FUNCTION) return;
  // Both fields are set before the event, so a listener can read the ended mode from getPrevMode.
  prevMode_ = std::exchange(curMode_, value);
  EventDispatcher::dispatchEvent(EventType::MAIN_SCREEN_SWITCH_MODE, {value});
}

void MainUICache::exitFuncMode() {
  if (curMode_ == MainUIModes::FUNCTION) gotoPrevMode();
}

std::string MainUICache::getActivityPromptType(const std::string& iconType) {
  return std::string(moduleName(ModuleType::ACTIVITY)) + iconType;
}
