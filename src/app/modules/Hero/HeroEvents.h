// What other features ask of the companions.
#pragma once

#include "app/gamedefine/client/EventType.h"

/// The opening values of `ModuleType::HERO`.
struct HeroOpening {
  int index = 1;  // the page
};

/// Raises the level of a companion's inner power.
struct EventType::HeroKeupLevel {
  int id = 0;  // the companion
  int skillId = 0;
  int nLevel = 1;
};
/// Breaks through with a companion's inner power.
struct EventType::HeroExercises {
  int id = 0;  // the companion
  int skillId = 0;
};
