// Events that open and close modules and views without including their headers.
#pragma once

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
