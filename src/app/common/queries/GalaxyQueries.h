#pragma once

#include "app/common/FeatureQueries.h"

/// The player's constellations.
struct GalaxyQueries {
  Query<bool()> isGalaxyNeedInit;  // they have to be fetched before their page opens
  Query<bool()> isStarOpen;        // the star soul
};
