// The events that add and remove prompts, and those that red dots and circle effects listen to.
#pragma once

#include <functional>
#include <string>

#include "app/gamedefine/client/EventType.h"

/// Marks something as needing the player's attention. `promptType` is a module's name or a tab's key;
/// `promptKey` identifies the item within it.
struct EventType::PublicAddPrompt {
  std::string promptType, promptKey;
  bool isDot = false, isCircle = false;
  std::string name = {};
  std::function<void()> onClick = {};  // leads there
};
struct EventType::PublicRemovePrompt {
  std::string promptType, promptKey;
};

struct EventType::PublicRedDot {
  std::string key;
  bool isShow = false;
};
struct EventType::PublicCircleEffect {
  std::string key;
  bool isShow = false;
};
