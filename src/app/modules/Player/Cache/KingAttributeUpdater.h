// Applies a pushed attribute of the player to the cache and to the map, and raises its events.
#pragma once

#include <string>

#include "app/modules/Player/PlayerEvents.h"

namespace KingAttributeUpdater {

struct Update {
  EntityProperty attribute;  // no push names life and its maximum: a caller passes their property indices
  int value = 0;
  std::string valueStr = {};
};

/// `codeName` names the server's reason. Attributes that it does not know are ignored.
void handle(const Update& data, const std::string& codeName);

}  // namespace KingAttributeUpdater
