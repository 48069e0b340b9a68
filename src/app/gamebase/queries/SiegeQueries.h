#pragma once

#include <optional>

#include "app/gamebase/queries/FeatureQueries.h"
#include "schema/remote/broadcast.h"

/// The siege war, in which guilds take a city.
struct SiegeQueries {
  /// Who holds the city; the entity id is 0 if nobody does.
  Query<Proto::Public::SPublicMiniPlayer()> getCastellan;
  Query<int()> getCastellanMountId;
  /// The skill that everybody may use in the siege.
  Query<std::optional<int>()> getSkillId;

  static SiegeQueries sample() {
    SiegeQueries siege;
    siege.getCastellan.answer({.entityId = {.id = 5}, .name = "沈鸥生"});
    return siege;
  }
};
