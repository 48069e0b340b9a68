/*
 * Turns an item into the entries of its tooltip. `fill` takes over the cell's choice about
 * buttons, `_getType` sorts the item into a variant, and that variant's method calls its blocks in
 * the order in which they are to appear. The blocks append to the shared `ToolTipProvider`: name
 * and cell to `head`, texts and price to `content`, buttons to `fun`. Node builders and button
 * actions handed over here hold copies, so they do not depend on `source` outliving `fill`.
 */
#include "app/modules/ToolTip/ToolTipItem.h"

#include "app/common/GameDefConfig.h"
#include "app/common/GlobalUtil.h"
#include "app/common/langReader.h"
#include "app/gamebase/item/ItemConfig.h"
#include "app/gamebase/item/ItemDescription.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/pvui/public/Counters.h"
#include "app/gamebase/pvui/public/MoneyText.h"
#include "app/gamebase/queries/MountQueries.h"
#include "app/gamebase/queries/SmeltQueries.h"
#include "app/gamedefine/server/SystemParamDef.h"
#include "app/managers/FileCacheManager.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Player/Pack/PackEvents.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/ToolTip/ItemBlocks.h"
#include "app/modules/ToolTip/ToolTipEvents.h"
#include "config/GiftBags.h"

using namespace ItemBlocks;
using namespace Proto::Public;
using Define::number;
using langReader::getString;
using ToolTipComs::addHeading;
using ToolTipComs::getSrcParams;
using UIPublic::KeyValueRow;

namespace {

constexpr double DESCRIPTION_WIDTH = 270;

// Type numbers count within a category, as drugs have an enum of their own, so the category must
// match as well.
bool isProp(const ItemData& item, EProp type) {
  return item.getCategory() == number(ECategory::ECategoryProp) && item.getType() == number(type);
}

// Goes by the prop type alone. The groups `vipGift` and `specialGift`, which `_getType` also shows
// as gift bags, count here only if their type matches.
bool isGiftBag(const ItemData& item) {
  return isProp(item, EProp::EPropFixGiftBag) || isProp(item, EProp::EPropRandGiftBag);
}

bool hasUseType(const ItemData& item, EItemUseType useType) {
  return item.getItemInfo().useType == number(useType);
}

std::string _getItemTypeName(const ItemData& item) {
  constexpr int ORDINARY = 1, GIFT_BAG = 2;
  using enum ECategory;
  // The second number is an index for `getPropType`, not a category. A category that is absent
  // here falls through to the last line: a pet light item gets index 1.
  constexpr std::pair<ECategory, int> byCategory[] = {{ECategoryDrug, 3},          {ECategoryMountEquip, 5},
                                                      {ECategoryFashionWeapon, 6}, {ECategoryFashionWing, 7},
                                                      {ECategoryFashionTrack, 8},  {ECategoryFashionHalo, 9},
                                                      {ECategoryFashionLight, 10}};
  for (const auto& [category, index] : byCategory)
    if (item.getCategory() == number(category)) return GameDefConfig::getPropType(index);
  return GameDefConfig::getPropType(isGiftBag(item) ? GIFT_BAG : ORDINARY);
}

// Adds a line that counts down from `seconds`; with zero or less it adds nothing, so callers need
// no check for a time that has run out.
void addCountdown(ToolTipProvider& tip, std::int64_t seconds,
                  std::function<std::string(std::int64_t)> format) {
  if (seconds <= 0) return;
  const UIPublic::KeyValueLabelParams line{.key = getString(105521),  // time
                                           .value = format(seconds),
                                           .keyTail = ":",
                                           .style = {tipStyle("text_normal5"), tipStyle("text_title2")}};
  // Comes after `line`, which still calls `format`; here it is moved away.
  const UIPublic::TimeRoll roll{.fromTime = static_cast<double>(seconds), .format = std::move(format)};
  tip.content.add([line, roll] { return UIPublic::newTimeRollNode(line, roll); });
}

void _getLimitTimeParams(const ItemSource& source, ToolTipProvider& tip) {
  // An exist time of 0 means that the item has no limit, so there is no line.
  if (source.item.getExistTime() == 0) return;
  addCountdown(tip, source.item.getItemLeftEffectTime(), [](std::int64_t seconds) {
    const auto left = GlobalUtil::getTime(seconds);
    return getString(105534, left.day, left.hour, left.min, left.sec);  // until it expires
  });
}

void _getOpenUseTimeParams(const ItemSource& source, ToolTipProvider& tip) {
  // Unlike the line above, this one has no check of its own: a bag that can be opened already has
  // no time left, and `addCountdown` skips it.
  addCountdown(tip, source.item.getOpenUseLeftTime(), [](std::int64_t seconds) {
    const auto left = GlobalUtil::getTime(seconds);
    return getString(105531, left.hours, left.min, left.sec);  // until it can be opened
  });
}

/// The line of a reward in a gift bag; nothing for one that no item stands for.
std::optional<KeyValueRow> giftLine(const Reward& reward) {
  // Rewards that are named by a text and not by an item. Gold and bound gold share one text, so a
  // bag with both shows two lines with the same name.
  constexpr std::pair<EReward, int> textIds[] = {{EReward::ERewardExperience, 105528},
                                                 {EReward::ERewardGold, 105529},
                                                 {EReward::ERewardGoldBind, 105529},
                                                 {EReward::ERewardDiamondBind, 100203}};
  for (const auto& [type, textId] : textIds)
    if (reward.type == number(type)) return KeyValueRow{getString(textId), reward.amount};

  // Any other reward must lead to a known item. Otherwise the empty result makes `_getGifUseDes`
  // leave the line out.
  const auto item = ItemsUtil::toItemData(reward);
  if (!item || !item->isKnown()) return std::nullopt;
  const UIPublic::KeyValueStyle style{.key = pv::TextStyle{.color = item->getNameColor()},
                                      .value = pv::TextStyle{}};
  return KeyValueRow{item->getName(/*isGiftBag=*/true), reward.amount, style};
}

std::string giftHeading(const ItemData& item) {
  if (isProp(item, EProp::EPropRandGiftBag)) return getString(105524);  // may contain
  if (isProp(item, EProp::EPropFixGiftBag) && item.getExistTime() != 0)
    return getString(105526, 0, 0);  // contains, until %d:%02d
  // Also the heading for `vipGift` and `specialGift` items that have neither of the two prop
  // types.
  return getString(105525);          // contains
}

void _getGifUseDes(const ItemSource& source, ToolTipProvider& tip) {
  constexpr double width = 200;
  std::vector<KeyValueRow> lines;
  // The contents of a bag can depend on the career, so the list is that of the current player.
  const int career = Cache::playerCache().getCareer();
  for (const Reward& reward : FixedGiftBagConfig::getItems(source.item.getItemCode(), career))
    if (const auto line = giftLine(reward)) lines.push_back(*line);

  // The heading is added even if no reward yields a line. An amount of 3 reads "x3" because of
  // `valueHead`.
  addHeading(tip, giftHeading(source.item), INDENTED);
  tip.content.vBoxLabel({.margin = 2,
                         .minWidth = width,
                         .dataProvider = lines,
                         .labelParams = {.valueHead = "x",
                                         .minWidth = width,
                                         .style = {tipStyle("text_normal1", PVUI::FONT_SIZE_NORMAL)}}},
                        INDENTED);
}

// Translates the money type of the item table into the unit that the money text draws. Every type
// but the two ingot kinds is shown as bound gold.
EPriceUnit priceUnitOf(int moneyType) {
  if (moneyType == number(Define::EMoneyType::mtYuanbao)) return EPriceUnit::EPriceUnitDiamond;
  if (moneyType == number(Define::EMoneyType::mtBindYuanbao)) return EPriceUnit::EPriceUnitDiamondBind;
  return EPriceUnit::EPriceUnitGoldBind;
}

void _getPriceParams(const ItemSource& source, ToolTipProvider& tip) {
  tip.content.add([price = source.info().sellPrice, unit = priceUnitOf(source.info().sellUnit)] {
    const auto key =
        PVUI::newLabel({.text = getString(105518) + ":", .style = tipStyle("text_normal5")});  // price
    auto line = PVUI::newHBox(PVUI::centeredRow(6));
    line->addChild(key);
    line->addChild(UIPublic::newMoneyText(
        {.unit = unit, .price = price, .margin = 4, .style = {tipStyle("text_normal1")}}));
    // Must follow both `addChild` calls, because the width is that of the filled row. The height
    // is taken from the caption plus 6, so a caption of 20 gives a row of 26. The layout then runs
    // again for the new size.
    line->setContentSize({line->getContentSize().width, key->getContentSize().height + 6});
    line->forceDoLayout();
    return line;
  });
}

void sell(const ItemSource& source) {
  // The sale goes by uid and so concerns this one stack, not other stacks with the same item code.
  EventType::PackItemSell sale{.uids = {source.item.getUid()}};
  // A rename card has a cached entry under its own uid. It is deleted only once the sale has
  // succeeded, so a failed sale leaves it as it was.
  if (source.is(ItemGroup::renameCard) || source.is(ItemGroup::renameTimeOutCard))
    sale.onSuccess = toolTipRequests().owned(
        [uid = source.item.getUid()] { FileCacheManager::deleteValueForKey("RenameCardTips" + uid); });
  EventDispatcher::dispatchEvent(EventType::PACK_ITEM_SELL, sale);
}

// The defaults describe an ordinary item with the single button "use". `buttonSetOf` names just
// the fields that differ, so `{.useAll = true}` still has "use".
struct ButtonSet {
  bool use = true, useAll = false, smelt = false;
};

// Picks the buttons by the first rule that fits, so the order matters. A stack of 5 that allows
// batch use gets "use" and "use all" and is not considered for smelting, while a single one goes
// on to the rules below.
ButtonSet buttonSetOf(const ItemSource& source, bool isExpired) {
  const SmeltQueries& smelting = featureQueries<SmeltQueries>();
  if (hasUseType(source.item, EItemUseType::EItemUseTypeCanBatchUse) && source.item.getItemAmount() > 1)
    return {.useAll = true};
  // Below the smelting level no item gets the smelt button from here.
  if (!smelting.reachSmeltLevel()) return {};
  // An item that gives mount experience can be smelted besides being used. If it has expired or is
  // a pet skill book, "use" goes and "smelt" alone remains.
  if (source.info().mountExp > 0 && smelting.canSmeltByCode(source.info().code()))
    return {.use = !isExpired && !source.is(ItemGroup::petSkillBook), .smelt = true};
  if (source.is(ItemGroup::componentEquip)) return {.use = false, .smelt = true};
  return {};
}

/// A mount or a title that the player has already gets one button in place of the usual ones.
bool addOwnedButton(const ItemSource& source, ToolTipProvider& tip) {
  // On a mount card the effect holds the code of the mount, which is what the mount query takes.
  const int code = source.item.getEffect();
  if (source.is(ItemGroup::mountCard) && featureQueries<MountQueries>().hasActivedByMountCode(code)) {
    // No action is given, as the button just states that the mount is active.
    tip.fun.button(105551);  // active
    return true;
  }
  if (source.is(ItemGroup::title) && Cache::playerCache().getTitleIsPossess(source.item.getItemCode())) {
    tip.fun.button(105549, [code] {  // upgrade
      EventDispatcher::dispatchEvent(EventType::TITLE_UPGRADE, {.titleCode = code});
    });
    return true;
  }
  // False tells `_getBtnParams` to go on with the usual buttons; true makes it stop.
  return false;
}

}  // namespace

// The first test that fits wins, so the special groups come before the general checks. A gift bag
// stays `TOOL_GIF` even when it is timed out, and the use type matters only for a prop that none
// of the earlier tests took.
ToolTipItem::Variant ToolTipItem::_getType(const ItemData& item) {
  using enum Variant;
  // True if the item is in at least one of the given groups.
  const auto is = [&](auto... groups) { return (ItemsUtil::is(item, groups) || ...); };
  switch (static_cast<ECategory>(item.getCategory())) {
    case ECategory::ECategoryProp:
      if (isGiftBag(item) || is(ItemGroup::vipGift, ItemGroup::specialGift)) return TOOL_GIF;
      if (is(ItemGroup::godShip)) return TOOL_GODSHIP;
      if (is(ItemGroup::equipRune)) return TOOL_EQUIP_RUNE;
      if (ItemsUtil::isTimeOutItem(item)) return TOOL_TIME_OUT_ITEM;
      return hasUseType(item, EItemUseType::EItemUseTypeCanNotUse) ? TOOL_DES : TOOL_USE;
    case ECategory::ECategoryDrug:
      if (is(ItemGroup::upgradeDrug)) return TOOL_MOUNT_DRUG;
      if (is(ItemGroup::petDrug)) return TOOL_PET_LIGHT_DRUG;
      // These drugs are only described. What is left at the end of this case gets the blocks for
      // power and attributes.
      if (is(ItemGroup::mountUpgradeDrug, ItemGroup::lifeDrug)) return TOOL_DES;
      if (item.getType() == number(EDrug::EDrugExp) || item.getType() == number(EDrug::EDrugMoreExp))
        return TOOL_DES;
      return TOOL_ATTRIBUT;
    case ECategory::ECategoryMountEquip:
      return TOOL_MOUNT_EQUIP;
    case ECategory::ECategoryPetLight:
      return TOOL_PET_LIGHT_EQUIP;
    // Covers every category without a case, so an unfamiliar item still gets its head and
    // description.
    default:
      return TOOL_DES;
  }
}

void ToolTipItem::fill(const ItemSource& source, ToolTipProvider& tip) {
  // Comes before the blocks, so that the flag is already set when they add buttons.
  followCell(source, tip);
  // There is no default: a new `Variant` needs its own case here, or its tooltip stays without
  // entries.
  switch (_getType(source.item)) {
    case Variant::TOOL_DES:
    case Variant::TOOL_TIME_OUT_ITEM:
      return _getDesData(source, tip);
    case Variant::TOOL_USE:
      return _getUseData(source, tip);
    case Variant::TOOL_ATTRIBUT:
      return _getAtrData(source, tip);
    case Variant::TOOL_GIF:
      return _getGifData(source, tip);
    case Variant::TOOL_MOUNT_EQUIP:
      return _getMountEquipData(source, tip);
    case Variant::TOOL_PET_LIGHT_EQUIP:
      return _getPetLightEquipData(source, tip);
    case Variant::TOOL_MOUNT_DRUG:
      // Both drug variants share one sequence and differ only in the block that is passed in.
      return _getDrugData(source, tip, _getMountDrugParams);
    case Variant::TOOL_PET_LIGHT_DRUG:
      return _getDrugData(source, tip, _getPetLightDrugParams);
    case Variant::TOOL_GODSHIP:
      return _getGodShipData(source, tip);
    case Variant::TOOL_EQUIP_RUNE:
      return _getEquipRuneData(source, tip);
  }
}

void ToolTipItem::followCell(const ItemSource& source, ToolTipProvider& tip) {
  // `cellData` is read without a check, so a source must have it.
  tip.isDisplayUseBtn = source.cellData->isDisplayUseBtn;
}

// Also serves timed-out items. There is no countdown here, and `_getBtnParams` reduces their
// buttons.
void ToolTipItem::_getDesData(const ItemSource& source, ToolTipProvider& tip) const {
  _getHeadItemParams(source, tip);
  _getDesParams(source, tip);
  addFoot(source, tip);
}

void ToolTipItem::_getUseData(const ItemSource& source, ToolTipProvider& tip) const {
  _getHeadItemParams(source, tip);
  // Adds nothing for an item without a time limit, so most of the sequence equals that of
  // `_getDesData`.
  _getLimitTimeParams(source, tip);
  _getDesParams(source, tip);
  addFoot(source, tip);
}

void ToolTipItem::_getAtrData(const ItemSource& source, ToolTipProvider& tip) const {
  _getHeadItemParams(source, tip);
  _getPowerParams(source, tip);
  tip.content.divider();
  _getDesParams(source, tip);
  _getAtrUseDesParams(source, tip);
  addFoot(source, tip);
}

// The two countdowns are independent, so a bag can show both, one or none. The dividers are added
// in each case.
void ToolTipItem::_getGifData(const ItemSource& source, ToolTipProvider& tip) const {
  _getHeadItemParams(source, tip);
  _getLimitTimeParams(source, tip);
  _getOpenUseTimeParams(source, tip);
  tip.content.divider();
  _getDesParams(source, tip);
  tip.content.divider();
  _getGifUseDes(source, tip);
  addFoot(source, tip);
}

// Mount equipment has button blocks of its own and does not go through `_getBtnParams`. The stored
// `use_` is therefore not needed, which lets this method be static. It has no price either.
void ToolTipItem::_getMountEquipData(const ItemSource& source, ToolTipProvider& tip) {
  _getHeadItemParams(source, tip);
  _getMountEquipParams(source, tip);
  getSrcParams(source, tip);
  _getMountEquipBtnParams(source, tip);
  _getSmeltBtnParams(source, tip);
}

// Built like the mount equipment, but without the smelt button.
void ToolTipItem::_getPetLightEquipData(const ItemSource& source, ToolTipProvider& tip) {
  _getHeadItemParams(source, tip);
  _getPetLightEquipParams(source, tip);
  getSrcParams(source, tip);
  _getPetLightEquipBtnParams(source, tip);
}

void ToolTipItem::_getDrugData(const ItemSource& source, ToolTipProvider& tip, Block drugBlock) const {
  _getHeadItemParams(source, tip);
  _getDesParams(source, tip);
  // Stands below the description, so the drug's own figures follow its text. The sequence ends
  // without the price block.
  drugBlock(source, tip);
  getSrcParams(source, tip);
  _getBtnParams(source, tip);
}

void ToolTipItem::_getGodShipData(const ItemSource& source, ToolTipProvider& tip) const {
  _getHeadItemParams(source, tip);
  _getPowerParams(source, tip);
  _getDesParams(source, tip);
  addFoot(source, tip);
}

// Ends with the buttons and not with `addFoot`, so a rune shows neither a price nor a sell button.
void ToolTipItem::_getEquipRuneData(const ItemSource& source, ToolTipProvider& tip) const {
  _getHeadItemParams(source, tip);
  _getPowerParams(source, tip);
  _getDesParams(source, tip);
  _getEquipRunePropertyData(source, tip);
  _getBtnParams(source, tip);
}

// The order is also that of the buttons: those for use are added to `tip.fun` before the one for
// selling.
void ToolTipItem::addFoot(const ItemSource& source, ToolTipProvider& tip) const {
  getSrcParams(source, tip);
  _getBtnParams(source, tip);
  _getSellParams(source, tip);
}

void ToolTipItem::_getHeadItemParams(const ItemSource& source, ToolTipProvider& tip) {
  tip.head.add([item = source.item, id = source.cellData->id] {
    pv::TextStyle limitStyle = tipStyle("text_normal1");
    // Only the line with the use limit changes its colour; the type name keeps the normal style.
    if (!item.isCanDress()) limitStyle.color = UNMET_COLOR;
    return UIPublic::newItemDescription(
        {.nameParams = {.text = item.getName(),
                        .style = {.size = PVUI::FONT_SIZE_BIG, .color = item.getNameColor()}},
         .itemCellParams = {.data = newItemCellData({.itemData = item, .id = id, .enabled = false}),
                            .isHideAmount = true},
         .vboxLabelParams = {.margin = 10,
                             .dataProvider = {{.value = _getItemTypeName(item)},
                                              {.value = item.getUseLimit(),
                                               .style = UIPublic::KeyValueStyle{.value = limitStyle}}},
                             .labelParams = {.style = {tipStyle("text_normal1")}}}});
  });
}

void ToolTipItem::_getDesParams(const ItemSource& source, ToolTipProvider& tip) {
  // Skips a section without text together with its heading, so no heading stands alone. An item
  // with a description but no usage text gets one section.
  const auto addSection = [&](int headingTextId, const std::string& markup) {
    if (markup.empty()) return;
    addHeading(tip, getString(headingTextId));
    tip.content.richText({.width = DESCRIPTION_WIDTH,
                          .text = markup,
                          .style = richTipStyle("text_normal1", PVUI::FONT_SIZE_NORMAL)},
                         INDENTED);
  };
  addSection(105516, source.info().desc);       // description
  addSection(105536, source.info().usageDesc);  // usage
}

void ToolTipItem::_getBtnParams(const ItemSource& source, ToolTipProvider& tip) const {
  // Runs before the checks, so these extra buttons do not depend on the conditions below.
  ToolTipComs::getExBtnParams(source, tip);
  if (!_isDisplayBtn(source)) return;
  // An item that cannot be used may still be worth smelting, so it drops out only if it gives no
  // mount experience.
  if (hasUseType(source.item, EItemUseType::EItemUseTypeCanNotUse) && source.info().mountExp == 0) return;
  // Sorts the item anew, because several variants and derived kinds reach this block without
  // passing their variant on.
  const bool isExpired = _getType(source.item) == Variant::TOOL_TIME_OUT_ITEM;
  const ButtonSet buttons = buttonSetOf(source, isExpired);
  // An expired item goes on only for the sake of smelting.
  if (isExpired && !buttons.smelt) return;
  if (addOwnedButton(source, tip)) return;

  // Makes the action for one button. It copies `use_` and the source instead of holding `this`, so
  // the button works without this object. The level is checked at the tap and so follows a level
  // gained meanwhile: with a use level of 50, a player at 49 gets the message and one at 50 gets
  // `use`.
  const auto useAction = [&](bool all) {
    return [use = use_, source, all] {
      const int level = source.item.getUseLevel();
      if (Cache::playerCache().getLevel() < level)
        return MsgManager::showRollTipsMsg(getString(105537, level));  // needs level %s
      use(source, all);
    };
  };
  if (buttons.use) tip.fun.button(105505, useAction(/*all=*/false));    // use
  if (buttons.useAll) tip.fun.button(105506, useAction(/*all=*/true));  // use all
  if (buttons.smelt) addSmeltButton(tip);
  // An additional button: life drugs keep the ones chosen above.
  if (source.is(ItemGroup::lifeDrug))
    tip.fun.button(105533, [] {  // settings for drugs
      openModule(ModuleType::ITEM_SETTING, {.values = ModulePage{.key = "drugSetting"}});
    });
}

void ToolTipItem::_getSellParams(const ItemSource& source, ToolTipProvider& tip) {
  // Without a sale there is neither a divider nor a price.
  if (!source.info().canSell) return;
  tip.content.divider();
  _getPriceParams(source, tip);
  // The price is also shown where the buttons are hidden; only the sell button depends on the
  // cell.
  if (_isDisplayBtn(source)) tip.fun.button(105519, [source] { sell(source); });  // sell
}
