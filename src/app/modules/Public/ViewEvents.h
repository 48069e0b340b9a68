// How a feature opens, refreshes and closes windows, its own and those of others, without including their
// headers. The events below carry the wishes to the module manager; other features may hear them.
#pragma once

#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/managers/ModuleManager.h"

struct EventType::PublicOpenModule {
  ModuleType moduleType = {};
  ModuleManager::Opening opening = {};
};
struct EventType::PublicCloseModule {
  ModuleType moduleType = {};
};
struct EventType::PublicOpenView {
  UIMap viewPath = {};
  View::Mask mask = {};
  std::any values = {};
};
struct EventType::PublicCloseView {
  UIMap viewPath = {};
};
struct EventType::PublicViewUpdate {
  UIMap viewPath = {};
  std::any values = {};
};
/// Stores the state of a red point and refreshes the open views.
struct EventType::PublicRedPointSet {
  int id = 0;
  bool state = false;
};

/// Closes other modules first, unless told: `openModule(ModuleType::VIP, {.closeOthers = false})`.
inline void openModule(ModuleType moduleType, const ModuleManager::Opening& opening = {}) {
  EventDispatcher::dispatchEvent(EventType::PUBLIC_OPEN_MODULE, {moduleType, opening});
}
inline void closeModule(ModuleType moduleType) {
  EventDispatcher::dispatchEvent(EventType::PUBLIC_CLOSE_MODULE, {moduleType});
}

inline void openView(UIMap viewPath, const View::Mask& mask = {}, const std::any& values = {}) {
  EventDispatcher::dispatchEvent(EventType::PUBLIC_OPEN_VIEW, {viewPath, mask, values});
}
/// Opens a view that grows from the middle of a darkened screen.
inline void openDimmedView(UIMap viewPath, const std::any& values = {}) {
  openView(viewPath, {.openType = Define::OPEN_WINDOWS_SCALE, .isAddAlertBg = true}, values);
}
/// Calls the view's `updateView` if it is open.
inline void refreshView(UIMap viewPath, const std::any& values = {}) {
  EventDispatcher::dispatchEvent(EventType::PUBLIC_VIEW_UPDATE, {viewPath, values});
}
inline void closeView(UIMap viewPath) {
  EventDispatcher::dispatchEvent(EventType::PUBLIC_CLOSE_VIEW, {viewPath});
}
