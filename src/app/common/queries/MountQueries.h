#pragma once

#include "app/common/FeatureQueries.h"
#include "app/common/queries/DrugInfo.h"

class ItemData;

/// The player's mounts.
struct MountQueries {
  Query<std::optional<std::string>()> getMountUid;  // of the item that takes the drugs
  Query<bool(int mountCode)> hasActivedByMountCode;
  Query<DrugInfo(const ItemData& drug)> getDrugInfo;
  Query<int(const ItemData& drug)> getDrugCanUseNum;

  static MountQueries sample();
};
