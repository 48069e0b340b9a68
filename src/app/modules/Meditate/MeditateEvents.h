// The events of meditation. ZAZEN_START and ZAZEN_END, which ask for it and end it, have no payload.
#pragma once

#include "app/gamedefine/client/EventType.h"

/// The player's own meditation has begun, changed or ended.
struct EventType::ZazenStatusChange {
  bool isDouble = false;  // with a partner
  bool isEnd = false;
};
