#pragma once

#include "app/common/FeatureQueries.h"

/// Smelting items in the estate's plant.
struct SmeltQueries {
  Query<bool(int itemCode)> canSmeltByCode;
  Query<bool()> reachSmeltLevel;
  Query<int()> getEquipmentSmeltIndex;  // its page in the plant's window

  static SmeltQueries sample();
};
