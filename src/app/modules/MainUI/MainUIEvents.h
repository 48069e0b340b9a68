// What others may ask of the main interface.
#pragma once

#include "app/gamedefine/client/EventType.h"

/// Shows or hides the quest tracker.
struct EventType::MainUiUpdateVisible {
  bool visible = true;
};
