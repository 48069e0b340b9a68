// The windows for inlaying, composing and washing.
#include "BagWindowTest.h"
#include "Tampering.h"
#include "engine/widgets/Widget.h"
#include "schema/binary/equip.h"

using namespace Protos;
using namespace standin;
using testing::ElementsAre;

namespace {

constexpr int RED_3 = 25160, RED_4 = 25180, RED_TOP = 25200, BLUE_2 = 25340;
constexpr int OUTER_ATTACK = 15, OUTER_DEFENCE = 16, HIT = 36, LIFE = 9;

// Opens the windows for inlaying, composing and washing from the bag and reads back what they list
// and cost. The helpers find cells by the name of the item's picture, so they depend on how the
// cells are nested.
class Enhancement : public BagWindowTest {
 protected:
  /// Opens a window from the panel of an item in the bag.
  void open(int itemId, std::string_view button) {
    enterAndOpenBag();
    tapItem(itemId);
    press(button);
  }
  // Climbs from the picture to the cell around it, which is what takes the tap.
  static std::string gemCell(const std::string& list, int itemId) {
    return list + "/item_" + std::to_string(itemId) + "/../../..";
  }
  void chooseGem(int itemId) {
    press(gemCell("ScrollView_2", itemId));
    dismiss();  // its card
  }
  // Returns the ids in the order of the cells. A picture is named like item_25160, so the number
  // begins after five characters.
  std::vector<int> listed(const std::string& list) {
    std::vector<int> ids;
    for (const auto& cell : find(list)->getChildren())
      ids.push_back(std::stoi(
          cell->findByName("picture")->getChildren().at(0)->getChildren().at(0)->getName().substr(5)));
    return ids;
  }
  // A tap switches a lock over: naming a row that is already locked unlocks it.
  void lock(std::initializer_list<int> rows) {
    for (const int row : rows) tap("row_" + std::to_string(row) + "/key_btn");
  }
  /// Of refining and of washing; a disabled button is a dash.
  std::string costs() {
    // For example, "0- 5" means that refining costs 0 and is disabled while washing costs 5 and is
    // enabled.
    const auto cost = [&](const char* label, const char* button) {
      return text(label) + (find<pv::Widget>(button)->isEnabled() ? "" : "-");
    };
    return cost("fefineNumNode/leftNum_text", "refine_btn") + " " +
           cost("washNumNode/rightNum_text", "wash_btn");
  }
  void giveWashingMeans() {
    give(role(), {item(IRON, 20), {Define::number(Define::EAwardType::qatRootExp), 0, 30}});
  }
};
using EnhancementScreens = Enhancement;

}  // namespace

TEST_F(EnhancementScreens, ASwordIsWornInlaidWashedAndRefined) {
  const std::int64_t sword = givePiece(ORANGE_SWORD);
  give(role(), {item(RED_GEM, 3), item(BLUE_GEM, 2), item(RED_3)});
  giveWashingMeans();
  server().dice.alwaysLow();  // every washed attribute becomes an attack of 1
  enterAndOpenBag();
  const int bare = static_cast<int>(role().actor.outAttack);
  // Measured against the attack before the sword is worn, so the sums below show what each step
  // adds.
  const auto attackGained = [&] { return std::stoi(text("property_text_4")) - bare; };

  tapItem(ORANGE_SWORD);
  press("穿戴");
  EXPECT_EQ(attackGained(), 120 + 20);

  press("hero_equip_1");
  press("镶嵌");
  chooseGem(RED_GEM);
  press("rightDown_btn");
  EXPECT_EQ(server().last<ClientReqSetGemForItem>(),
            (ClientReqSetGemForItem{.eqGuid = sword, .gemItemId = RED_GEM, .pos = 1}));
  chooseGem(BLUE_GEM);
  EXPECT_EQ(text("gem_gain"), "一品碧波石：外功防御+5");
  shoot("bag/inlay");
  press("close_btn");
  // The red gem adds 6. The blue one gives defence and does not count here.
  EXPECT_EQ(attackGained(), 120 + 20 + 6);
  EXPECT_TRUE(has("hero_equip_1/equip_gem1"));

  press("hero_equip_1");
  press("洗炼");
  shoot("bag/wash");
  // Rows 2 and 4 stay open, and each of them is washed into an attack of 1: 2 more in all.
  lock({1, 3});
  press("wash_btn");
  shoot("bag/wash_question");
  press("yes_btn");
  EXPECT_EQ(attackGained(), 120 + 20 + 6 + 2);
  shoot("bag/washed");
  // Row 3 is unlocked and row 2 locked, which leaves 1 and 2 to be refined. Each gains 1.
  lock({3, 2});
  press("refine_btn");
  press("help_btn");
  shoot("bag/refined");
  press("close_btn");
  EXPECT_EQ(attackGained(), 120 + 20 + 6 + 2 + 2);
  shoot("bag/sword");
  press("bag_btn_close");
  shoot("bag/sword_on_the_map");
}

TEST_F(Enhancement, AGemReplacesOneOfItsKindOrTakesTheFirstEmptyHole) {
  // The first hole is empty and the second has a gem of the kind that is in the bag too.
  const std::int64_t sword = givePiece(SWORD, [](Stack& piece) { piece.hole = {0, RED_GEM}; });
  give(role(), {item(RED_GEM), item(BLUE_2), item(RED_GEM_2), item(RED_3)});
  open(SWORD, "镶嵌");
  EXPECT_THAT(listed("ScrollView_2"), ElementsAre(RED_3, BLUE_2, RED_GEM_2, RED_GEM));
  EXPECT_FALSE(has("bgBtn3") || has("addBtn"));
  press("rightDown_btn");  // nothing is selected
  press(gemCell("ScrollView_2", RED_GEM));
  EXPECT_EQ(text("title_text"), "一品赤砂石");
  dismiss();
  press("rightDown_btn");  // it has that one
  EXPECT_EQ(sent<ClientReqSetGemForItem>() + sent<ClientReqChangeGemForItem>(), 0U);

  chooseGem(RED_3);
  press("bgBtn2");
  dismiss();
  chooseGem(RED_3);
  press("rightDown_btn");
  press("rightDown_btn");  // another gem has moved to that cell
  // Holes are counted from 1 in requests, so index 1 of the piece is position 2.
  EXPECT_EQ(server().last<ClientReqChangeGemForItem>(),
            (ClientReqChangeGemForItem{.eqGuid = sword, .pos = 2, .gemItemId = RED_3}));
  EXPECT_EQ(sent<ClientReqSetGemForItem>(), 0U);
  // No gem of this kind is set, so it goes into the empty first hole and the red one stays.
  chooseGem(BLUE_2);
  press("rightDown_btn");
  EXPECT_THAT(live().getHoleDataByGuid(sword), ElementsAre(BLUE_2, RED_3));
}

TEST_F(Enhancement, NoWindowShowsTheBagAsItWasBeforeALostLine) {
  givePiece(ORANGE_SWORD);
  give(role(), {item(RED_GEM, 3)});
  enterGame();
  for (const auto& [itemId, button] :
       {std::pair(ORANGE_SWORD, "镶嵌"), {ORANGE_SWORD, "洗炼"}, {RED_GEM, "comGem_btn"}, {RED_GEM, ""}}) {
    press("btn_bag");
    tapItem(itemId);
    // The empty caption stands for the panel of the item itself, with no further window opened
    // from it.
    if (*button) press(button);
    // After the new connection none of these windows may be left, or the next round could not
    // start from the bag button.
    server().drop();
    wait();
    press("快速重连", 3);
    EXPECT_FALSE(has("close_btn") || has("item_details")) << button;
  }
}

TEST_F(Enhancement, SetGemsAreUpgradedAndRemoved) {
  const std::int64_t sword = givePiece(ORANGE_SWORD, [](Stack& piece) { piece.hole = {BLUE_GEM, RED_4, 0}; });
  give(role(), {item(RED_4, 2), item(RED_TOP, 2)});
  open(ORANGE_SWORD, "镶嵌");
  // The gem in the hole and the two in the bag make three, which become one of the next grade in
  // the same hole. The blue gem has no others of its grade and gets no button.
  press("addBtn");  // only one hole has it
  EXPECT_THAT(live().getHoleDataByGuid(sword), ElementsAre(BLUE_GEM, RED_TOP, 0));
  EXPECT_FALSE(has("addBtn"));

  press("bgBtn1");
  EXPECT_EQ(text("title_text"), "一品碧波石");
  dismiss();
  // A tap on a free part of the panel takes the selection away, and with it the button for
  // removing.
  tap(find("Panel_1")->convertToWorldSpace({320, 60}));
  EXPECT_FALSE(has("demount_btn") || has("clickImg"));
  press("bgBtn1");
  dismiss();
  press("bgBtn3");
  press("demount_btn");
  EXPECT_TRUE(has("没有镶嵌宝石")) << "the empty hole is the selected one";
  press("bgBtn1");
  dismiss();
  press("demount_btn");
  EXPECT_THAT(live().getHoleDataByGuid(sword), ElementsAre(0, RED_TOP, 0));
  press("全部卸下");
  EXPECT_THAT(listed("ScrollView_2"), ElementsAre(RED_TOP, BLUE_GEM));
  EXPECT_FALSE(has("genImg"));
}

TEST_F(Enhancement, WithoutAnEmptyHoleNothingIsInlaid) {
  givePiece(SWORD, [](Stack& piece) {
    // The second hole holds 0 but is not open for gems, so the sword counts as full.
    piece.inlayCanCount = 1;
    piece.hole = {RED_GEM, 0};
  });
  give(role(), {item(BLUE_GEM)});
  open(SWORD, "镶嵌");
  chooseGem(BLUE_GEM);
  press("rightDown_btn");
  EXPECT_TRUE(has("没有空余的宝石孔"));
  EXPECT_EQ(sent<ClientReqSetGemForItem>(), 0U);
}

TEST_F(Enhancement, LocksDecideTheCostsAndTheRequests) {
  const std::int64_t sword = givePiece(ORANGE_SWORD, [](Stack& piece) {
    piece.bapList = {OUTER_ATTACK, 5, OUTER_DEFENCE, 20, HIT, 5, LIFE, 160};  // 2 and 4 are at their maximum
  });
  giveWashingMeans();
  server().dice.alwaysLow();
  open(ORANGE_SWORD, "洗炼");
  EXPECT_EQ(costs(), "0- 5");
  lock({2, 4});
  EXPECT_EQ(costs(), "0 2");
  EXPECT_TRUE(has("锁定的属性已达上限"));
  // The two locked rows are at their maximum, so the button costs nothing and only explains
  // itself.
  press("refine_btn");
  EXPECT_EQ(sent<ClientReqEqRefine>(), 0U);
  // Now all four are locked: nothing is left to wash, and refining costs 2 because rows 1 and 3
  // can still rise. The request leaves out the full rows 2 and 4.
  lock({1, 3});
  EXPECT_EQ(costs(), "2 0-");
  EXPECT_TRUE(has("rightDown_text"));
  press("refine_btn");
  EXPECT_EQ(server().last<ClientReqEqRefine>(),
            (ClientReqEqRefine{.eqGuid = sword, .count = 2, .locklist = {1, 0, 1, 0}}));
  // Two labels side by side: the value rises from 5 to 6.
  EXPECT_EQ(text("row_1/leftNum_text") + text("row_1/rightNum_text"), "56");
  EXPECT_FALSE(has("row_2/result"));
  EXPECT_EQ(text("rightNumOne_text"), "18");

  lock({2});
  press("wash_btn");
  EXPECT_THAT(text("up_text"), testing::StartsWith("是否消耗1点"));
  // The tick together with a refusal must not count, so the question comes again. Ticked and
  // accepted, it stays away at the last wash of this test.
  press("CheckBox_xuanze");
  press("no_btn");
  press("wash_btn");
  press("CheckBox_xuanze");
  press("yes_btn");
  EXPECT_THAT(server().last<ClientReqEqBaptize>().locklist, ElementsAre(1, 0, 1, 1));
  EXPECT_EQ(text("row_1/leftNum_text") + text("row_2/rightName_text"), "6外功攻击");
  lock({2});
  EXPECT_EQ(costs(), "3 0-");  // the washed one is no longer at a maximum
  lock({2});
  press("wash_btn");
  EXPECT_EQ(sent<ClientReqEqBaptize>(), 2U);
}

TEST_F(Enhancement, AWashIsShownAlsoToWhomItHasKeptWaitingTooLong) {
  givePiece(ORANGE_SWORD, [](Stack& piece) { piece.bapList = {OUTER_ATTACK, 5, HIT, 5}; });
  giveWashingMeans();
  server().dice.alwaysLow();
  open(ORANGE_SWORD, "洗炼");
  // The answer takes 13 seconds. After 11 the window can be touched again, but refining must wait
  // for the wash that is still open. After 4 more the result is there.
  server().transient<Tampering>().delayOf = [](pv::RecordRef) { return 13; };
  lock({1});
  press("wash_btn");
  press("yes_btn", 11);  // the waiting layer has gone
  press("refine_btn", 4);
  EXPECT_EQ(sent<ClientReqEqRefine>(), 0U);
  EXPECT_TRUE(has("row_2/result"));
}

TEST_F(Enhancement, MissingAttributesAreNeitherWashedNorRefined) {
  givePiece(ORANGE_SWORD, [](Stack& piece) { piece.bapList = {OUTER_ATTACK, 5, HIT, 5}; });
  giveWashingMeans();
  open(ORANGE_SWORD, "洗炼");
  EXPECT_FALSE(has("ScrollView_wash/row_3"));
  lock({2});
  press("refine_btn");
  // The piece has two attributes. For refining, the missing rows 3 and 4 are sent as 0, for
  // washing as 1, so that neither request touches them.
  EXPECT_THAT(server().last<ClientReqEqRefine>().locklist, ElementsAre(0, 1, 0, 0));
  press("wash_btn");
  press("yes_btn");
  EXPECT_THAT(server().last<ClientReqEqBaptize>().locklist, ElementsAre(0, 1, 1, 1));
  EXPECT_EQ(text("rightNumTwo_text"), "29");
}

TEST_F(EnhancementScreens, GemsAreComposedAsOftenAsTheyLast) {
  give(role(), {item(RED_GEM, 10), item(BLUE_GEM, 3), item(BLUE_2, 2), item(RED_3, 3), item(RED_TOP, 3)});
  open(RED_GEM, "合成");
  // Three gems make one of the next grade. The highest grade is not listed at all, and the blue
  // ones of which there are only two stand last.
  EXPECT_THAT(listed("ScrollView_bag"), ElementsAre(RED_3, RED_GEM, BLUE_GEM, BLUE_2));
  EXPECT_TRUE(has("gem_img_Bg_4/item_25140"));
  // Ten red gems last for 10 / 3 = 3 times, the rest being left over.
  const auto count = [&] { return text("TextField_num") + (has("gemMaxNum_text") ? " max" : ""); };
  for (const auto& [button, expected] : {std::pair{"reduce_btn", "1"},
                                         {"add_btn", "2"},
                                         {"add_btn", "3 max"},
                                         {"add_btn", "3 max"},
                                         {"reduce_btn", "2"},
                                         {"min_btn", "1"},
                                         {"max_btn", "3 max"}}) {
    // Checked before the tap: a button is grey exactly when it would not change the number.
    EXPECT_EQ(find(button)->isDiscolored(), count() == expected) << button;
    tap(button);
    EXPECT_EQ(count(), expected) << button;
  }
  shoot("bag/composition");
  // Too much is cut to the maximum, even what does not fit into an int. Text without a number
  // becomes 1, but a typed 0 stays, and composing then sends nothing.
  for (const auto& [typed, expected] :
       {std::pair{"4", "3 max"}, {"99999999999", "3 max"}, {"x", "1"}, {"-", "1"}, {"0", "0"}}) {
    typeInto("TextField_num", typed);
    EXPECT_EQ(count(), expected) << typed;
  }
  press("composition_btn");
  EXPECT_EQ(sent<ClientReqMixItems>(), 0U);

  typeInto("TextField_num", "2");
  // The tap must not select these, so the request still names the red gems.
  tap(find(gemCell("ScrollView_bag", BLUE_2))->convertToWorldSpace({55, 55}));  // too few
  press("composition_btn");
  press("composition_btn");  // the answer has cleared the selection
  EXPECT_THAT(server().received.all<ClientReqMixItems>(),
              ElementsAre(ClientReqMixItems{.itemId = RED_GEM, .maxCnt = 2}));
  shoot("bag/composition_empty");
  press(gemCell("ScrollView_bag", BLUE_GEM));
  press("gem_img_Bg_4");
  EXPECT_EQ(text("title_text"), "二品碧波石");
  dismiss();
  press("cancel_btn");
  EXPECT_TRUE(has(inBag(RED_GEM_2)));
}

TEST_F(EnhancementScreens, InlayWithoutGems) {
  // The sword comes without any gem in the bag, so the picture shows the window with an empty
  // list.
  givePiece(SWORD);
  open(SWORD, "镶嵌");
  shoot("bag/inlay_empty");
}
