/*
 * Checks the tooltips for equipment, gems, runes, guild storage, guild buffs and siege rankings
 * against a running sample game. Tests first set the answers of the query objects, which stand in
 * for other modules, then show a tooltip and read it back as joined text, as button captions or as
 * node positions. The fixture enters the game as it is constructed, so a test body starts with a
 * role in place. Worn pieces come about in two ways: the knife is really put on through the
 * server, while the saddle is merely an answer of a query. A query's answer has to be set before
 * the tooltip that reads it is shown.
 */
#include "ToolTipTest.h"
#include "app/gamebase/item/ItemCellHouse.h"
#include "app/gamebase/queries/ComponentEquipQueries.h"
#include "app/gamebase/queries/EquipmentQueries.h"
#include "app/gamebase/queries/GuildWarQueries.h"
#include "app/managers/LayerManager.h"
#include "app/modules/ToolTip/Compare/ToolTipCompareNew.h"
#include "app/modules/ToolTip/Equipment/EquipmentUtil.h"
#include "app/modules/ToolTip/Equipment/ToolTipEquipmentRune.h"
#include "app/modules/ToolTip/Equipment/ToolTipGemStone.h"
#include "app/modules/ToolTip/Guild/ToolTipGuildReward.h"
#include "app/modules/ToolTip/ToolTipSamples.h"
#include "config/Attrs.h"

using namespace ToolTipSamples;

namespace {

// The knife's own 12 attack is part of the sums expected below, so another knife would change
// them.
constexpr int knife = 21001, sword = 21011, ore = 28151, saddle = 140000001;  // the knife has 12 attack
constexpr int attack = 15, defense = 16, hit = 36;

class EquipmentTips : public ToolTipTest {
 protected:
  EquipmentTips() { enter(); }

  EquipmentQueries& equipment() { return featureQueries<EquipmentQueries>(); }

  /// Gives a knife and puts it on with the tooltip's button.
  ItemData wearKnife() {
    // The item has to come from the server's bag, because the button on the tooltip sends a real
    // request to put it on. The data returned is the copy taken while the knife was still in the
    // bag; callers use it afterwards to refer to the worn piece.
    standin::give(role(), {standin::item(knife)});
    settle();
    const ItemData inBag = ItemsUtil::toItemData(standin::bagOf(role()).stacks.back());
    show(ToolTipType::EQUIPMENT, cell(inBag));
    tap("装备");
    wait();
    return inBag;
  }
  void wearSaddle() {
    // The sample replaces the whole query object, so it has to be assigned before the single
    // answer is set. In the other order the worn saddle would be lost again.
    featureQueries<ComponentEquipQueries>() = ComponentEquipQueries::sample();
    featureQueries<ComponentEquipQueries>().getWornPiece.answer(wornSaddle);
  }
  std::vector<pv::Node::Ptr> tipsInRow() {
    // A comparing tooltip holds one row as its first child, and the row's children are the single
    // tips from left to right.
    return ToolTipManager::getCurToolTip()->getChildren().front()->getChildren();
  }

  // The uid tells this saddle apart from another one of the same code, so a comparison can see
  // whether it was handed the worn piece itself.
  const ItemData wornSaddle{Proto::Public::SPlayerItem{.uid = "7", .itemCode = saddle, .itemAmount = 1}};
};

}  // namespace

// Uses a different amount for each source, so that a source left out or counted twice shows up in
// the sum.
TEST_F(EquipmentTips, RowsAndPowerAddUpTheirSources) {
  equipment().getEquipStrenAttrAdd.answer({{attack, 5}, {defense, 2}});
  equipment().getUpgradeStarInfo.answer({{attack, 3}, {defense, 1}, {hit, 9}});
  equipment().getCurEquipCultivateAttr.answer({{attack, 100}});
  // Only the second hole takes an attribute here. The gem of level 1 in hole 1 therefore adds
  // nothing, and the one of level 4 in hole 2 adds 4 * 10 = 40 to hit.
  equipment().getHoleAttr = [](int, int hole) { return hole == 2 ? hit : 0; };
  equipment().getGemAttrAddByTHL = [](int, int, int level) { return level * 10; };
  // Holes 1 to 4 are open and later ones are not. The rune in the fifth place of the extras is
  // thus expected to read as a closed hole.
  equipment().getRuneInfo = [](int, int hole) { return EquipmentQueries::RuneHole{hole < 5 ? 1 : 2, hit}; };
  equipment().getRuneAttrInfo = [](int, int hole, int level) { return hole * 100 + level; };

  // Of the rune codes, 0 is an empty hole, 999 and the knife's 21001 are no runes and also read as
  // empty, and 28231 counts in hole 2. Its +202 is 2 * 100 + 2, from the hole and the rune's
  // level.
  const auto piece = item(knife, 1, R"({"strengthen":"2","e_s":1,"e_e_h1":{"e_e_l":1},"e_e_h2":{"e_e_l":4},
                                        "e_rune":[0,28231,999,21001,28231]})");
  show(ToolTipType::EQUIPMENT, piece);
  EXPECT_TRUE(has("柴刀 +2"));
  // The attack row shows 12 + 3 from the stars as 15, with the strengthening's 5 beside it.
  // Defense has no base value, so its row starts from the star's 1.
  EXPECT_EQ(content(),
            "基础属性 外功攻击 15 外功防御 1 强化 +5 强化 +2 "
            "符文属性 未镶嵌 疾风符文 未镶嵌 未镶嵌 未开启 未开启 命中值 +202");
  // The joined text lists the rune's value last, so only the height on screen proves that it
  // stands in the row of its rune.
  EXPECT_NEAR(find("疾风符文")->screenRect().y, find("+202")->screenRect().y, 0.5);
  // Attack is 12 + 5 + 3 + 100 = 120, defense 2 + 1 = 3 and hit 9 + 40 = 49. The rune's 202 is not
  // part of the power.
  EXPECT_EQ(EquipmentUtil::getFightingVal(piece),
            propCfgsReader::getPower({{attack, 120}, {defense, 3}, {hit, 49}}));
}

// The stars depend on the maximum and on the piece's own count: 5 of 5 shows them, 6 of 5 or a
// maximum of 0 does not. A negative count or extras that cannot be parsed still leave the stars in
// place.
TEST_F(EquipmentTips, StarsShowOnlyWithinTheirMaximum) {
  const struct {
    int most;
    const char* extras;
    bool shown;
  } cases[] = {{5, "", true},
               {5, R"({"e_s":5})", true},
               {5, R"({"e_s":6})", false},
               {0, "", false},
               {5, R"({"e_s":-3,"e_rune":7})", true},
               {5, "[not JSON", true}};
  for (const auto& [most, extras, shown] : cases) {
    equipment().getHightestStarByPCL.answer(most);
    show(ToolTipType::EQUIPMENT, item(knife, 1, extras));
    const auto tip = std::static_pointer_cast<ToolTipBase>(ToolTipManager::getCurToolTip());
    EXPECT_EQ(tip->getComponentByKey("stars") != nullptr, shown) << most << extras;
  }
}

TEST_F(EquipmentTips, AWornPieceOffersTheFunctionsThatTheLevelHasOpened) {
  const ItemData worn = wearKnife();
  ASSERT_TRUE(EquipmentUtil::isEquipDressing(worn));
  const auto inRolePanel = cell(worn, {.cellType = ItemCellType::PLAYER_ROLE_PACK});

  // The same worn piece gets no buttons from a cell of another type, from a cell without a type,
  // or from the bare data of the role panel's cell. It takes the role panel's cell itself.
  for (const std::any& source :
       {std::any(cell(worn)), std::any(cell(worn, {})), std::any(inRolePanel->getData())}) {
    show(ToolTipType::EQUIPMENT, source);
    EXPECT_EQ(buttons(), "");
  }
  show(ToolTipType::EQUIPMENT, inRolePanel);
  EXPECT_EQ(buttons(), "强化");

  standin::raiseToLevel(role(), 30);
  wait(2.5);  // the level-up view takes all touches
  // A cell's extra button is expected after the functions that the level has opened.
  inRolePanel->setExBtn({{"卸下"}});
  show(ToolTipType::EQUIPMENT, inRolePanel);
  EXPECT_EQ(buttons(), "强化 升星 培养 精炼 附魔 镶嵌 卸下");
  // Empties the record of events, so that the check below sees what the tap alone has sent.
  heard();
  tap("镶嵌");
  EXPECT_EQ(heard(), "equipment:#6");
}

TEST_F(EquipmentTips, AFunctionIsExplainedOnceItIsOpen) {
  equipment() = EquipmentQueries::sample();
  // A new role has not opened this function, so the tooltip stays away and a notice appears
  // instead.
  show(ToolTipType::EQUIPMENT_INFO, EquipmentQueries::Function::embed);
  EXPECT_FALSE(isShown());
  waitFor("该功能尚未开启");

  standin::raiseToLevel(role(), 30);
  wait();
  show(ToolTipType::EQUIPMENT_INFO, EquipmentQueries::Function::embed);
  EXPECT_TRUE(has("全身宝石"));
}

TEST_F(EquipmentTips, LaddersRunFromTheOwnLevelToTheHighest) {
  equipment() = EquipmentQueries::sample();
  // The highest gem level is 12, so a ladder from 11 has two steps, and one from 13 is empty but
  // still shows without an error.
  show(ToolTipType::GEMSTONE, GemLadder{.index = 3, .level = 11});
  EXPECT_EQ(content(), "十一级金色宝石 十二级金色宝石 外功防御 +198 外功防御 +228");
  show(ToolTipType::GEMSTONE, GemLadder{.level = 13});
  EXPECT_EQ(content(), "");
  show(ToolTipType::GEMSTONE, GemLadder{.index = 6, .showGray = true});
  EXPECT_TRUE(content().starts_with("一级紫色宝石 二级"));

  show(ToolTipType::EQUIPMENT_RUNE, RuneLadder{.level = 10, .runeName = "风", .active = true});
  EXPECT_EQ(head(), "10级风 已激活:  10级风 外功攻击  +120");
  // Without a level the ladder starts at 1, and without the flag it reads as not active.
  show(ToolTipType::EQUIPMENT_RUNE, RuneLadder{.runeName = "风"});
  EXPECT_TRUE(head().starts_with("1级风 未激活:  1级风  2级风"));
}

TEST_F(EquipmentTips, TheWornPieceStandsLeftWithoutButtons) {
  wearSaddle();
  show(ToolTipType::COMPAREWITHCUR, cell(item(saddle)));
  const auto tips = tipsInRow();
  ASSERT_EQ(tips.size(), 2u);
  // The gap between the tips is 7 units in the tooltip's own scale, so it has to be multiplied by
  // that scale to compare screen positions.
  EXPECT_NEAR(tips[0]->screenRect().right() - 7 * ToolTipManager::getCurToolTip()->getScale(),
              tips[1]->screenRect().x, 0.01);
  EXPECT_EQ(textsOf("headNode[1]/../funNode"), "");
  EXPECT_NE(textsOf("headNode[2]/../funNode"), "");

  const auto middle = [](const pv::Node::Ptr& tip) {
    // The point lies near one corner of the tip, away from its edges, and not at the centre that
    // the name suggests.
    const pv::Rect area = tip->screenRect();
    return pv::Point{area.x + 100, area.y + area.height - 20};
  };
  // A tap on the offered piece keeps the tooltip, while one on the worn piece closes it. The
  // pointers in tips keep the nodes alive, so they can still be asked after that.
  tap(middle(tips[1]));
  EXPECT_TRUE(tips[1]->isRunning());
  tap(middle(tips[0]));
  EXPECT_FALSE(tips[1]->isRunning());
}

TEST_F(EquipmentTips, TheOlderComparisonShowsLooksLikeMountEquipment) {
  featureQueries<ComponentEquipQueries>() = ComponentEquipQueries::sample();
  // Level 3 in the extras is displayed as the fourth stage; the worn look from the sample is at
  // the third.
  const ItemData offered = item(ItemGroup::fashionEquip, 1, R"({"je_ln":3})");
  show(ToolTipType::COMPARE, cell(offered));
  EXPECT_LT(find("三阶流苏剑穗")->screenRect().x, find("四阶流苏剑穗")->screenRect().x);
  EXPECT_EQ(textsOf("三阶流苏剑穗/../../../funNode"), "");
  EXPECT_TRUE(has("1200"));
  tap("捐献");
  EXPECT_FALSE(isShown());
}

TEST_F(EquipmentTips, AnItemWithoutACounterpartStandsAlone) {
  wearSaddle();
  // This ore names the very tooltip being shown as its own tip type, and must still produce a
  // single tip.
  const ItemData asksForComparison(item(ore).getData(), {.tipType = ToolTipType::ToolTipGuildStorage});
  for (const ItemData& alone : {wornSaddle, item(ore), asksForComparison}) {
    show(ToolTipType::ToolTipGuildStorage, cell(alone));
    EXPECT_EQ(tipsInRow().size(), 1u) << alone.getName();
  }
  // An empty list of elements is allowed and gives a tooltip of no size.
  show(ToolTipType::COMPARENEW, std::vector<CompareElement>{});
  EXPECT_EQ(ToolTipManager::getCurToolTip()->getContentSize(), pv::Size{});
}

TEST_F(EquipmentTips, AChatLinkIsComparedWithTheOwnPieceOfItsType) {
  // Nothing is worn yet, so the link's sword stands alone. With the knife on, the link comes left
  // and the own piece right, the reverse of the bag's comparison, and neither has a button for
  // putting on.
  show(ToolTipType::EQUIP_COMP_TIP, cell(item(sword))->getData());
  EXPECT_TRUE(has("紫电剑"));
  EXPECT_FALSE(has("柴刀"));

  wearKnife();
  show(ToolTipType::EQUIP_COMP_TIP, cell(item(sword)));
  EXPECT_LT(find("紫电剑")->screenRect().x, find("柴刀")->screenRect().x);
  EXPECT_FALSE(has("装备"));
}

TEST_F(EquipmentTips, AnEstateCellHasItsButtonOnce) {
  int stored = 0;
  auto house = newItemCellHouse({.x = 100, .y = 900, .item = item(ore)},
                                {.btnTipText = "存入", .btnClick = [&] { ++stored; }});
  LayerManager::add2WindowLayer(house);
  run(0.4);
  // The second round would find the caption twice if each tap added the button to the cell again.
  for (int times = 1; times <= 2; ++times) {
    tap(pv::Point{100, 900});
    wait();
    EXPECT_EQ(buttons(), "存入");
    tap("存入");
    wait();
    EXPECT_EQ(stored, times);
  }

  // These two kinds need a cell as their source; bare item data shows nothing of the ore.
  for (const auto kind : {ToolTipType::HOUSE_TIP, ToolTipType::ToolTipGuildStorage}) {
    show(kind, item(ore));
    EXPECT_FALSE(has("熟铁"));
  }
}

TEST_F(EquipmentTips, GuildBuffsReplaceTheLineForNone) {
  show(ToolTipType::ToolTipGuildBuff, NoInput{});
  EXPECT_TRUE(has("尚未占领任何据点"));
  // The bonus arrives as "5%" and the tooltip puts the plus sign in front.
  featureQueries<GuildWarQueries>().getGuildBuff.answer({{"渡口", "攻击", "5%"}});
  show(ToolTipType::ToolTipGuildBuff, NoInput{});
  EXPECT_TRUE(content().starts_with("帮会增益 渡口：攻击 +5% 对战场"));
}

TEST_F(EquipmentTips, ASiegeRankingShowsNamesLiterallyAndToleratesShortRows) {
  // The first title is empty and adds no text. The second row has no value for the second title,
  // which appears all the same. Markup in a player's name stays plain text.
  show(ToolTipType::ToolTipGuildReward,
       SiegeRanking{.titles = {{"", 120}, {"击败", 100}}, .rows = {{"<b>石头", "3"}, {"柳"}}});
  EXPECT_EQ(content(), "<b>石头 击败 3 柳 击败");
}
