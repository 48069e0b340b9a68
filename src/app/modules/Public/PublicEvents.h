// Red dots and turning circles: what asks for them, and what they hear.
#pragma once

#include <string>

#include "app/gamedefine/client/EventType.h"

/// Something waits for the player. `promptType` is a module's name or the key of a tab, `promptKey` one of
/// its things.
struct EventType::PublicAddPrompt {
  std::string promptType, promptKey;
  bool isDot = false, isCircle = false;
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
