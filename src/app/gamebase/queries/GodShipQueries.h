#pragma once

#include "app/gamebase/queries/FeatureQueries.h"

/// The player's god-hood.
struct GodShipQueries {
  Query<std::int64_t()> getGodShipAllFight;  // the power that it gives
  Query<bool()> getIsHaveOneCanOperate;      // an upgrade is available
};
