// What other features ask of the activities.
#pragma once

#include <string>

/// The opening values of `ModuleType::ACTIVITY`.
struct ActivityPage {
  std::string activityType = {};
};
