#pragma once

#include <map>
#include <optional>

#include "app/gamebase/queries/FeatureQueries.h"

/// Activities that take place on the map, around an NPC.
struct MapActivityQueries {
  Query<std::optional<int>(int npcId)> getActivityCode;
  Query<bool()> getIsInBeach;
  std::map<int, std::int64_t> endDtByCode;  // server time
};
