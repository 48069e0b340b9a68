/*
 * Answers questions about looks. The constructor takes a look's attributes from its item data, and
 * sample() replaces that with fixed values and adds an owned look, equipment and upgrade data.
 */
#include "app/gamebase/queries/FashionQueries.h"

#include "app/common/StringUtil.h"

FashionQueries::FashionQueries() {
  // maxSwallon stays 0 here, as only the attributes are filled in.
  getFashionAttrByModelId = [](const ItemData& look) { return Look{.attrs = look.getItemInfo().attrs}; };
}

FashionQueries FashionQueries::sample() {
  // The pieces share one item code and differ only in the two numbers written into their JSON.
  const auto piece = [](int stage, int color) {
    return ItemData(Proto::Public::SPlayerItem{
        .itemCode = 160000001, .jsStr = formatText(R"({"je_ln":%d,"je_sln":%d})", stage, color)});
  };

  FashionQueries fashion;
  fashion.getFashionAttrByModelId.answer(
      {.attrs = {attrOf("maxLife", 600), attrOf("physicalAttack", 45), attrOf("physicalDefense", 30)},
       .maxSwallon = 10});
  // Linear in the level and the same for all fashion types: level 3 gives 240 and 18.
  fashion.getUpgradeInfoByLv = [](int, int level) {
    return std::vector{attrOf("maxLife", level * 80), attrOf("physicalAttack", level * 6)};
  };
  fashion.getHightestUpgradeLv.answer(20);
  // A negative leftTime marks the look as owned for good.
  fashion.getIllusionByModelId.answer(Illusion{.level = 3, .swallowNum = 2, .leftTime = -1});
  fashion.getUsingModel.answer(1);

  fashion.getReplaceEquipItem.answer({piece(5, 5), piece(4, 4), piece(3, 4), piece(2, 3), piece(1, 2)});
  fashion.canDressPosition.answer(true);

  fashion.fashionName.answer("羽翼");
  fashion.getUpgradeInfoByType.answer(Upgrade{.fashionTypeKey = "wing", .itemUid = "1"});
  fashion.getDrugInfo.answer(DrugInfo::sample());
  return fashion;
}
