#pragma once

#include "app/common/FeatureQueries.h"

/// What the map asks of the turn-based combat.
// TODO(fights): ask the combat's controller and cache instead.
struct CombatQueries {
  Query<bool()> IsFighting;
  Query<bool(std::int64_t handle)> isFighter;
};
