// What a notice tells the cross-server treasure dungeon. Both carry all fields of the notice's element.
#pragma once

#include <string>
#include <vector>

#include "app/gamedefine/client/EventType.h"

/// The link to the dungeon has been built.
struct EventType::TreasureRecordExistTimeEvent {
  std::vector<std::string> fields = {};
};
/// The link has been tapped.
struct EventType::TreasureGotoTransferEvent {
  std::vector<std::string> fields = {};
};
