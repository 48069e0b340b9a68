#pragma once

#include "app/modules/Public/ViewEvents.h"

/// Opens a view as the buttons of the main interface do: it grows from the middle of a darkened screen.
inline void openDimmedView(UIMap viewPath) {
  EventDispatcher::dispatchEvent(EventType::PUBLIC_OPEN_VIEW,
                                 {viewPath, {.openType = Define::OPEN_WINDOWS_SCALE, .isAddAlertBg = true}});
}
