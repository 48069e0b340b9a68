/*
 * Reads the attributes, power and stage of pet light pieces from their item data, and fills a
 * sample whose invented figures replace those.
 */
#include "app/gamebase/queries/PetQueries.h"

#include "app/common/GameDefConfig.h"
#include "app/gamebase/item/ItemsUtil.h"
#include "config/Attrs.h"

PetQueries::PetQueries() {
  getLightLevelCanEquip = [](int stage) { return stage; };
  getLightEquipTipInfo = [](const ItemData& piece) {
    const auto& attributes = piece.getItemInfo().attrs;
    LightEquip info{.combat = propCfgsReader::getPower(attributes), .stage = piece.getLevel()};
    // LightEquip has room for two attributes: of three only the first two are shown, and with one
    // the second slot stays blank. fmValue keeps its 0.
    for (std::size_t i = 0; i < std::min(attributes.size(), info.attributes.size()); ++i)
      info.attributes[i] = {GameDefConfig::getAttribute(attributes[i].type), attributes[i].value};
    return info;
  };
}

PetQueries PetQueries::sample() {
  PetQueries pets;
  pets.getPetInfo.answer(Pet{.uid = "1", .lightCode = 3});

  pets.getDrugInfo.answer(DrugInfo::sample());
  pets.getUpgradeDrugInfo.answer(DrugInfo::sample());
  pets.getNeiDanCanEat.answer(5);

  pets.getLightInfo.answer({.name = "流萤环", .modelId = 751001});
  pets.isPetLightOpen.answer({.isOpen = true, .level = 30});
  pets.getLightEquipTipInfo = [](const ItemData& piece) {
    const int stage = piece.getLevel();
    // The figures grow with the stage: stage 3 gives 840 and 96 with a power of 2370, while the
    // enchanting amounts stay the same.
    return LightEquip{.attributes = {{{"气血上限", stage * 280, 120}, {"内功攻击", stage * 32, 14}}},
                      .combat = stage * 790,
                      .stage = stage};
  };
  pets.isHaloEquipHigher.answer(true);
  return pets;
}
