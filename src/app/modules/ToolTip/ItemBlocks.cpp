/*
 * Supplies the blocks from which item tooltips are put together: power, uses and gains of drugs,
 * attributes of runes, mount equipment and pet light pieces, and their buttons. Each block reads
 * what it needs from the queries for the item's group and appends it to the `tip` it is given, so
 * the order of the calls sets the order on screen. The button blocks share `_isDisplayBtn`, which
 * decides whether the item can be acted on where it stands.
 */
#include "app/modules/ToolTip/ItemBlocks.h"

#include "app/common/langReader.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/queries/ComponentEquipQueries.h"
#include "app/gamebase/queries/FashionQueries.h"
#include "app/gamebase/queries/MountQueries.h"
#include "app/gamebase/queries/PetQueries.h"
#include "app/gamebase/queries/RuneQueries.h"
#include "app/gamebase/queries/SmeltQueries.h"
#include "app/managers/MsgManager.h"
#include "app/modules/ToolTip/ToolTipEvents.h"

using langReader::getString;
using ToolTipComs::addHeading;
using UIPublic::KeyValueRow;

namespace ItemBlocks {
namespace {

constexpr double COLUMN_WIDTH = 200, ROW_GAP = 2;

UIPublic::KeyValueStyle lineStyle() { return {tipStyle("text_normal5"), tipStyle("text_normal1")}; }
UIPublic::KeyValueStyle gainStyle() { return {tipStyle("text_normal1"), tipStyle("text_green")}; }

/// The value is left out while nothing counts the uses.
void addCount(ToolTipProvider& tip, int keyTextId, const DrugInfo& drug, const PVUI::Text& value) {
  tip.content.keyValue({.key = getString(keyTextId),
                        .value = drug.isLimited() ? value : "",
                        .keyTail = ":",
                        .style = lineStyle()},
                       INDENTED);
}

void addGains(ToolTipProvider& tip, const std::vector<DrugInfo::Gain>& gains) {
  std::vector<KeyValueRow> rows;
  for (const auto& [keyName, value] : gains) rows.push_back({keyName, value});
  tip.content.vBoxLabel({.margin = ROW_GAP,
                         .minWidth = COLUMN_WIDTH,
                         .dataProvider = rows,
                         .labelParams = {.valueHead = "+", .style = gainStyle()}},
                        INDENTED);
}

// `keyHead` goes before each name, as for the recommended attributes. The key's style comes from
// the attribute itself.
void addAttributes(ToolTipProvider& tip, const std::vector<ComponentEquipQueries::Attribute>& attributes,
                   const std::string& keyHead = {}) {
  std::vector<KeyValueRow> rows;
  for (const auto& [keyName, value, style] : attributes)
    rows.push_back({keyHead + keyName, value, UIPublic::KeyValueStyle{.key = style}});
  tip.content.vBoxLabel(
      {.margin = ROW_GAP, .dataProvider = rows, .labelParams = {.keyMinWidth = 45, .style = lineStyle()}},
      INDENTED);
}

// The common layout for upgrade drugs: the uses, the gains, then a sentence with the power. The
// callers differ just in where they get `drug` from.
void addDrug(const ItemSource& source, ToolTipProvider& tip, const DrugInfo& drug) {
  tip.content.divider();
  addHeading(tip, getString(105523));                // how it is used
  addCount(tip, 106552, drug, drug.todayCanUseNum);  // uses allowed today
  addCount(tip, 106553, drug, drug.useNum);          // uses made
  addHeading(tip, getString(106554));                // what it adds
  addGains(tip, drug.value);
  tip.content.label({.text = getString(106555, source.item.getName(), drug.power),  // %s adds %s power
                     .style = tipStyle("text_title1")});
}

DrugInfo upgradeDrugInfo(const ItemSource& source) {
  const auto& panel = source.cellData->exData.feedingPanel;
  // A panel that can answer has the last word: if its answer is empty, the block shows an empty
  // `DrugInfo` and doesn't turn to the queries below.
  if (panel && panel->getDrugInfo) return panel->getDrugInfo(source.item).value_or(DrugInfo{});
  if (source.is(ItemGroup::fashionUpgradeDrug))
    return featureQueries<FashionQueries>().getDrugInfo(source.item);
  if (source.is(ItemGroup::fashionPetUpgradeDrug))
    return featureQueries<PetQueries>().getUpgradeDrugInfo(source.item);
  // A drug of neither group above is treated as one for the mount.
  return featureQueries<MountQueries>().getDrugInfo(source.item);
}

// A rune is looked up by type and level, and the result is empty if the queries know no such rune.
std::optional<RuneQueries::Info> runeInfo(const ItemSource& source) {
  return featureQueries<RuneQueries>().getEquipRuneItemInfo(source.info().type, source.info().level);
}

void wearPetLightPiece(const std::string& uid) {
  const auto light = featureQueries<PetQueries>().isPetLightOpen();
  // Until the pet light is open the click just tells the level it needs, and no event is sent.
  if (!light.isOpen) return MsgManager::showRollTipsMsg(getString(103548, light.level));  // opens at level %s
  EventDispatcher::dispatchEvent(EventType::PET_DRESS_EQUIP, {.uid = uid});
}

}  // namespace

// Outside the feeding panel, buttons need an item in the player's bag with an amount above 0. In
// the panel the group decides.
bool _isDisplayBtn(const ItemSource& source) {
  const bool hasAny = source.item.getItemAmount() > 0;
  if (!source.isIn(ItemCellType::MOUNT_EQUIP_PANEL))
    return hasAny && source.isIn(ItemCellType::PLAYER_BACK_PACK);
  // For a mount drug the number that can be used counts, not the amount in the cell.
  if (source.is(ItemGroup::mountDrug))
    return featureQueries<MountQueries>().getDrugCanUseNum(source.item) >= 1;
  // A pet drug needs both: a piece at hand and a pet that can still eat this type.
  if (source.is(ItemGroup::petDrug))
    return hasAny && featureQueries<PetQueries>().getNeiDanCanEat(source.item.getType()) > 0;
  return hasAny;
}

void addSmeltButton(ToolTipProvider& tip) {
  // The page is fetched when the button is added and kept for the click, not asked for again.
  tip.fun.button(105550, [page = featureQueries<SmeltQueries>().getEquipmentSmeltIndex()] {  // smelt
    EventDispatcher::dispatchEvent(EventType::MANOR_OPEN_INNER_MODULE_EVENT,
                                   {.type = ManorType::MANOR_PLANT, .index1 = page});
  });
}

void _getPowerParams(const ItemSource& source, ToolTipProvider& tip) {
  // An item of a group not named below has a power of 0, and the line is still added.
  std::int64_t power = 0;
  if (source.is(ItemGroup::mountDrug))
    power = featureQueries<MountQueries>().getDrugInfo(source.item).power;
  else if (source.is(ItemGroup::godShip))
    power = source.item.getEffect();
  else if (source.is(ItemGroup::equipRune))
    power = runeInfo(source).value_or(RuneQueries::Info{}).fv;
  tip.content.power(power);
}

void _getAtrUseDesParams(const ItemSource& source, ToolTipProvider& tip) {
  // For groups other than the mount drug this stays default-built, and the block is still laid out
  // from it.
  DrugInfo drug;
  if (source.is(ItemGroup::mountDrug)) drug = featureQueries<MountQueries>().getDrugInfo(source.item);
  tip.content.divider();
  addHeading(tip, getString(105523));                                                        // how it is used
  // With 3 of 5 uses left today the line reads 3/5. `addCount` drops the value if the uses are not
  // limited.
  addCount(tip, 105501, drug, formatText("%d/%d", drug.todayLeftNum, drug.todayCanUseNum));  // left today
  addCount(tip, 105502, drug, drug.totalUseNum);                                             // uses in all
  addHeading(tip, getString(105503), INDENTED);                                              // what it adds
  addGains(tip, drug.value);
}

void _getMountDrugParams(const ItemSource& source, ToolTipProvider& tip) {
  addDrug(source, tip, upgradeDrugInfo(source));
}

void _getPetLightDrugParams(const ItemSource& source, ToolTipProvider& tip) {
  addDrug(source, tip, featureQueries<PetQueries>().getDrugInfo(source.item));
}

void _getEquipRunePropertyData(const ItemSource& source, ToolTipProvider& tip) {
  const auto rune = runeInfo(source);
  // Without a rune nothing is added, not even the heading.
  if (!rune) return;
  std::vector<KeyValueRow> rows;
  // One row for each hole that the rune can go into: the hole's number is joined to the key, and a
  // gain of 30 reads as the attribute's name and +30.
  for (const auto& [hole, attrName, value] : rune->gains)
    rows.push_back(
        {getString(201867) + std::to_string(hole), formatText("   %s +%d", attrName, value)});  // hole
  addHeading(tip, getString(105507));  // base attributes
  tip.content.vBoxLabel({.margin = ROW_GAP,
                         .minWidth = COLUMN_WIDTH,
                         .dataProvider = rows,
                         .labelParams = {.style = lineStyle()}},
                        INDENTED);
}

void _getMountEquipParams(const ItemSource& source, ToolTipProvider& tip) {
  constexpr int QUALITY_WITHOUT_EXTRAS = 3;
  const auto tips = featureQueries<ComponentEquipQueries>().getTipsDataPorvider(source.item);
  tip.content.power(tips.power);
  addHeading(tip, getString(105553));  // base attributes
  addAttributes(tip, tips.base);
  // A piece without extras ends here, before the divider, so no empty section follows.
  if (!tips.extra) return;

  tip.content.divider();
  if (tips.isRecommendation) {
    // The number of extras is the colour less 3: a piece of colour 5 gets 2. This is shown for
    // recommendations, where the list names candidates and not what the piece has.
    addHeading(tip, getString(105555, source.item.getColor() - QUALITY_WITHOUT_EXTRAS));  // gets %s of these
    addAttributes(tip, *tips.extra, getString(105556));                                   // recommended
  } else {
    addHeading(tip, getString(105554));  // extra attributes
    addAttributes(tip, *tips.extra);
  }
}

void _getMountEquipBtnParams(const ItemSource& source, ToolTipProvider& tip) {
  // The cell's extra buttons are added before the check, so they appear even where the item's own
  // buttons don't.
  ToolTipComs::getExBtnParams(source, tip);
  if (!_isDisplayBtn(source)) return;
  const auto tips = featureQueries<ComponentEquipQueries>().getTipsDataPorvider(source.item);
  // The queries hand over the actions themselves; an empty one means that the piece gets no such
  // button.
  if (tips.equip) tip.fun.button(105511, tips.equip);    // equip
  if (tips.donate) tip.fun.button(113005, tips.donate);  // donate
}

void _getSmeltBtnParams(const ItemSource& source, ToolTipProvider& tip) {
  // The cell must ask for the smelt button with `showSmelt`, and the usual conditions for buttons
  // must hold too.
  if (!_isDisplayBtn(source) || !source.cellData->exData.showSmelt) return;
  // Just component equipment qualifies, and only once the smelting level is reached.
  if (source.is(ItemGroup::componentEquip) && featureQueries<SmeltQueries>().reachSmeltLevel())
    addSmeltButton(tip);
}

void _getPetLightEquipParams(const ItemSource& source, ToolTipProvider& tip) {
  const PetQueries& pets = featureQueries<PetQueries>();
  const auto piece = pets.getLightEquipTipInfo(source.item);
  // The level shown is derived from the piece's stage; it is the light level needed to equip it.
  tip.content.label(
      {.text = getString(102317, pets.getLightLevelCanEquip(piece.stage)),  // from light level %s
       .style = tipStyle("text_normal1")});
  tip.content.power(piece.combat);
  tip.content.divider();
  addHeading(tip, getString(105507));  // base attributes

  UIPublic::VBoxLabelParams own{.margin = ROW_GAP, .labelParams = {.style = lineStyle()}};
  UIPublic::VBoxLabelParams enchanted{.margin = ROW_GAP,
                                      .labelParams = {.valueHead = "+", .style = gainStyle()}};
  for (const auto& [key, value, fmValue] : piece.attributes) {
    // An attribute without a name is skipped before either column gets a row, so the value and its
    // enchant bonus stay side by side.
    if (key.empty()) continue;
    own.dataProvider.push_back({key, value});
    enchanted.dataProvider.push_back({getString(106534), fmValue});  // enchant
  }
  tip.content.vBoxLabelContainer({.dataProvider = {own, enchanted}}, INDENTED);
}

void _getPetLightEquipBtnParams(const ItemSource& source, ToolTipProvider& tip) {
  // As with mount equipment, the cell's extra buttons don't depend on the check below.
  ToolTipComs::getExBtnParams(source, tip);
  if (!_isDisplayBtn(source)) return;
  // A piece better than the one worn is offered for wearing, another one for enchanting, so the
  // two buttons never appear together.
  if (featureQueries<PetQueries>().isHaloEquipHigher(source.item)) {
    tip.fun.button(105511, [uid = source.item.getUid()] { wearPetLightPiece(uid); });  // equip
  } else {
    // Enchanting names the item's type, while wearing names the one piece by its uid.
    tip.fun.button(106534, [type = source.item.getType()] {  // enchant
      EventDispatcher::dispatchEvent(EventType::PET_LIGHT_SWALLOW, {.type = type});
    });
  }
}

}  // namespace ItemBlocks
