#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>

#include "app/gamebase/map/MapPoint.h"
#include "app/gamebase/queries/FeatureQueries.h"

class MonsterEntityData;

/// A damage or healing number that floats from an entity.
struct HurtText {
  double moveAngle = 0;  // radians
  std::string text = {};
  bool needScale = false;  // a critical hit
  std::string fntName = {};
  bool isFlyUp = false;
  MapPoint pixelPos = {};  // set when it is played
};

/// What entities ask of the fights on the map: `featureQueries<FightEffects>()`.
struct FightEffects {
  /// Whether a boss of the siege war is the player's enemy; nothing for any other monster.
  Query<std::optional<bool>(const MonsterEntityData&)> isSiegeWarEnemy;
  /// The player's force on the storm battlefield; nothing elsewhere.
  Query<std::optional<int>()> getStormFieldForce;
};
