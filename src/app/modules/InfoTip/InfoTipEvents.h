// Notices that wait on the HUD until the player taps them.
#pragma once

#include <functional>
#include <string>

#include "app/gamedefine/client/EventType.h"

struct EventType::TipInfoAdd {
  std::string key;  // an `InfoTipType`; a notice replaces the one with the same key
  std::string name;
  std::function<void()> onClick = {};
  bool autoRemove = true;  // after a tap
  bool operator==(const TipInfoAdd& other) const { return key == other.key && name == other.name; }
};

/// The number of notices has changed.
struct EventType::TipUpdateNumber {};

struct EventType::TipInfoRemove {
  std::string key;
};

/// Hides the icon, as in a dungeon, until it is shown again or the number of notices changes.
struct EventType::TipInfoVisible {
  bool shown = false;
};
