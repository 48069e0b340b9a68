// The bag pages, the role panel and the two detail panels, from the finger through the stand-in's rules.
#include "BagWindowTest.h"

#include "Tampering.h"
#include "app/gamebase/item/ItemDetails.h"
#include "app/managers/ModuleManager.h"
#include "app/modules/Hero/HeroCache.h"
#include "app/modules/Player/Pack/CharacterSelector.h"
#include "app/modules/Player/PlayerEvents.h"
#include "app/modules/Player/PlayerModule.h"
#include "engine/scene/Scene.h"
#include "engine/widgets/ScrollView.h"
#include "rules/Knights.h"
#include "schema/binary/chat.h"
#include "schema/binary/equip.h"
#include "schema/binary/lifeskill.h"

using namespace Protos;
using namespace standin;
using Cache::playerCache;

namespace {

using BagPages = BagWindowTest;
using RolePanel = BagWindowTest;
using ItemPanels = BagWindowTest;
using BagScreens = BagWindowTest;

constexpr int SHEN = 1011, QIAO = 1014, TITLE_TOKEN = 28121;
constexpr int LOCKED_CHEST = 28184, VIP_GIFT = 28213;

}  // namespace

TEST_F(BagPages, TabsFilterAndATapNamesTheItemInItsCell) {
  // A page has 18 cells, so the nineteenth helmet already begins the second page and the jade is
  // seen only after turnPage.
  for (int piece = 0; piece < 19; ++piece) givePiece(HELMET);
  give(role(), {item(JADE, 12), item(POTION, 2), item(BOAT)});
  enterAndOpenBag();
  EXPECT_TRUE(has("bag_PageView/LV.5"));
  EXPECT_FALSE(has(inBag(JADE)));
  turnPage();
  EXPECT_EQ(text("bag_page_1"), "2");
  EXPECT_TRUE(has("bag_PageView/12"));
  tapItem(JADE);
  EXPECT_EQ(text("title_text"), "碎玉");
  tap("title_text");  // only a tap beside the panel closes it
  EXPECT_TRUE(has("item_details"));
  dismiss();
  // The point lies within the jade's picture, so the highlight must surround the cell that was
  // tapped and not a neighbour.
  EXPECT_TRUE(find("highlight")->screenRect().contains(find(inBag(JADE))->convertToWorldSpace({40, 40})));
  tap(pv::Point{650, 260});  // an empty cell
  EXPECT_FALSE(has("highlight") || has("title_text"));

  // Each tab must show its own set and none of the other items, and must begin at its first page
  // although the second was open before.
  const std::pair<std::string, std::set<int>> shown[]{
      {"装备", {HELMET}}, {"其他", {POTION, BOAT}}, {"材料", {JADE}}};
  for (const auto& [tab, items] : shown) {
    press("bag_goods_bg/" + tab);
    EXPECT_EQ(text("bag_page_1"), "1");
    for (const int itemId : {HELMET, JADE, POTION, BOAT})
      EXPECT_EQ(has(inBag(itemId)), items.contains(itemId)) << tab;
  }
  // Arrives while the tab of materials is open: the gem joins that tab at once, the filter stays,
  // and no mark for new items appears yet.
  give(role(), {item(RED_GEM)});
  wait();
  EXPECT_TRUE(has(inBag(RED_GEM)));
  EXPECT_FALSE(has(inBag(HELMET)) || has("new_sprite"));

  press("bag_btn_close");
  // Opening the window again drops the filter, so the helmets are back. The mark is now due, but
  // on the gem's own cell on the second page and not on the first page.
  press("btn_bag");
  EXPECT_TRUE(has(inBag(HELMET)));
  EXPECT_FALSE(has("new_sprite"));
  turnPage();
  EXPECT_TRUE(has(inBag(RED_GEM) + "/../../new_sprite"));
}

TEST_F(BagPages, ThePageStaysWhileItHasItems) {
  // The helmets fill the 18 cells of the first page, which leaves the book and the token alone on
  // the second. Using the book keeps that page alive with one item; using the token empties it,
  // and the window falls back to page 1.
  for (int piece = 0; piece < 18; ++piece) givePiece(HELMET);
  give(role(), {item(BOOK), item(TITLE_TOKEN)});
  enterAndOpenBag();
  turnPage();
  for (const auto& [itemId, page] : {std::pair{BOOK, "2"}, {TITLE_TOKEN, "1"}}) {
    tapItem(itemId);
    press("leftDown_btn");
    EXPECT_EQ(text("bag_page_1"), page);
  }
}

TEST_F(BagPages, AFingerOnItsWayDoesNotOpenWhatHasJustArrived) {
  give(role(), {item(JADE)});
  enterAndOpenBag();
  // Remembers where the jade is, because the helmet will push it out of this place.
  const pv::Point place = find(inBag(JADE))->convertToWorldSpace({40, 40});
  givePiece(HELMET);
  waitFor(inBag(HELMET));
  // Without this the first round below could pass merely because the tap hit nothing.
  ASSERT_TRUE(find(inBag(HELMET))->hitTest(place));
  // The first tap comes right after the cell has changed and must open nothing. The same tap after
  // a pause opens the helmet.
  for (const bool opens : {false, true}) {
    tap(place);
    wait();
    EXPECT_EQ(has("equip_details"), opens);
  }
}

TEST_F(BagPages, WhatExceedsTheLastPageIsLeftOut) {
  enterAndOpenBag();
  std::vector<CommEquipData> stacks;
  // Stacks 648 to 650 are jade. 648 = 36 x 18 is the last cell of the last page, so exactly one of
  // the three may be shown.
  for (int guid = 1; guid <= 650; ++guid) stacks.push_back(stack(guid, guid < 648 ? SABRE : JADE));
  pushPage(0, stacks);
  wait();
  find<pv::ScrollView>("bag_PageView")->jumpToPercentHorizontal(100);
  tapItem(JADE);  // throws if there are several
  EXPECT_TRUE(has("item_details"));
}

TEST_F(BagPages, OtherPagesOfTheWindowShowThePanelAlone) {
  raiseToLevel(role(), 40);
  enterGame();
  ask(EventType::PLAYER_OPEN_VIEW, {.index = EventType::PlayerOpenView::SKILLS});
  ask(EventType::PLAYER_OPEN_VIEW, {.index = EventType::PlayerOpenView::BAG});
  press("btn_repair");
  EXPECT_FALSE(has("bag_PageView") || has("shield_bg"));
  // The tab has no index at level 40 and gets index 5 at level 100. Callers must be ready for
  // nullopt, and an index kept from before a change of level can be out of date.
  EXPECT_EQ(PlayerModule::getTabBarIndex("godhoodRole"), std::nullopt);
  playerCache().setLevel(100);
  EXPECT_EQ(PlayerModule::getTabBarIndex("godhoodRole"), 5);
}

TEST_F(BagPages, RefusalsFloatButATipWithoutATypeDoesNot) {
  give(role(), {item(SWORD)});
  enterGame();
  push(ServerSendTipMsg{.tipMsg = "无声", .type = -1});
  wait(0.1);
  EXPECT_FALSE(has("无声"));
  // The role has not been raised here, so a sword for level 30 is refused, and this refusal has to
  // be seen.
  ask(EventType::EQUIPMENT_TAKEON_EQUIP, {.guid = live().getGuidByUid(SWORD)});
  EXPECT_TRUE(has("30级才能穿戴"));
}

TEST_F(RolePanel, WhatIsWornChangesAttributesPowerAndFigure) {
  give(role(), {item(SWORD), item(ROBE)});
  // A look of the role's own, different from 0, which must come back when the robe is taken off.
  role().actor.clothes = 3;
  enterAndOpenBag();
  press("bag_btn_close");
  // Reads what the map shows, not the panel: the weapon's number and the clothes' number. They are
  // 2 and 4 with both pieces on, 0 and 3 without them.
  const auto looks = [&] {
    const auto& onMap = playerCache().getEntityInfo().weapons;
    return std::pair(onMap.at(Define::number(Define::PropActor::P_WEAPON)),
                     onMap.at(Define::number(Define::PropActor::P_CLOTHES)));
  };
  press("btn_bag");
  const std::string attack = text("property_text_4"), power = text("hero_xiuwei");
  // The child nodes are kept for comparison: the figure counts as changed when they are no longer
  // the same.
  const auto bareFigure = find("bag_interior/hero_node[1]")->getChildren();

  for (const int itemId : {SWORD, ROBE}) {
    tapItem(itemId);
    press("穿戴");
    EXPECT_FALSE(has(inBag(itemId)));
  }
  EXPECT_EQ(text("hero_equip_1/equip_level_text"), "LV.30");
  EXPECT_TRUE(has("hero_equip_1/equip_gem0"));
  EXPECT_EQ(text("property_text_4"), std::to_string(role().actor.outAttack));
  EXPECT_NE(text("property_text_4"), attack);
  // The label has other text before the number, so only its end is compared.
  EXPECT_THAT(text("hero_xiuwei"), testing::EndsWith(std::to_string(role().actor.fightValue)));
  EXPECT_NE(text("hero_xiuwei"), power);
  EXPECT_EQ(looks(), std::pair(2, 4));
  EXPECT_NE(find("bag_interior/hero_node[1]")->getChildren(), bareFigure);

  // The sword sits in slot 1 and the robe in slot 3. With both off, the power must read exactly as
  // at the start, so nothing of their bonus may stay behind.
  for (const char* slot : {"hero_equip_1", "hero_equip_3"}) {
    press(slot);
    press("卸下");
  }
  EXPECT_TRUE(has(inBag(SWORD)) && has("hero_equip_1/empty"));
  EXPECT_EQ(text("hero_xiuwei"), power);
  EXPECT_EQ(looks(), std::pair(0, 3));
}

TEST_F(RolePanel, AKnightWearsItsOwnPiecesAndTheNextPanelIsThePlayers) {
  enterGame(demoRole());
  press("btn_bag");
  // Taken before the knight gets the sabre, for the comparison below.
  const std::int64_t power = Cache::heroCache().getKnight(SHEN)->fightValue;
  press("selector/沈鸥生");
  EXPECT_TRUE(has("hero_equip_1/empty"));
  tapItem(SABRE);
  press("穿戴");
  // The request carries the id of the knight who is selected; for the player it is 0, as checked
  // further down.
  EXPECT_EQ(server().last<ClientTakeOnEquip>().id, SHEN);
  EXPECT_TRUE(has("hero_equip_1/item_21001"));
  EXPECT_GT(Cache::heroCache().getKnight(SHEN)->fightValue, power);
  EXPECT_THAT(text("hero_xiuwei"),
              testing::EndsWith(std::to_string(Cache::heroCache().getKnight(SHEN)->fightValue)));
  constexpr int RING = 21009;
  tapItem(RING);
  press("穿戴");
  EXPECT_TRUE(has("沈鸥生到35级才能穿戴")) << "the player has reached it";

  press("bag_btn_close");
  ask(EventType::PLAYER_OPEN_VIEW, {});  // without the request that the bag button adds
  EXPECT_TRUE(has("hero_equip_2/item_21112"));
  EXPECT_TRUE(has("selector/汀上客/../palyer_item_bg"));
  tapItem(SWORD);
  press("穿戴");
  EXPECT_EQ(server().last<ClientTakeOnEquip>().id, 0);

  // From here the server no longer answers a request for someone's pieces, so both panels must be
  // filled from what the client has kept.
  server().ignore<ClientGetUserEquip>();
  for (const auto& [name, sword] : {std::pair("沈鸥生", SABRE), {"汀上客", SWORD}}) {
    press(std::string("selector/") + name);
    press("hero_equip_1");
    EXPECT_EQ(text("equip_details/title_text"), srditemReader::getItemConfig(sword)->name) << "known already";
    dismiss();
  }
}

TEST_F(RolePanel, BalancesAndLevelsFollowWhatComesWhileItIsOpen) {
  constexpr int POUCH = 50151201;
  give(demoRole(), {item(POUCH)});
  // Noted before the pouch is used, since the gain itself is not fixed here but only that there is
  // one.
  const auto bound = demoRole().actor.bindYB;
  enterGame(demoRole());
  press("btn_bag");
  PVUI::itemUseView(PVUI::ownedItem(*live().getItemDataByUid(POUCH)));
  press("使用");
  EXPECT_GT(role().actor.bindYB, bound);
  EXPECT_EQ(text("bag_bind_text"), std::to_string(role().actor.bindYB));
  // Both rows of the selector change while the window is open. The knight's new level follows from
  // the experience, so the expected text is taken from the server's own record of him.
  addKnightExperience(role(), SHEN, 100'000);
  raiseToLevel(role(), 41);
  wait();
  EXPECT_EQ(text("selector/汀上客/../role_level"), "LV 41");
  EXPECT_EQ(text("selector/沈鸥生/../role_level"), "LV " + std::to_string(findKnight(role(), SHEN)->level));
}

TEST_F(RolePanel, APieceBelongsToTheOneWhoWasToldToWearIt) {
  enterGame(demoRole());
  press("btn_bag");
  press("selector/沈鸥生");
  tapItem(SABRE);
  // Answers take half a second, and meanwhile the selection moves on to another knight and then to
  // the player. The sabre must still end up with the knight who was selected when the button was
  // pressed.
  server().transient<Tampering>().delayOf = [](pv::RecordRef) { return 0.5; };
  press("穿戴");
  press("selector/乔百味");
  press("selector/汀上客");
  wait(2);
  EXPECT_EQ(live().getEquipData(SHEN).at(Define::ETIMETYPE::itWeapon).wItemId, SABRE);
  EXPECT_TRUE(live().getEquipData(QIAO).empty());
  // The player's nine pieces are untouched, though his panel was the open one when the answer
  // came.
  EXPECT_EQ(live().getEquipData().size(), 9u);
  EXPECT_FALSE(has("hero_equip_1/empty"));
}

TEST_F(RolePanel, DamagedPiecesAreRepairedOneAfterAnother) {
  raiseToLevel(role(), 40);
  give(role(), {coins(1000)});
  // A repair costs 2 coins for each missing point: (100 - 40) x 2 = 120 for the sabre and (100 -
  // 50) x 2 = 100 for the robe. The helmet is whole and has no price.
  wear(role(), givePiece(SABRE, [](Stack& piece) { piece.dura = 40; }));
  wear(role(), givePiece(ROBE, [](Stack& piece) { piece.dura = 50; }));
  wear(role(), givePiece(HELMET));
  enterAndOpenBag();
  press("btn_repair");
  EXPECT_EQ(text("hero_equip_1/repair_text"), "120");
  // A whole piece does nothing in this mode: neither its details open nor is a request sent.
  press("hero_equip_2");
  EXPECT_FALSE(has("equip_details") || has("hero_equip_2/repair_bg"));
  EXPECT_EQ(sent<ClientReqRepairPlayerEquipent>(), 0U);

  press("hero_equip_1");
  EXPECT_EQ(server().last<ClientReqRepairPlayerEquipent>().part, 1);
  // 1000 - 120 = 880. The mode stays on, and the one price that is left is the robe's.
  EXPECT_EQ(text("bag_gold_text"), "880");
  EXPECT_EQ(text("repair_text"), "100");
  // A tap on the shield leaves the mode without paying for the robe.
  press("shield_bg");
  EXPECT_FALSE(has("repair_bg") || has("shield_bg"));

  press("btn_repair");
  // This was the last damaged piece, so the mode ends by itself.
  press("hero_equip_3");
  EXPECT_FALSE(has("repair_bg") || has("shield_bg"));
  press("bag_btn_close");
  push(ServerRepRepairPlayerEquipment{});  // finds no panel
}

TEST_F(RolePanel, NobodyPaysForTheRepairOfAPieceThatHeDoesNotSeeYet) {
  raiseToLevel(role(), 40);
  give(role(), {coins(1000)});
  wear(role(), givePiece(SABRE, [](Stack& piece) { piece.dura = 90; }));
  givePiece(SWORD, [](Stack& piece) { piece.dura = 10; });
  enterAndOpenBag();
  // With answers two seconds late, the panel still shows the sabre at (100 - 90) x 2 = 20 coins
  // while the sword is already on its way to the slot.
  server().transient<Tampering>().delayOf = [](pv::RecordRef) { return 2; };
  tapItem(SWORD);
  press("穿戴");
  press("btn_repair");
  EXPECT_EQ(text("hero_equip_1/repair_text"), "20");
  // Agreed to at a price of 20, this must not pay for the sword, whose repair costs (100 - 10) x 2
  // = 180. After the wait the purse is still full and the right price is shown, and the next press
  // pays it: 1000 - 180 = 820.
  press("hero_equip_1");
  wait(3);
  EXPECT_EQ(role().actor.coin, 1000U);
  EXPECT_EQ(text("hero_equip_1/repair_text"), "180");
  press("hero_equip_1");
  EXPECT_EQ(role().actor.coin, 820U);
}

TEST_F(RolePanel, WhoTakesOffGemsWithAPieceIsToldSo) {
  constexpr int CAPE = 21007;
  raiseToLevel(role(), 40);
  wear(role(), givePiece(CAPE, [](Stack& piece) { piece.hole.front() = RED_GEM; }));
  const std::int64_t other = givePiece(CAPE);
  enterAndOpenBag();
  // The second cape has no gem, so the message can only be about the one that comes off.
  wear(role(), other);
  waitFor("换下的晚照披风还镶着宝石，卸下来能再用");
}

TEST_F(RolePanel, ThePopOutListsAllAttributesUntilTheNextTouch) {
  // The hit rate is kept in hundredths of a percent, so 1550 reads 15.5%, while the critical value
  // is shown as the plain number.
  setProperties(role(), {{Define::PropertyIndex::P_HITRATE, 1550}, {Define::PropertyIndex::P_CRIT, 1234}});
  enterAndOpenBag(1);
  EXPECT_EQ(text("property_text_8"), "15.5%");
  // Four places spread over the window; the list is opened anew for each, and wherever the finger
  // lands it must close.
  for (const pv::Point touch : {pv::Point{660, 643}, {100, 470}, {470, 950}, {375, 20}}) {
    press("btn_propert_explain");
    EXPECT_EQ(text("text_14") + " " + text("text_17"), "15.5% 1234");
    // std::stoi throws on a label without a number, so an empty label fails here as well.
    for (int talent = 1; talent <= 6; ++talent)
      EXPECT_GE(std::stoi(text("propert_panel/text_" + std::to_string(talent))), 10);
    tap(touch);
    EXPECT_FALSE(has("propert_panel")) << touch.y;
  }
}

TEST_F(RolePanel, TheSelectorCreatesFurtherRowsAtItsEnd) {
  enterAndOpenBag();
  const auto list = find<pv::ScrollView>("ScrollView");
  std::vector<CharacterSelector::Entry> entries;
  for (int id = 0; id < 12; ++id) entries.push_back({id, "侠" + std::to_string(id), "Icon/Head/1108.png"});
  CharacterSelector selector;
  int chosenRow = 0;
  // The callback holds a reference to the local chosenRow, so it must not be called once this test
  // has ended.
  selector.attach(list, [&](int row, int) { chosenRow = row; });
  selector.setEntries(entries, 0);
  // A row is 115 high: 10 x 115 = 1150 at first, and 12 x 115 = 1380 when dragging to the end has
  // brought the other two.
  EXPECT_EQ(list->getInnerContainerSize().height, 1150);
  for (int drags = 0; drags < 4; ++drags) drag({110, 760}, {110, 1150});
  wait(2);
  EXPECT_EQ(list->getInnerContainerSize().height, 1380);
  press("侠11");
  // Rows are counted from 1, so the entry with id 11 is row 12.
  EXPECT_EQ(chosenRow, 12);
  press("bag_btn_close");
}

TEST_F(ItemPanels, APieceOffersWhatFitsIt) {
  const std::int64_t orange = givePiece(ORANGE_SWORD, [](Stack& piece) { piece.hole[1] = RED_GEM; });
  const std::int64_t unwashed = givePiece(NECKLACE, [](Stack& piece) { piece.bapList = {15, 0}; });
  const std::int64_t gold = givePiece(AMULET), purple = givePiece(SWORD), plain = givePiece(SABRE);
  const std::int64_t lasting = givePiece(SABRE, [](Stack& piece) { piece.dura = 0xffff; });
  enterGame();
  // Looks the uid up by the guid at the time of the call, when the client already has the bag.
  const auto owned = [](std::int64_t guid) { return PVUI::ownedPiece(*live().getItemUidByGuid(guid)); };
  using enum PVUI::EquipMode;
  // The gold amulet comes twice. A record written by hand with its guid gets no buttons, while the
  // record that ownedPiece makes for the same piece gets all that fit.
  const struct {
    PVUI::EquipRecord record;
    PVUI::EquipMode mode;
    std::string buttons;
  } cases[] = {
      {owned(plain), wear, "穿戴"},
      {owned(plain), none, ""},
      {owned(purple), takeOff, "镶嵌卸下"},
      {owned(unwashed), wear, "镶嵌穿戴"},
      {{.wItemId = AMULET, .guid = gold, .inlayCanCount = 4}, wear, ""},
      {owned(gold), wear, "套装洗炼镶嵌穿戴"},
      {owned(orange), wear, "洗炼镶嵌穿戴"},
  };
  for (const auto& each : cases) {
    PVUI::equipBtnClick(each.record, each.mode);
    std::string buttons;
    // The captions are collected in this order, so the expected strings above must keep it too.
    for (const std::string caption : {"套装", "洗炼", "镶嵌", "穿戴", "卸下"})
      if (has("equip_details/" + caption)) buttons += caption;
    // The difference of the pointers is the index of the case, which names it when the check
    // fails.
    EXPECT_EQ(buttons, each.buttons) << &each - cases;
  }
  EXPECT_EQ(text("equip_type") + text("equip_type_name") + text("naijiuMinNum_text"), "武器：剑100/100");
  EXPECT_EQ(text("ScrollView_equipThree/row_2/num_text"), "+6");
  EXPECT_TRUE(has("row_3/xianshi_text"));
  // A durability of 0xffff is no number to show: the panel says that the piece never wears out.
  PVUI::equipBtnClick(owned(lasting), wear);
  EXPECT_EQ(text("naijiuMinNum_text"), "永不磨损");
  PVUI::equipBtnClick(owned(orange), wear);
  const auto attributes = find<pv::ScrollView>("ScrollView_equipOne");
  EXPECT_LE(attributes->getInnerContainerSize().height, attributes->getContentSize().height)
      << "all are seen";
  EXPECT_EQ(find("LvNum_text")->getColor(), PVUI::getColorType("qua_red")) << "the player's level is too low";
  // The level is already checked on this side: the panel closes with a message and no request goes
  // out.
  press("穿戴");
  EXPECT_TRUE(has("需要35级"));
  EXPECT_FALSE(has("equip_details"));
  EXPECT_EQ(sent<ClientTakeOnEquip>(), 0U);

  // Stores the record that the call below shows, since that one is given the mode alone. The order
  // must stay.
  PVUI::setEquipUpdataInfo(owned(gold));
  PVUI::equipBtnClick(none);
  // The same button opens the list of the set and closes it again.
  for (const bool isShown : {true, false}) {
    press("up_btn");
    EXPECT_EQ(has("suitNode"), isShown);
  }
  PVUI::showItemPreview(UNKNOWN);
  EXPECT_FALSE(has("title_text"));
}

TEST_F(ItemPanels, EachKindOfItemHasItsAction) {
  give(role(), {item(TRAVEL_BAG, 2), item(FRAGMENT, 4), item(TITLE_TOKEN, 2), item(JADE)});
  enterAndOpenBag();
  // Tells whether the button was enabled and leaves no panel open. An enabled button is really
  // pressed, so a call can change the bag, and the order of the checks below matters.
  const auto isOffered = [&](int itemId, const std::string& caption) {
    tapItem(itemId);
    EXPECT_EQ(text("left_text"), caption);
    const bool isEnabled = find<pv::Widget>("leftDown_btn")->isEnabled();
    isEnabled ? press("leftDown_btn") : dismiss();
    return isEnabled;
  };
  EXPECT_FALSE(isOffered(FRAGMENT, "合成秘籍"));
  // 4 + 6 = 10 fragments: four were too few, and the request now names all ten.
  give(role(), {item(FRAGMENT, 6)});
  wait();
  EXPECT_TRUE(isOffered(FRAGMENT, "合成秘籍"));
  EXPECT_EQ(server().last<ClientReqMixItems>(), (ClientReqMixItems{.itemId = FRAGMENT, .maxCnt = 10}));
  EXPECT_TRUE(isOffered(BOOK, "研习"));
  // The same item a second time: its caption has changed and the button is disabled, because the
  // press before has taught it.
  EXPECT_FALSE(isOffered(BOOK, "已学会"));
  EXPECT_TRUE(isOffered(TITLE_TOKEN, "使用"));
  EXPECT_TRUE(has("获得了称号：护村人"));
  EXPECT_FALSE(isOffered(TITLE_TOKEN, "已拥有"));
  tapItem(JADE);
  EXPECT_FALSE(has("leftDown_btn"));
  dismiss();
  EXPECT_TRUE(isOffered(TRAVEL_BAG, "使用"));
  // Both bags go in one request.
  EXPECT_EQ(server().last<ClientBatchUse>().count, 2);
  EXPECT_EQ(text("bag_gold_text"), "1000");
}

TEST_F(ItemPanels, OnlyWhatTheBagCanUseOffersIt) {
  constexpr int TIGER_TALLY = 28211;
  enterAndOpenBag();
  for (const ItemRow& row : srditemReader::all()) {
    if (row.isEquipment() || row.giftCost > 0) continue;
    // The panel is opened from the item's id alone, before the role has one. The item is given
    // only if the panel offers its use, and then the use must not be refused.
    PVUI::itemUseView({.isHave = true, .wItemId = row.id});
    if (!has("使用")) continue;
    give(role(), {item(row.id)});
    press("使用");
    EXPECT_FALSE(has("这件物品不能直接使用")) << row.name;
  }
  PVUI::itemUseView({.isHave = true, .wItemId = TIGER_TALLY});
  EXPECT_FALSE(has("使用")) << "a card for a mount is no drug";
}

TEST_F(ItemPanels, WhatCostsIngotsIsNeverOpenedUnasked) {
  give(role(), {item(LOCKED_CHEST, 11), item(VIP_GIFT, 5), ingots(300), boundIngots(50)});
  enterAndOpenBag();
  // The refusal comes first. That no request has been sent in the second round either shows that
  // it had no effect.
  for (const char* answer : {"取消", "确定"}) {
    tapItem(LOCKED_CHEST);
    press("使用");
    // 11 chests at 20 ingots each are 220. Of 300 ingots 80 remain, and the 50 bound ones are not
    // touched.
    EXPECT_TRUE(has("一共要花费220元宝，现在打开吗？"));
    EXPECT_EQ(sent<ClientBatchUse>(), 0U);
    press(answer);
  }
  EXPECT_EQ(server().last<ClientBatchUse>().count, 11);
  EXPECT_EQ(text("bag_yuanbao_text"), "80");
  EXPECT_EQ(text("bag_bind_text"), "50");

  tapItem(VIP_GIFT);
  press("使用");
  // For this gift a number is asked first, so the count of requests stays at the one for the
  // chests.
  EXPECT_TRUE(has("quantity"));
  EXPECT_EQ(sent<ClientBatchUse>(), 1U);
}

TEST_F(ItemPanels, AsManyChestsAreOpenedAsThePurseAllows) {
  give(role(), {item(LOCKED_CHEST, 11), ingots(110)});
  enterAndOpenBag();
  tapItem(LOCKED_CHEST);
  press("使用");
  // 110 ingots pay for five chests at 20 each, so the question names 100 and not 220. Six of the
  // chests and 10 ingots remain.
  EXPECT_TRUE(has("一共要花费100元宝，现在打开吗？"));
  press("确定");
  EXPECT_EQ(bagOf(role()).count(LOCKED_CHEST), 6);
  EXPECT_EQ(role().actor.YB, 10);
}

TEST_F(ItemPanels, ADoubleTapDoesNotAnswerTheQuestionThatItOpens) {
  give(role(), {item(LOCKED_CHEST, 11), ingots(300)});
  enterAndOpenBag();
  tapItem(LOCKED_CHEST);
  // Both buttons are measured first, because they are not on the screen at the same time when it
  // matters.
  const pv::Rect use = find("leftDown_btn")->screenRect();
  press("使用");
  const pv::Rect yes = find("确定")->screenRect();
  press("取消");
  // A point where the two buttons overlap: halfway between the right edge of the first and the
  // left edge of the second, and five units inside both along the other axis.
  const pv::Point onBoth{(use.right() + yes.x) / 2, std::max(use.y, yes.y) + 5};
  ASSERT_TRUE(use.contains(onBoth) && yes.contains(onBoth));
  tapItem(LOCKED_CHEST);
  tap(onBoth);
  // Much shorter than the usual pause, so the second tap lands on the question as soon as it has
  // opened.
  run(0.2);
  tap(onBoth);
  wait();
  EXPECT_EQ(sent<ClientBatchUse>(), 0U);
  // After a pause the same button does count, so the question was still open and had only passed
  // over the hasty tap.
  press("确定");
  EXPECT_EQ(sent<ClientBatchUse>(), 1U);
}

TEST_F(ItemPanels, OfADrugOnlyAsManyAreTakenAsHelp) {
  give(role(), {item(POTION, 3)});
  enterAndOpenBag(1);
  // Only 20 points are missing and one drug restores 300, so one of the three is enough. At full
  // health the next use is refused and two remain.
  setProperty(role(), Define::PropertyIndex::P_HP, role().actor.maxHp - 20);
  wait();
  tapItem(POTION);
  EXPECT_TRUE(has("恢复300点气血。"));
  press("使用");
  EXPECT_TRUE(has("你用了1个金创药"));
  EXPECT_EQ(text("property_text_1"), std::to_string(role().actor.maxHp));
  tapItem(POTION);
  press("使用");
  EXPECT_TRUE(has("现在用不着金创药"));
  EXPECT_EQ(bagOf(role()).count(POTION), 2);
}

TEST_F(ItemPanels, APillTellsWhatItGaveAndThePanelFollows) {
  constexpr int PILL = 28201;
  give(role(), {item(PILL, 2)});
  enterAndOpenBag(1);
  const auto attack = role().actor.outAttack;
  const auto power = role().actor.fightValue;
  tapItem(PILL);
  press("使用");
  EXPECT_TRUE(has("你用了2个洗髓丹：外功攻击+4，外功防御+4"));
  EXPECT_EQ(text("property_text_4"), std::to_string(attack + 4));
  // The power rises by 8, which is the gain of 4 in attack and 4 in defence together.
  EXPECT_THAT(text("hero_xiuwei"), testing::EndsWith(" " + std::to_string(power + 8)));

  // A change that comes without any item must reach the open panel too.
  setProperty(role(), Define::PropertyIndex::P_HP, 7);
  wait();
  EXPECT_EQ(text("property_text_1"), "7");
}

TEST_F(ItemPanels, NoRequestNamesAnotherItemThanTheOneShown) {
  const std::int64_t sabre = givePiece(SABRE);
  give(role(), {item(POTION), item(TONIC)});
  enterAndOpenBag();
  tapItem(SABRE);
  givePiece(SWORD);  // takes the sabre's cell
  wait();
  press("穿戴");
  EXPECT_EQ(server().last<ClientTakeOnEquip>().guid, sabre);

  tapItem(POTION);
  // The drug is gone while its panel is open. The press must close the panel without a request,
  // and the tonic that is left must not be used in its place.
  take(role(), {item(POTION)});
  wait();
  press("使用");
  EXPECT_FALSE(has("item_details"));
  EXPECT_EQ(sent<ClientUseItem>(), 0U);

  // Two stacks of the same item differ only in guid and amount, so the request must name the
  // second one with its own 5.
  pushPage(0, {stack(1, POTION, 2), stack(2, POTION, 5)});
  wait();
  press(inBag(POTION) + "[2]/../..");
  press("使用");
  EXPECT_EQ(server().last<ClientBatchUse>(), (ClientBatchUse{.guid = 2, .count = 5}));
}

TEST_F(ItemPanels, AnItemOfAnotherSchoolIsNotUsed) {
  // An item made for this test, meant for a school that the role does not belong to.
  writeTable("items/test.json", R"([{"id": 9001, "name": "峨眉丹", "itemType": 17, "school": 3}])");
  enterAndOpenBag();
  pushPage(0, {stack(1, 9001)});
  wait();
  tapItem(9001);
  EXPECT_TRUE(has("item_school_text"));
  // The button is offered all the same; pressing it gives the reason and sends nothing.
  press("使用");
  EXPECT_TRUE(has("门派或性别不符"));
  EXPECT_EQ(sent<ClientUseItem>(), 0U);
}

TEST_F(BagScreens, Full) {
  enterGame(demoRole());
  press("btn_bag");
  shoot("bag/full");
  press("btn_propert_explain");
  shoot("bag/attributes");
  press("btn_repair");
  shoot("bag/repair");
  press("shield_bg");
  for (const auto& [itemId, name] : {std::pair{AMULET, "gold"}, {SABRE, "plain"}}) {
    tapItem(itemId);
    shoot(std::string("bag/details_") + name);
    dismiss();
  }
  tapItem(AMULET);
  press("up_btn");
  shoot("bag/details_set");
  dismiss();
  press("hero_equip_7");
  shoot("bag/details_worn");
  PVUI::showItemPreview(SWORD);
  shoot("bag/details_preview");
  // These records claim ownership through isHave, so the panels are drawn as for owned items
  // without anything being put into the bag.
  PVUI::itemUseView({.isHave = true, .wItemId = RED_GEM, .count = 2});
  shoot("bag/details_gem");
  PVUI::itemUseView({.isHave = true, .wItemId = 25400});
  shoot("bag/details_top_gem");
  PVUI::itemUseView({.isHave = true, .wItemId = BOOK});
  shoot("bag/details_book");
  dismiss();
  press("selector/沈鸥生");
  turnPage();
  shoot("bag/knight");
}

TEST_F(BagScreens, Empty) {
  // Set before the game is entered, so that the window is laid out for the tall screen from the
  // start.
  pv::setWinSize({750, 1624});
  enterAndOpenBag(1);
  shoot("bag/empty");
  press("bag_btn_close");
  // Opened as a module and not by the bag button, which gives the panel without the bag beside it.
  ModuleManager::open(ModuleType::PLAYER);
  shoot("bag/panel_alone");
}
