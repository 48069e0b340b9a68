/*
 * Builds pet queries with fixed sample answers, except for one that computes its own.
 */
#include "app/common/queries/PetQueries.h"

PetQueries PetQueries::sample() {
  PetQueries pets;
  pets.getPetInfo.answer(Pet{.uid = "1", .lightCode = 3});

  pets.getDrugInfo.answer(DrugInfo::sample());
  pets.getUpgradeDrugInfo.answer(DrugInfo::sample());
  pets.getNeiDanCanEat.answer(5);

  pets.getLightInfo.answer({.name = "流萤环", .modelId = 751001});
  pets.isPetLightOpen.answer({.isOpen = true, .level = 30});
  // Takes the stage itself as the level, so the stage 3 of the tip below gives 3.
  pets.getLightLevelCanEquip = [](int stage) { return stage; };
  pets.getLightEquipTipInfo.answer(
      {.attributes = {{{"气血上限", 860, 120}, {"内功攻击", 95, 14}}}, .combat = 2380, .stage = 3});
  pets.isHaloEquipHigher.answer(true);
  return pets;
}
