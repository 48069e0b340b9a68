/*
 * Builds mount queries with fixed answers, so each drug gets the same info and count. Queries not
 * answered here, such as getMountUid, stay as constructed.
 */
#include "app/common/queries/MountQueries.h"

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
