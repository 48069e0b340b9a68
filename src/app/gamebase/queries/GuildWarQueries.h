#pragma once

#include "app/gamebase/queries/FeatureQueries.h"

/// The war of the guilds for points on the map.
struct GuildWarQueries {
  struct Buff {
    std::string pointName;  // of the point that grants it
    std::string effectName, effectValue;
  };

  /// The buffs that the player's force holds.
  Query<std::vector<Buff>()> getGuildBuff;

  static GuildWarQueries sample();
};
