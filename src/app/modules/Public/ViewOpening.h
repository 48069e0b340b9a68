#pragma once

#include "app/modules/Public/ViewEvents.h"

/// Opens a view that grows from the middle of a darkened screen.
inline void openDimmedView(UIMap viewPath, const std::any& values = {}) {
  EventDispatcher::dispatchEvent(
      EventType::PUBLIC_OPEN_VIEW,
      {viewPath, {.openType = Define::OPEN_WINDOWS_SCALE, .isAddAlertBg = true}, values});
}
