/*
 * Reads from the item table what a mount drug gives, and fills a sample with fixed answers for the
 * other questions.
 */
#include "app/gamebase/queries/MountQueries.h"

#include "app/common/GameDefConfig.h"
#include "app/gamebase/item/ItemsUtil.h"
#include "config/Attrs.h"

MountQueries::MountQueries() {
  getDrugInfo = [](const ItemData& drug) {
    const auto& attributes = drug.getItemInfo().attrs;
    DrugInfo info{.power = propCfgsReader::getPower(attributes)};
    for (const auto& [type, value] : attributes)
      info.value.push_back({GameDefConfig::getAttribute(type), value});
    return info;
  };
}

// The constructor has already set getDrugInfo, so the fixed answer given here takes the place of
// the item table's; getMountUid and hasActivedByMountCode get none.
MountQueries MountQueries::sample() {
  MountQueries mounts;
  mounts.getDrugInfo.answer(DrugInfo::sample());
  mounts.getDrugCanUseNum.answer(2);
  mounts.getIllusionAtr.answer({attrOf("maxLife", 1560), attrOf("physicalAttack", 117),
                                attrOf("physicalDefense", 78), attrOf("physicalCrit", 39)});
  mounts.getReplaceEquipItem.answer(std::vector<ItemData>(3, ItemData(140000001)));
  mounts.canDressPosition.answer(true);
  return mounts;
}
