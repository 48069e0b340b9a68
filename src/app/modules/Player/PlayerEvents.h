// What is told when the player's own values have changed. The player's cache knows the new ones by then.
#pragma once

#include <cstdint>
#include <string>

#include "app/gamedefine/client/EventType.h"

struct EventType::PlayerCombatUpdated {
  std::int64_t power = 0;
};
struct EventType::PlayerNameUpdate {
  std::string name, oldName;
};
struct EventType::MoneyUpdated {
  std::int64_t value = 0, change = 0;
};
struct EventType::CustomPhotoUploadRes {
  bool isSuccess = false;
  std::int64_t data = 0;  // the new photo's id, or the code of the failure
};
