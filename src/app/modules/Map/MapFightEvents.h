// What the fights on the map tell other features.
#pragma once

#include <memory>

#include "app/gamedefine/client/EventType.h"

class EntityData;

/// Another player who leads a team has begun an attack.
struct EventType::MapLeaderFighting {
  std::shared_ptr<EntityData> attacker;
};
