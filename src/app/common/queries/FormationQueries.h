#pragma once

#include <string>
#include <vector>

#include "app/common/FeatureQueries.h"

/// What the defeat window asks of the formations.
// TODO(formations): ask the formation cache and the table of formations instead.
struct FormationQueries {
  struct Formation {
    int id = 0;
    std::string name = {};
    std::vector<int> posList = {};  // its slots, 1 to 9
  };

  /// Those that the player has learned.
  Query<std::vector<Formation>()> getZfList;
};
