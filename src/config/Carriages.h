// The flower carriages of the love date, the place where a ride begins, and the heart that a pair draws.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "config/GiftBags.h"
#include "engine/core/Base.h"

struct CarriageRow {
  int type = 0;  // 1 to 3
  std::string name;
  int unit = 0;  // 1 coins, 2 ingots, 3 bound ingots
  std::int64_t cost = 0;
  int bossId = 0;                      // the monster row that gives its model
  int rideModelId = 0;                 // on the map, for `modelResReader::withRiders`
  std::string reward, toPlayerReward;  // "type,item,amount#…" for the inviter and for the invitee
};

namespace DateConfig {

/// Null for a type without a row.
const CarriageRow* getCarriageConfigByType(int type);
/// The rewards of the inviter, or with `initiative` false of the invitee; none for a type without a row.
std::vector<Reward> getRewards(int type, bool initiative = true);

// The NPC at whom a ride begins
int getLoveTaskMapId();
pv::Point getNpcPosition();  // a tile
/// Whoever is less than this many pixels away has arrived.
double getDistance();

/// The free refreshes of the proposed partners.
int getRefreshNum();

/// The right half of a heart, from the notch down to the tip. Like the canvas on which it is drawn, it has
/// its origin at the lower left, and x is the distance from the heart's axis.
const std::vector<pv::Point>& getConfigDots();

}  // namespace DateConfig
