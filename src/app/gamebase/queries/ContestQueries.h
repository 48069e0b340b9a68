#pragma once

#include "app/gamebase/queries/FeatureQueries.h"

/// The contests in which players upgrade a mount, a pet or a look.
struct ContestQueries {
  Query<bool(std::string_view key)> isCurUpgrade;  // that one is running
};
