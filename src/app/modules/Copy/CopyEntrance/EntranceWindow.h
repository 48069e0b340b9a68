#pragma once

#include "app/common/langReader.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/pvui/basic/Window.h"
#include "app/modules/Copy/CopyEvents.h"

/// The empty window of an entrance. Its close button asks the entrance manager to close it.
inline std::shared_ptr<PVUI::Window> newEntranceWindow(int titleId) {
  return PVUI::newWindow(
      {.title = langReader::getString(titleId),
       .titleLayout = PVUI::WinTitleLayout::CENTER,
       .blackScreen = true,
       .isBigInnerBorderFrame = true,
       .onClose = [] { EventDispatcher::dispatchEvent(EventType::SHOW_COPY_ENTRANCE, {.isShow = false}); }});
}
