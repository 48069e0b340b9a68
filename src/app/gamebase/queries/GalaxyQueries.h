#pragma once

#include <optional>

#include "app/gamebase/queries/FeatureQueries.h"
#include "config/Attrs.h"

/// The galaxy: stars and star souls that the player raises level by level.
struct GalaxyQueries {
  /// The price of a level.
  struct Step {
    std::int64_t cost = 0;  // bound gold
    std::int64_t nimbus = 0;
  };

  Query<bool()> isGalaxyNeedInit;  // it has to be fetched before its page opens
  Query<bool()> isStarOpen;        // the star soul

  Query<std::string(int index)> getStarName;  // from 1
  // What all levels up to this one add in sum
  Query<std::vector<AttrValue>(int indexLevel)> getGalaxyAttributeByLevel;
  Query<std::vector<AttrValue>(int indexLevel)> getStarSoulAttributeByLevel;
  /// What the next level adds.
  Query<std::vector<AttrValue>(int indexLevel)> getGalaxyStepAttribute;
  Query<std::optional<Step>(int indexLevel)> getGalaxyItemByLevel;

  static GalaxyQueries sample();
};
