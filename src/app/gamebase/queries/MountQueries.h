#pragma once

#include "app/gamebase/item/ItemData.h"
#include "app/gamebase/queries/DrugInfo.h"
#include "app/gamebase/queries/FeatureQueries.h"

/// The player's mounts.
struct MountQueries {
  Query<std::optional<std::string>()> getMountUid;  // of the item that takes the drugs
  Query<bool(int mountCode)> hasActivedByMountCode;
  Query<DrugInfo(const ItemData& drug)> getDrugInfo;
  Query<int(const ItemData& drug)> getDrugCanUseNum;
  Query<std::vector<AttrValue>(int mountCode)> getIllusionAtr;  // of a look, with its enchantments

  // The equipment slots
  Query<std::vector<ItemData>(int position)> getReplaceEquipItem;
  Query<bool(int position)> canDressPosition;

  /// Answers the questions that the item table can answer.
  MountQueries();
  static MountQueries sample();
};
