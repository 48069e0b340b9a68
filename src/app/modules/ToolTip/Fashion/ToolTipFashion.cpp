/*
 * Builds the tooltip of a fashion look. The cell's place first gives the upgrade and enchant
 * levels; from these come two attribute sums, one of base and upgrade, one of enchanting, and both
 * feed the power, the title and the rows. The preview, the source of the item and the buttons
 * follow. The order of the calls in `fill` is the order on screen, and the look's own button is
 * added before the extra ones of the cell.
 */
#include "app/modules/ToolTip/Fashion/ToolTipFashion.h"

#include "app/common/GameDefConfig.h"
#include "app/common/langReader.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/queries/FashionQueries.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Player/Pack/PackCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/ToolTip/Equipment/AttrSum.h"
#include "app/modules/ToolTip/Equipment/EquipmentComs.h"
#include "app/modules/ToolTip/Equipment/EquipmentUtil.h"
#include "app/modules/ToolTip/Fashion/FashionEvents.h"
#include "app/modules/ToolTip/Fashion/FashionPreview.h"
#include "config/Attrs.h"

using namespace EquipmentComs;
using langReader::getString;

namespace {

constexpr int enchantText = 103507, activateText = 103513, wearText = 103518;

struct Levels {
  int upgrade = 0, enchant = 0;
};

const FashionQueries& fashion() { return featureQueries<FashionQueries>(); }

// Finds the player's own look by type and model, not by item code, so items that share a model
// count as the same look.
std::optional<FashionQueries::Illusion> getOwnedLook(const ItemSource& look) {
  return fashion().getIllusionByModelId(look.info().type, look.info().modelId);
}

Levels getLevels(const ItemSource& look) {
  using enum ItemCellType;
  // The preview of a perfected look takes the highest upgrade level and leaves the enchant count
  // at 0.
  if (look.isIn(FASHION_UPGRADE_PERFECTED)) return {.upgrade = fashion().getHightestUpgradeLv()};
  // An item in chat carries its levels in its own data; the player's looks are not consulted.
  if (look.isIn(EQUIPMENT_CHAT_PANEL))
    return {EquipmentUtil::getLevelOf(look.item, "f_level"), EquipmentUtil::getLevelOf(look.item, "f_swnum")};
  if (look.isIn(PLAYER_BACK_PACK) || look.isIn(FASHION_ILLUSION) || look.isIn(FASHION_UPGRADE_SELECTED))
    if (const auto owned = getOwnedLook(look)) return {owned->level, owned->swallowNum};
  // Other places, and looks the player doesn't own, show the bare item with both levels at 0.
  return {};
}

// A career fixed by the item wins over the sender's. If both are missing the result is empty, and
// the preview falls back to the player's own figure.
std::optional<int> getPreviewCareer(const ItemSource& look) {
  if (look.info().career != 0) return look.info().career;
  return look.cellData->exData.senderCareer;
}

// Adds to the title just the levels above 0. With upgrade 3 and enchant 2 both texts stand in one
// pair of brackets; with 0 and 2 only the enchant text does; with 0 and 0 the title stands alone.
std::string getAttributeTitle(const Levels& levels) {
  const auto title =
      formatText("<font style={color='#ffff00'}>%s</font>", getString(105507));  // base attributes
  const auto upgraded = getString(103514, levels.upgrade);                       // raise by %s levels
  const auto enchanted = getString(103515, levels.enchant);                      // enchanted %s times
  if (levels.upgrade > 0 && levels.enchant > 0) return title + formatText("（%s，%s）", upgraded, enchanted);
  if (levels.upgrade > 0) return title + formatText("（%s）", upgraded);
  if (levels.enchant > 0) return title + formatText("（%s）", enchanted);
  return title;
}

// Drops attributes of zero or less, so they neither get a row nor count towards the power.
std::vector<AttrValue> positive(const AttrSum& sum) {
  auto attributes = sum.list();
  std::erase_if(attributes, [](const AttrValue& attribute) { return attribute.value <= 0; });
  return attributes;
}

/// What enchanting adds stands in a second column.
void addAttributeRows(const AttrSum& own, const std::optional<AttrSum>& enchanted, ToolTipEntries& content) {
  // One column gets a minimum width of 280. With enchanting the first shrinks to 120 to make room
  // for the second, of 145.
  const pv::Color color = PVUI::getColorType("text_normal1");
  UIPublic::VBoxLabelParams rows{
      .margin = 5, .minWidth = enchanted ? 120.0 : 280.0, .labelParams = {.margin = 6}};
  UIPublic::VBoxLabelParams bonuses{.margin = 5, .minWidth = 145, .labelParams = {.margin = 6}};
  for (const AttrValue& attribute : positive(own)) {
    const int type = attribute.type;
    rows.dataProvider.push_back(
        newRow(GameDefConfig::getAttribute(type) + "：", GameDefConfig::getAttrText(attribute), color));
    // Both columns get their row in the same pass and for the same type, so they stay level. The
    // bonus is looked up by type even if it is 0.
    if (enchanted)
      bonuses.dataProvider.push_back(
          newRow("+", GameDefConfig::getAttrText({type, (*enchanted)[type]}), color));
  }
  if (enchanted)
    content.vBoxLabelContainer({.margin = 15, .dataProvider = {rows, bonuses}}, CENTERED);
  else
    content.vBoxLabel(rows, CENTERED);
}

void openBeside(ModuleType moduleType) { openModule(moduleType, {.closeOthers = false}); }

/// Empty for a look that can't be obtained from here.
std::function<void()> getObtainAction(FashionOffer::Obtain how, int itemCode) {
  switch (how) {
    case FashionOffer::Obtain::recharge:
      return [] {
        openBeside(ModuleType::RECHARGE);
        // The tab is switched after the module has been asked to open, since the event is meant
        // for the recharge screen.
        EventDispatcher::dispatchEvent(EventType::RECHARGE_SWITCH_TABBAR, {.tabBarIndex = 2});
      };
    case FashionOffer::Obtain::quickShop:
      return
          [itemCode] { EventDispatcher::dispatchEvent(EventType::MALL_QUICK_SHOP, {.itemCode = itemCode}); };
    case FashionOffer::Obtain::vip:
      return [] { openBeside(ModuleType::VIP); };
    case FashionOffer::Obtain::activity:
      return [] { MsgManager::showRollTipsMsg(getString(103546)); };  // won in activities
    default:
      return {};
  }
}

// The buttons for enchanting and wearing have no action: they only close the tooltip.

void addIllusionButton(const ItemSource& look, const FashionOffer& offer, ToolTipProvider& tip) {
  // The flags are tested in order of rank and the first match decides: hidden, ready to activate,
  // ready to enchant, already active, and last the way to obtain the look. A look that was
  // activated but has run out falls through to that last case.
  const int code = look.item.getItemCode();
  if (offer.isHideBtn) return;
  if (offer.canActive) {
    addButton(tip, activateText, [code] {
      // The bag is searched at the click, not when the tooltip is built, so a look that has left
      // the bag meanwhile does nothing.
      const auto inBag = Cache::packCache().backPackCache.getItemsByCode(code);
      if (!inBag.empty()) dress(inBag.front());
    });
  } else if (offer.canEnchantment) {
    if (Cache::packCache().getBagAmount(code) > 0) return addButton(tip, enchantText);
    MsgManager::showRollTipsMsg("uid expected!");
    // With no copy in the bag to enchant with, the whole tooltip is called off.
    tip.isCancelled = true;
  } else if (offer.hasActived && !offer.isOverTime) {
    const auto usingModel = fashion().getUsingModel(look.info().type);
    // There is no button if this look is the one in use, or if no look of the type is in use.
    if (usingModel && *usingModel != look.info().modelId) addButton(tip, wearText);
  } else if (const auto obtain = getObtainAction(offer.btnType, code)) {
    addButton(tip, activateText, obtain);
  }
}

void addBagButton(const ItemSource& look, ToolTipProvider& tip) {
  const auto owned = getOwnedLook(look);
  // Enchanting needs an owned look with a negative `leftTime` and an item whose `effectEx` is 0.
  // Otherwise the button dresses the item, which covers both a look not yet owned and one with a
  // time limit.
  if (owned && owned->leftTime < 0 && look.info().effectEx == 0)
    addButton(tip, enchantText);
  else
    addButton(tip, activateText, [item = look.item] { dress(item); });
}

}  // namespace

void ToolTipFashion::fill(const ItemSource& source, ToolTipProvider& tip) {
  const ItemRow& info = source.info();
  const Levels levels = getLevels(source);
  const auto config = fashion().getFashionAttrByModelId(source.item);
  const auto own = AttrSum(config.attrs).add(fashion().getUpgradeInfoByLv(info.type, levels.upgrade));
  // Enchanting builds on the base attributes alone; what the upgrade adds is not part of it.
  const auto enchanted = AttrSum().add(config.attrs, levels.enchant);

  tip.head.label(
      {.text = info.name, .style = {.size = PVUI::FONT_SIZE_BIG, .color = source.item.getNameColor()}});

  const std::string count =
      formatText("%s：%d/%d", getString(enchantText), levels.enchant, config.maxSwallon);
  // The lambda holds copies of the item and the text, so it doesn't depend on the locals of this
  // call.
  tip.content.add([item = source.item, count] {
    const auto line = [](const std::string& text) {
      return PVUI::newLabel({.text = text, .style = tipStyle("text_normal1")});
    };
    return newIconRow(item, line(GameDefConfig::getEquipDesc(item.getType())), line(count));
  });
  // The enchant bonus goes into a copy of `own`, because the rows below still need the sum without
  // it.
  tip.content.power(propCfgsReader::getPower(positive(AttrSum(own).add(enchanted.list()))));
  tip.content.add([item = source.item, career = getPreviewCareer(
                                           source)] { return newFashionPreview(item.getItemInfo(), career); },
                  CENTERED);
  tip.content.richText(
      {.width = 280, .text = getAttributeTitle(levels), .style = richTipStyle("text_normal2")});
  // At enchant count 0 the sum is passed as empty, which gives the single wide column instead of a
  // column of zeros.
  addAttributeRows(own, levels.enchant > 0 ? std::optional(enchanted) : std::nullopt, tip.content);
  ToolTipComs::getSrcParams(source, tip);

  const auto& offer = source.cellData->exData.fashionOffer;
  if (source.isIn(ItemCellType::FASHION_ILLUSION) && offer) addIllusionButton(source, *offer, tip);
  if (source.isIn(ItemCellType::PLAYER_BACK_PACK)) addBagButton(source, tip);
  ToolTipComs::getExBtnParams(source, tip);
}
