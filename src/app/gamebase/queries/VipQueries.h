#pragma once

#include <optional>

#include "app/gamebase/queries/FeatureQueries.h"

/// What VIP levels grant. The player's own level is in the player cache.
struct VipQueries {
  struct Gains {
    std::vector<std::string> attributes = {};  // a line each
    std::int64_t power = 0;
  };

  Query<Gains(int level)> getVipAttrAddInfo;
  Query<bool()> getIsVip;
  Query<int()> getUsedTrumpets;  // of the free ones
  /// What the levels get of an `EVipAddType`, as "level,amount#level,amount"; empty without a row.
  Query<std::string(int vipCode)> getVipAddValue;
  /// The bonus of an `EVipAddType` at that level.
  Query<std::optional<int>(int addType, int level)> getVipValueByVipCode;

  static VipQueries sample();
};
