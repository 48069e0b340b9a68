#pragma once

#include <vector>

#include "app/gamedefine/client/EventType.h"
#include "app/gamedefine/client/TaskTraceType.h"

/// Asks the quest tracker for these tabs.
struct EventType::TaskTraceTabbarChange {
  std::vector<TaskTraceType> list = {};
  TaskTraceType selected = TaskTraceType::TASK;
  bool show = false;
};
