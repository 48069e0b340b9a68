// What others may ask of the main interface.
#pragma once

#include "app/gamedefine/client/EventType.h"

/// Shows or hides the quest tracker.
struct EventType::MainUiUpdateVisible {
  bool visible = true;
};
/// Offers to leave the dungeon if its id is above 1.
struct EventType::MainUiShowExitcopy {
  int fubenId = 0;
};
