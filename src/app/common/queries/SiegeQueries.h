#pragma once

#include "app/common/FeatureQueries.h"
#include "schema/remote/broadcast.h"

/// The siege war, in which guilds take a city.
struct SiegeQueries {
  /// Who holds the city; the entity id is 0 if nobody does.
  Query<Proto::Public::SPublicMiniPlayer()> getCastellan;
  Query<int()> getCastellanMountId;
};
