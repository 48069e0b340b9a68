#pragma once

#include <string>

#include "app/gamedefine/client/EventType.h"

/// The player has edited a phrase. An empty text deletes it.
struct EventType::UpdateCommonlanguage {
  std::string text;
  std::size_t pos = 0;  // from 1
};
