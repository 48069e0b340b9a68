/*
 * Checks the tooltips of fashion pieces, of the list of replacements for a slot and of the drugs
 * that upgrade looks, pets and mounts. The type of the cell and the offer attached to it decide
 * what a tooltip shows, and the query objects supply levels, models and counts. The fixture turns
 * the interesting events into short texts, so a test can tap a button and compare what heard()
 * returns. Reading that record also empties it, so each check covers just the taps since the last
 * one.
 */
#include "ToolTipTest.h"
#include "app/gamebase/queries/FashionQueries.h"
#include "app/gamebase/queries/MountQueries.h"
#include "app/gamebase/queries/PetQueries.h"
#include "app/modules/Player/Pack/PackEvents.h"
#include "app/modules/ToolTip/Fashion/FashionEvents.h"
#include "app/modules/ToolTip/Fashion/ToolTipFashionView.h"
#include "app/modules/ToolTip/ToolTipSamples.h"
#include "config/Attrs.h"
#include "schema/binary/bag.h"

using namespace ToolTipSamples;
using enum ItemCellType;

namespace {

constexpr int dress = 12101001, tassel = 160000001;
constexpr int attack = 15, defense = 16;

class FashionTips : public ToolTipTest {
 protected:
  FashionTips() {
    enter();
    using namespace EventType;
    // The text gives the amount and the number of target values, so "use 4/1" means four pieces
    // for one target.
    note(PACK_ITEM_USE,
         [](const auto& use) { return formatText("use %d/%d", use.amount, use.values.size()); });
    note(PACK_ITEM_DRESS,
         [](const auto& wear) { return formatText("dress %d", wear.itemData.getItemCode()); });
    note(MALL_QUICK_SHOP, [](const auto& buy) { return formatText("buy %d", buy.itemCode); });
    note(RECHARGE_SWITCH_TABBAR, [](const auto& tab) { return formatText("tab %d", tab.tabBarIndex); });
  }

  FashionQueries& fashion() { return featureQueries<FashionQueries>(); }
  void showOffer(const FashionOffer& offer) {
    // The cell gets its own copy of the offer, so callers may pass a temporary.
    show(ToolTipType::FASHION, cell(item(dress), {.cellType = FASHION_ILLUSION,
                                                  .fashionOffer = std::make_shared<FashionOffer>(offer)}));
  }
  /// The tooltip's one button, and the events that a tap on it sends.
  std::string pressButton() {
    // The joined captions serve as the name of the button, which works because these tooltips have
    // one button at most. A tap that sends nothing leaves the caption and a trailing space.
    const std::string caption = buttons();
    if (caption.empty()) return "";
    tap("funNode/" + caption);
    return caption + " " + heard();
  }
};

}  // namespace

TEST_F(FashionTips, TheCellDecidesUpgradeAndEnchantment) {
  // Defense is 0 and must not get a row.
  fashion().getFashionAttrByModelId.answer({.attrs = {{attack, 10}, {defense, 0}}, .maxSwallon = 9});
  fashion().getUpgradeInfoByLv = [](int, int level) { return std::vector<AttrValue>{{attack, level * 5}}; };
  fashion().getHightestUpgradeLv.answer(20);
  fashion().getIllusionByModelId.answer(FashionQueries::Illusion{.level = 1, .swallowNum = 2});

  const struct {
    std::optional<ItemCellType> cellType;
    int enchanted, attackInAll;
    // The cell type selects the source of the levels. No type uses neither: 10. The bag uses the
    // owned look: 10 + 1 * 5 = 15, and two enchantments of 10 add 20. The perfected preview takes
    // the highest level: 10 + 20 * 5 = 110. The chat reads the item's extras, where level -4
    // counts as none and the text "3" as three enchantments: 10 + 30.
    const char* rows;
  } cases[] = {
      {std::nullopt, 0, 10, " 外功攻击： 10"},
      {PLAYER_BACK_PACK, 2, 35, "（升级1级，附灵2次） 外功攻击： 15 + 20"},
      {FASHION_UPGRADE_PERFECTED, 0, 110, "（升级20级） 外功攻击： 110"},
      {EQUIPMENT_CHAT_PANEL, 3, 40, "（附灵3次） 外功攻击： 10 + 30"},
  };
  for (const auto& [cellType, enchanted, attackInAll, rows] : cases) {
    show(ToolTipType::FASHION,
         cell(item(dress, 1, R"({"f_level":-4,"f_swnum":"3"})"), {.cellType = cellType}));
    EXPECT_EQ(content(), formatText("时装 附灵：%d/9 %d 基础属性%s 获取途径 限时活动", enchanted,
                                    propCfgsReader::getPower({{attack, attackInAll}}), rows));
  }

  // A billion enchantments of 10 each would exceed an int, so the bonus is expected to stop at
  // 2147483647 instead of wrapping round.
  show(ToolTipType::FASHION,
       cell(item(dress, 1, R"({"f_swnum":1000000000})"), {.cellType = EQUIPMENT_CHAT_PANEL}));
  EXPECT_NE(content().find("10 + 2147483647"), std::string::npos) << content();
}

TEST_F(FashionTips, TheOfferChoosesTheButton) {
  using enum FashionOffer::Obtain;
  // A model other than the dress's own, so that an owned dress can still offer to be worn.
  fashion().getUsingModel.answer(1);
  // Hiding wins over everything else. An owned look offers wearing, whatever its way of obtaining,
  // until its time is over; then it is activated the same way as a look not owned. The recharge
  // way sends two events, the opening of the module and the choice of a tab.
  const std::pair<FashionOffer, const char*> cases[] = {
      {{.isHideBtn = true, .canActive = true}, ""},
      {{.canActive = true}, "激活 "},  // none in the bag
      {{.hasActived = true, .btnType = vip}, "穿戴 "},
      {{.hasActived = true, .isOverTime = true, .btnType = vip}, "激活 vip:"},
      {{.btnType = recharge}, "激活 recharge:, tab 2"},
      {{.btnType = quickShop}, "激活 buy 12101001"},
      {{.btnType = none}, ""},
  };
  for (const auto& [offer, outcome] : cases) {
    showOffer(offer);
    EXPECT_EQ(pressButton(), outcome);
  }

  // Now the dress is the look in use, and the button for wearing goes away.
  fashion().getUsingModel.answer(ItemData(dress).getItemInfo().modelId);
  showOffer({.hasActived = true});
  EXPECT_EQ(buttons(), "");
}

TEST_F(FashionTips, ActivatingAndEnchantingNeedTheItemInTheBag) {
  // Enchanting needs the uid of a piece in the bag. Without one no tooltip appears and the message
  // is shown instead.
  showOffer({.canEnchantment = true});
  EXPECT_FALSE(has("锦绣华裳"));
  waitFor("uid expected!");

  standin::give(role(), {standin::item(dress)});
  wait();
  showOffer({.canEnchantment = true});
  EXPECT_EQ(pressButton(), "附灵 ");
  // When both are possible, activating comes before enchanting, and the event carries the piece
  // found in the bag.
  showOffer({.canActive = true, .canEnchantment = true});
  EXPECT_EQ(pressButton(), "激活 dress 12101001");
}

TEST_F(FashionTips, InTheBagALookOwnedForGoodIsEnchanted) {
  // A time left of -1 stands for a look owned for good, which can be enchanted. A look with 60
  // left is activated again.
  for (const auto& [leftTime, caption] : {std::pair{-1, "附灵"}, {60, "激活"}}) {
    fashion().getIllusionByModelId.answer(FashionQueries::Illusion{.leftTime = leftTime});
    show(ToolTipType::FASHION, cell(item(dress)));
    EXPECT_EQ(buttons(), caption);
  }
}

TEST_F(FashionTips, TheReplacementListFollowsTheBagAndClosesWhenEmpty) {
  const auto shownPieces = [&] {
    const auto tip = std::static_pointer_cast<ToolTipBase>(ToolTipManager::getCurToolTip());
    // The list also holds cells without an item, so only those with data are counted.
    return std::ranges::count_if(tip->getComponentByKey("equipList")->getChildren(), [](const auto& node) {
      return static_cast<ItemCell&>(*node).getItemData() != nullptr;
    });
  };
  const auto change = [&](std::size_t pieces) {
    // The answer has to change before the event is sent, because the event is what makes an open
    // list ask again.
    fashion().getReplaceEquipItem.answer(std::vector(pieces, ItemData(tassel)));
    EventDispatcher::dispatchEvent(EventType::PACK_INFO, {});
  };
  const FashionSlot slot{.fashionType = 14, .pos = 1};

  // Nine pieces are one more than the list shows.
  change(9);
  show(ToolTipType::ToolTipFashionView, slot);
  EXPECT_EQ(shownPieces(), 8);
  EXPECT_TRUE(has("暂时无法穿戴"));
  fashion().canDressPosition.answer(true);
  change(3);
  EXPECT_EQ(shownPieces(), 3);
  EXPECT_TRUE(has("该部位可以穿戴"));

  // An empty bag closes the open list, and asking for the list again does not bring it up.
  change(0);
  EXPECT_FALSE(has("可替换的装备"));
  show(ToolTipType::ToolTipFashionView, slot);
  EXPECT_FALSE(has("可替换的装备"));
}

TEST_F(FashionTips, OutsideAPanelADrugOpensItsScreen) {
  // The type key of the upgrade becomes the part after the colon in the fashion drug's event; the
  // other two drugs have fixed screens.
  fashion().getUpgradeInfoByType.answer(FashionQueries::Upgrade{.fashionTypeKey = "wing"});
  for (const auto& [group, opened] : {std::pair{ItemGroup::fashionUpgradeDrug, "fashion:wing"},
                                      {ItemGroup::fashionPetUpgradeDrug, "pet:petUpgrade"},
                                      {ItemGroup::mountDrug, "fashion:mount"}}) {
    show(ToolTipType::ToolTipUpgradeDrug, cell(item(group)));
    tap("使用");
    EXPECT_EQ(heard(), opened);
  }
}

TEST_F(FashionTips, InAPanelADrugIsFedWhileUsesAreLeft) {
  // The drugs fed here are never put into the role's bag and their targets are made up, so the
  // server must not act on the requests.
  server().ignore<Protos::ClientUseItem>();
  server().ignore<Protos::ClientBatchUse>();
  DrugInfo info;
  const auto panel =
      std::make_shared<FeedingPanel>(FeedingPanel{.getDrugInfo = [&](const ItemData&) { return info; },
                                                  .getDrugCanUseNum = [](const ItemData&) { return 4; }});
  const auto feed = [&](ItemGroup group, const char* button) {
    show(ToolTipType::ToolTipUpgradeDrug,
         cell(item(group, 6), {.cellType = MOUNT_EQUIP_PANEL, .feedingPanel = panel}));
    tap(button);
    return heard();
  };
  featureQueries<MountQueries>().getDrugInfo = [&](const ItemData&) { return info; };
  featureQueries<MountQueries>().getDrugCanUseNum.answer(1);

  info = {.minStage = 3};
  EXPECT_EQ(feed(ItemGroup::fashionPetUpgradeDrug, "使用"), "");
  waitFor("宠物达到3阶才能使用");
  // No uses are left, as the count left today keeps its default while the daily allowance is 5.
  info = {.todayCanUseNum = 5};
  EXPECT_EQ(feed(ItemGroup::mountDrug, "使用"), "");
  waitFor("今日的使用次数已用完");

  // Only a mount drug is sent without a target.
  info = {.todayLeftNum = 2, .todayCanUseNum = 5};
  EXPECT_EQ(feed(ItemGroup::fashionUpgradeDrug, "使用"), "");
  EXPECT_EQ(feed(ItemGroup::fashionPetUpgradeDrug, "使用"), "");
  // The mount drug goes out as the whole stack of 6 with no target, although the panel would allow
  // 4.
  EXPECT_EQ(feed(ItemGroup::mountDrug, "全部使用"), "use 6/0");

  // With targets known, using all is cut from 6 to the panel's 4, while plain use sends a single
  // piece.
  fashion().getUpgradeInfoByType.answer(FashionQueries::Upgrade{.itemUid = "8"});
  featureQueries<PetQueries>().getPetInfo.answer(PetQueries::Pet{.uid = "9"});
  EXPECT_EQ(feed(ItemGroup::fashionUpgradeDrug, "全部使用"), "use 4/1");
  EXPECT_EQ(feed(ItemGroup::fashionPetUpgradeDrug, "使用"), "use 1/1");
}
