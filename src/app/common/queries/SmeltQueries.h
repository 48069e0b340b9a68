#pragma once

#include "app/common/FeatureQueries.h"
#include "app/common/queries/InfoPanel.h"

/// Smelting items in the estate's plant.
struct SmeltQueries {
  Query<bool(int itemCode)> canSmeltByCode;
  Query<bool()> reachSmeltLevel;
  Query<int()> getEquipmentSmeltIndex;  // its page in the plant's window
  Query<InfoPanel()> getSmeltInfo;

  static SmeltQueries sample();
};
