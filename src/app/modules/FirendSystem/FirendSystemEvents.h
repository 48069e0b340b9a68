// What other features ask of the friends.
#pragma once

#include <cstdint>

#include "app/gamedefine/client/EventType.h"

struct EventType::DeleteFirend {
  std::int64_t actorId = 0;
};
