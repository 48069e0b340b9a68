// Payloads of the events that the module manager sends.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "app/gamedefine/client/EventType.h"
#include "app/gamedefine/client/ModuleType.h"

struct EventType::PublicModuleOpening {
  ModuleType moduleType;
};
struct EventType::PublicModuleOpened {
  ModuleType moduleType;
};
struct EventType::PublicModuleClosed {
  ModuleType moduleType;
};
/// A controller wants resources first: whoever loads them calls `callBack`.
struct EventType::LoadResourceBeforeShowWindow {
  std::vector<std::string> src;
  std::function<void()> callBack;
};
