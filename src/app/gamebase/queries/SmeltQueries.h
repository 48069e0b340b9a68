#pragma once

#include "app/gamebase/queries/FeatureQueries.h"
#include "app/gamebase/queries/InfoPanel.h"

/// Smelting items in the estate's plant.
struct SmeltQueries {
  Query<bool(int itemCode)> canSmeltByCode;
  Query<bool()> reachSmeltLevel;
  Query<int()> getEquipmentSmeltIndex;  // its page in the plant's window
  Query<InfoPanel()> getSmeltInfo;

  static SmeltQueries sample();
};
