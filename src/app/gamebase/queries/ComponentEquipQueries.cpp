/*
 * Answers questions about component equipment in two layers. The constructor derives the tooltip
 * data and the wearer's name from the item itself; sample() starts from those answers, replaces
 * the tooltip data, and adds a worn piece and permission to dress. The wearer's name in samples
 * therefore still comes from the constructor.
 */
#include "app/gamebase/queries/ComponentEquipQueries.h"

#include "app/common/GameDefConfig.h"
#include "app/common/Lang.h"
#include "app/gamebase/item/ItemsUtil.h"
#include "config/Attrs.h"

ComponentEquipQueries::ComponentEquipQueries() {
  getTipsDataPorvider = [](const ItemData& piece) {
    const auto& attributes = piece.getItemInfo().attrs;
    // `extra`, `equip` and `donate` stay empty here, so this answer offers no buttons.
    Tips tips{.power = propCfgsReader::getPower(attributes)};
    for (const AttrValue& attribute : attributes)
      tips.base.push_back(
          {GameDefConfig::getAttribute(attribute.type), GameDefConfig::getAttrText(attribute)});
    return tips;
  };
  getComponentEquipName = [](const ItemData& piece) -> std::string {
    if (ItemsUtil::is(piece, ItemGroup::mountEquipItem)) return Lang::ClientTexts("wearer_mount");
    // Whatever is neither mount equipment nor pet light equipment counts as worn by a look.
    return Lang::ClientTexts(ItemsUtil::is(piece, ItemGroup::petLightEquip) ? "wearer_pet_light"
                                                                            : "wearer_look");
  };
}

ComponentEquipQueries ComponentEquipQueries::sample() {
  constexpr pv::Color blue{67, 178, 255}, purple{192, 123, 255};
  ComponentEquipQueries pieces;
  pieces.getWornPiece = [](const ItemData& piece) {
    return ItemData(
        Proto::Public::SPlayerItem{.itemCode = piece.getItemCode(), .jsStr = R"({"je_ln":2,"je_sln":3})"});
  };
  pieces.getTipsDataPorvider = [=](const ItemData& piece) {
    const int stage = piece.getLevel();
    // Scales with the level: 2 gives power 1580 and base values 600 and 44. The empty lambdas
    // still count as set functions, which is what makes the buttons appear.
    return Tips{.power = stage * 790,
                .base = {{"气血上限", std::to_string(stage * 300)}, {"外功防御", std::to_string(stage * 22)}},
                .extra = {{{"暴击率", "+2%", {.color = blue}}, {"闪避率", "+3%", {.color = purple}}}},
                .equip = [] {},
                .donate = [] {}};
  };
  pieces.isCanDress.answer(true);
  return pieces;
}
