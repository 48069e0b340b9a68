// What the estate's buildings and errands offer.
#include "EstateTest.h"
#include "Tampering.h"
#include "app/gamebase/mvc/Layout.h"
#include "app/modules/Hero/HeroCache.h"
#include "app/modules/Player/PlayerCache.h"
#include "engine/files/Json.h"
#include "engine/widgets/LoadingBar.h"

using namespace Protos;
using namespace standin;
using Define::EVILLAHOUSETYPE;

namespace {

constexpr int GROCERY = 3;
constexpr int SHEN = 1011, QI = 1012, MO = 1013, QIAO = 1014, CEN = 1015, DUAN = 1018;
constexpr int SCRAP = 20123, WROUGHT_IRON = 28151, PEONY = 30430003;

// Plays with one window at a time and looks at three things: the texts on show, the role's money,
// and how many requests of a type the server received. The last tells a refusal by the client,
// which sends nothing, from one by the server.
class EstateWindows : public EstateTest {
 protected:
  /// Opens the window of a building from its menu on the map.
  void openDetails(EVILLAHOUSETYPE kind, int level) {
    // The building is added before the client enters, so it is on the map from the start. The role
    // arrives near `SLOT`, where the building can be tapped.
    own(kind, level);
    enterAt({ESTATE, 14, 27});
    tapBuilding(number(kind));
    press("btn_villa_plaint");
    wait();
  }
  template <class Request>
  std::size_t sent() {
    return server().received.all<Request>().size();
  }
  std::int64_t money(Define::PropActor kind = Define::PropActor::P_COIN) { return getProperty(role(), kind); }
};

}  // namespace

TEST_F(EstateWindows, TheGroceryTakesWhatItShowsAndGivesWhatItOffers) {
  give(role(), {coins(5000)});
  openDetails(EVILLAHOUSETYPE::grocery, 1);
  // The goods on offer are read from the client and their price from the table, so the test holds
  // whatever the shop offers.
  const int itemId = Cache::villaCache().getVillaGroceryData().item.front();
  const auto goods = villaconfig::findBuilding(GROCERY)->copper.items.at(itemId);
  EXPECT_EQ(text("goods/row_1/price"), "售价" + std::to_string(goods.moneyCount));
  // The point is kept, because the button is gone after the purchase and the second tap must hit
  // the same spot.
  const pv::Point place = middleOf("goods/row_1/btn_buy");
  tap(place);
  wait(1);
  tap(place);  // once more, without haste
  wait();
  EXPECT_EQ(money(), 5000 - goods.moneyCount);
  EXPECT_EQ(bagOf(role()).count(itemId), goods.giveCount);
  EXPECT_TRUE(has("goods/row_1/已售出") && has("goods/row_6/btn_buy")) << "the others keep their places";
  shoot("estate/grocery_sold");

  const std::int64_t before = money();
  EXPECT_EQ(text("refresh_price"), "200");
  press("btn_refresh");
  EXPECT_EQ(money(), before - 200);
  // Each refresh doubles the price. With the first one they cost 200 + 400 + 800 + 1600 = 3000
  // coins, and then the limit is reached.
  for (const int price : {400, 800, 1600}) {
    EXPECT_EQ(text("refresh_price"), std::to_string(price));
    press("btn_refresh");
  }
  EXPECT_EQ(text("refresh_price"), "刷新次数已达上限");
  EXPECT_EQ(money(), before - 3000);

  press("btn_shop_2");
  press("goods/row_1/btn_buy");
  EXPECT_TRUE(has("元宝不足"));
  // The second shop takes ingots, of which the role has none. The client refuses by itself, so the
  // server still knows of one purchase only.
  EXPECT_EQ(sent<ClientReqShopping>(), 1);
}

TEST_F(EstateWindows, ATapThatCrossesTheAnswerDoesNotBuyWhatHasMovedThere) {
  give(role(), {coins(5000)});
  openDetails(EVILLAHOUSETYPE::grocery, 1);
  // Half a second of delay leaves time to tap while the request is under way.
  server().transient<Tampering>().delayOf = [](pv::RecordRef) { return 0.5; };
  const auto coins = [] { return Cache::playerCache().getPlayerCoin(); };
  for (const char* button : {"goods/row_1/btn_buy", "btn_refresh"}) {
    const std::int64_t before = coins();
    const pv::Point place = middleOf(button);
    tap(place);
    // Still before the answer, which takes 0.5 seconds.
    run(0.35);
    tap(place + pv::Point{40, 0});  // meets the waiting layer
    // The coins change when the answer arrives. The taps that follow 0.1 seconds later are too
    // quick to be meant for what the window shows by then.
    waitUntil([&] { return coins() != before; });
    run(0.1);
    // One tap is a little beside the first place and one exactly on it, so neither the distance
    // nor the place alone may decide whether it counts.
    for (const double drift : {40, 0}) tap(place + pv::Point{drift, 0});
    wait(1);
  }
  EXPECT_EQ(sent<ClientReqShopping>(), 1);
  EXPECT_EQ(sent<ClientReqRefreshGrocery>(), 1);
}

TEST_F(EstateWindows, TheGroceryAsksNoOldPriceAfterALostLine) {
  give(role(), {coins(5000)});
  openDetails(EVILLAHOUSETYPE::grocery, 1);
  // The server takes the 200 coins and raises the price to 400, but the client never hears of it.
  // The price it remembers is out of date from here on.
  loseAnswerTo([&] { press("btn_refresh"); });
  EXPECT_EQ(money(), 4800);
  tapBuilding(number(EVILLAHOUSETYPE::grocery));
  EXPECT_EQ(sent<ClientReqGroceryItemsInfo>(), 1);
  press("btn_villa_plaint");
  EXPECT_EQ(text("refresh_price"), "400");
}

TEST_F(EstateWindows, TheGroceryTakesCoinsThatWereEarnedWhileItIsOpen) {
  openDetails(EVILLAHOUSETYPE::grocery, 1);
  // The window opened when the role had no coins, so the refresh has to look at the present
  // balance and not at the one it opened with.
  give(role(), {coins(5000)});
  press("btn_refresh");
  EXPECT_EQ(money(), 4800);
}

TEST_F(EstateWindows, TheGroceryShowsTheShopThatWasTappedLast) {
  give(role(), {ingots(500), coins(5000)});
  openDetails(EVILLAHOUSETYPE::grocery, 1);
  // A full second of delay: all three taps below fall before the first answer.
  server().transient<Tampering>().delayOf = [](pv::RecordRef) { return 1; };
  press("btn_shop_2", 0.3);
  press("btn_refresh", 0.3);
  EXPECT_EQ(sent<ClientReqRefreshGrocery>(), 0) << "the goods on show are not those of the chosen shop";
  // The first shop is tapped last, so a late answer about the second must not replace its goods.
  press("btn_shop_1", 0.3);
  wait(3);
  EXPECT_EQ(Cache::villaCache().getVillaGroceryData().type, 1);
}

TEST_F(EstateWindows, TheGroceryAsksForNewGoodsOnce) {
  give(role(), {coins(5000)});
  openDetails(EVILLAHOUSETYPE::grocery, 1);
  press("btn_refresh");
  const std::size_t before = sent<ClientReqGroceryItemsInfo>();
  // Four hours bring new goods and the price of a refresh back to 200. The client must notice this
  // by itself, and ask once.
  skipTime(4 * 3600);
  wait(3);
  EXPECT_EQ(sent<ClientReqGroceryItemsInfo>(), before + 1);
  EXPECT_EQ(text("refresh_price"), "200");

  // These answers name a time that has already passed, so new goods always seem to be due.
  server().replace([](Role&, const ClientReqGroceryItemsInfo& ask) {
    return ServerRepGroceryItemsInfo{.refreshTime = shortTime() - 60, .type = ask.type};
  });
  press("btn_shop_2");
  wait(100);
  // Both limits count from `before`, so they include the question after the four hours and the one
  // for the second shop. At least four show that the client does not give up.
  EXPECT_LE(sent<ClientReqGroceryItemsInfo>(), before + 8)
      << "a server that is behind has longer and longer pauses";
  EXPECT_GE(sent<ClientReqGroceryItemsInfo>(), before + 4);
  EXPECT_FALSE(has("next_goods"));
}

TEST_F(EstateWindows, AFingerOnItsWayDoesNotBuyNewGoods) {
  give(role(), {coins(9999)});
  openDetails(EVILLAHOUSETYPE::grocery, 1);
  const std::vector<int> before = Cache::villaCache().getVillaGroceryData().item;
  skipTime(4 * 3600);
  // Stops at the moment the new goods arrive, so that the first tap comes right after the change.
  waitUntil([&] { return Cache::villaCache().getVillaGroceryData().item != before; });
  const pv::Point place = middleOf("goods/row_1/btn_buy");
  // The same tap twice: the first comes too soon after the change and buys nothing, the second,
  // after a pause, buys one.
  for (const std::size_t bought : {0, 1}) {
    tap(place);
    wait();
    EXPECT_EQ(sent<ClientReqShopping>(), bought);
  }
}

TEST_F(EstateWindows, TheSmithyMakesAnItemOfMaterialsAndValue) {
  give(role(), {item(SCRAP, 2), {number(Define::EAwardType::qatRootExp), 0, 70}});
  // A third piece in a stack of its own. The window has to add up both stacks, which makes the
  // "3/2" below.
  putStack(role(), newStack(server().world, SCRAP));
  openDetails(EVILLAHOUSETYPE::smithy, 1);
  EXPECT_FALSE(has("items/row_3")) << "the others need a better smithy";
  press("btn_ok");
  EXPECT_TRUE(has("分解值不足"));
  press("items/犀皮护腕/..");
  press("btn_ok");
  EXPECT_TRUE(has("需要条件不足"));
  // Both refusals were the client's own, so nothing reached the server.
  EXPECT_EQ(sent<ClientReqSmithyMergeItem>(), 0);

  press("items/熟铁/..");
  EXPECT_EQ(text("material_1/count"), "3/2");
  EXPECT_FALSE(has("material_2/count"));
  press("btn_ok");
  EXPECT_EQ(bagOf(role()).count(WROUGHT_IRON), 1);
  // Three pieces less the two that were used; the value falls from 70 to 50 by the price of 20.
  EXPECT_EQ(bagOf(role()).count(SCRAP), 1);
  EXPECT_EQ(text("root_exp"), "50");
  EXPECT_FALSE(has("material_1/count")) << "nothing is chosen any more";

  EXPECT_TRUE(has("点选要打造的物品，升级铺子能打更多"));
  // At level 5 the hint no longer promises more from an upgrade.
  estateOf(role()).buildings.back().level = 5;
  EventDispatcher::dispatchEvent(EventType::VILLA_HOUSE_INFO);
  wait();
  EXPECT_TRUE(has("点选要打造的物品"));
}

TEST_F(EstateWindows, AKnightWhoPractisesGainsExperienceByTheClock) {
  raiseToLevel(role(), 20);
  for (const int knight : {SHEN, MO}) recruitKnight(role(), knight);
  openDetails(EVILLAHOUSETYPE::stage, 1);
  EXPECT_TRUE(has("练武场2开启"));
  press("btn_post[4]");
  press("btn_ok");
  EXPECT_TRUE(has("未选中侠客"));
  press("沈鸥生");
  press("btn_ok");
  EXPECT_EQ(server().last<ClientReqStageDispatchKnight>(),
            (ClientReqStageDispatchKnight{.knightId = SHEN, .slot = SLOT, .pos = 4}));
  // A knight who already practises must not be offered for another place.
  press("btn_post[1]");
  EXPECT_FALSE(has("沈鸥生"));
  press("btn_cancel");

  const auto experience = [this] { return find<pv::LoadingBar>("exp")->getPercent(); };
  const double before = experience();
  // The experience comes from elsewhere while the window is open, and a single point must already
  // move the bar.
  addKnightExperience(role(), SHEN, 1);
  wait();
  EXPECT_GT(experience(), before);

  const int level = findKnight(role(), SHEN)->level;
  // A day of practice is enough for at least one level, which the knight has when he is recalled.
  skipTime(24 * 3600);
  press("btn_recall");
  EXPECT_EQ(server().last<ClientReqRecallKnight>().pos, 4);
  EXPECT_GT(findKnight(role(), SHEN)->level, level);
  EXPECT_FALSE(has("btn_recall"));
}

TEST_F(EstateWindows, AReportOfTheEstateDoesNotTakeTheStageFromUnderTheFinger) {
  openDetails(EVILLAHOUSETYPE::stage, 1);
  for (const char* place : {"btn_post[1]", "btn_post[2]"}) {
    // The point is kept, because the rows may be replaced while the finger rests on them.
    const pv::Point post = middleOf(place);
    pv::TouchDispatch::down(0, post);
    run(0.1);
    // The first report changes nothing and the second brings a new level. Neither may lose the tap
    // that began before them and ends after.
    sendEstate(role());
    wait(0.1);
    ++estateOf(role()).buildings.back().level;  // its rows are built anew
    sendEstate(role());
    wait(0.1);
    pv::TouchDispatch::up(0, post);
    wait();
    ASSERT_TRUE(has("btn_cancel")) << "the picker";
    press("btn_cancel");
  }
}

TEST_F(EstateWindows, ABetterPracticeStageTeachesMoreFromThenOn) {
  raiseToLevel(role(), 20);
  recruitKnight(role(), MO);
  own(EVILLAHOUSETYPE::stage, 1);
  // The reference stays valid only while no building is added to the list.
  CommVillageBuildData& stage = estateOf(role()).buildings.front();
  stage.villBuildKnightArray = {{.id = MO, .pos = 1}};
  // Settles the practice up to now, so that the later difference covers the five minutes alone.
  creditPractice(role());
  const std::uint32_t before = findKnight(role(), MO)->levelExp;
  // The upgrade ends in the middle of the time that is credited at once, so the credit has to be
  // split there.
  stage.upTime = shortTime() + 60;
  skipTime(5 * 60);
  creditPractice(role());
  // One minute at the old 20 points and four at the new 40: 20 + 160 = 180.
  EXPECT_EQ(findKnight(role(), MO)->levelExp, before + 1 * 20 + 4 * 40);
}

TEST_F(EstateWindows, WhoLeavesThePracticeForAQuestKeepsWhatHeHasLearned) {
  raiseToLevel(role(), 20);
  recruitKnight(role(), MO);
  own(EVILLAHOUSETYPE::stage, 1);
  enterAt({ESTATE, 20, 33});
  EventDispatcher::dispatchEvent(EventType::VILLA_DISPATCHKNIGHT, {.knightId = MO, .slot = SLOT, .pos = 1});
  wait();
  const std::uint32_t before = findKnight(role(), MO)->levelExp;
  skipTime(5 * 60);
  const CommVillageTaskInfo quest = estateOf(role()).quests.front();
  // He is sent off without being recalled first, so the dispatch itself has to credit his
  // practice.
  EventDispatcher::dispatchEvent(
      EventType::VILLA_DISTASK,
      {.sid = static_cast<int>(quest.tid), .sortId = static_cast<int>(quest.sortId), .dispatchList = {MO}});
  wait();
  EXPECT_TRUE(isAway(role(), MO));
  // Five minutes at 20 points each make 100, credited when he left.
  EXPECT_EQ(findKnight(role(), MO)->levelExp, before + 5 * 20);
}

TEST_F(EstateWindows, KnightsLeaveInTheOrderOfTheirPlacesAndBringTheRewardHome) {
  for (const int knight : {SHEN, QI, MO}) recruitKnight(role(), knight);
  estateOf(role()).lobbyLevel = 2;
  enterAt({ESTATE, 20, 33});
  openWindow(9);
  press("quest_1");
  press("btn_go");
  EXPECT_TRUE(has("最少需要一名侠客执行任务"));
  const auto fill = [this](int place, const std::string& knight) {
    press("knight_" + std::to_string(place) + "/btn_add");
    wait();
    // The point is taken before the first tap, because the row may be gone by the second.
    const pv::Point row = find("picker/" + knight + "/../card")->convertToWorldSpace({50, 50});
    tap(row);
    tap(row);  // the picker is on its way out
    wait(1);
  };
  // Filled from the last place to the first, so the order of the places differs from that of the
  // choosing.
  fill(3, "祁小铛");
  fill(2, "莫横舟");
  fill(1, "沈鸥生");
  const std::string rate = text("rate");
  // The places hold SHEN, MO and QI. Without MO, QI moves up to the second place, which gives the
  // list {SHEN, QI} below.
  press("knight_2/btn_cancel");
  EXPECT_TRUE(has("knight_2/祁小铛")) << "those behind move up";
  EXPECT_NE(text("rate"), rate);
  press("btn_go");
  EXPECT_EQ(server().last<ClientReqVillaDispatchTask>().dispatchList, (std::vector<std::uint16_t>{SHEN, QI}));
  EXPECT_EQ(text("btn_tab_2/count"), "1");
  EXPECT_EQ(text("knights_at_work"), "2/3");

  press("btn_tab_2");
  EXPECT_EQ(text("quest_1/state"), "进行中");
  // The quest takes 1800 seconds. A few have passed, so 29 full minutes are left.
  EXPECT_EQ(text("quest_1/time"), "(29m)");
  skipTime(1800);
  // Has to come before the quest is handed in, so that its outcome is certain.
  server().dice.alwaysLow();
  press("btn_tab_2");
  press("quest_1");
  press("btn_go");
  EXPECT_EQ(bagOf(role()).count(PEONY), 2);
  EXPECT_EQ(findKnight(role(), QI)->levelExp, 400);
  EXPECT_EQ(text("btn_tab_1/count"), "7");
  EXPECT_EQ(text("btn_tab_2/count"), "0");
}

TEST_F(EstateWindows, AQuestThatEndsBeforeThePlayersEyesCanBeHandedIn) {
  for (const int knight : {QIAO, DUAN}) recruitKnight(role(), knight);
  enterAt({ESTATE, 20, 33});
  openWindow(9);
  press("护送花车/../card");
  for (const std::string name : {"乔百味", "段青锄"}) {
    // A place that is filled loses its button, so this is the next free one each time.
    press("btn_add[1]");
    wait();
    press("picker/" + name + "/../card");
  }
  press("btn_go");
  press("btn_tab_2");
  press("护送花车/../card");
  // The quest was opened while it was running, and its time runs out with it still open. The
  // button must then hand it in without being opened again.
  skipTime(1800);
  wait(2);
  server().dice.alwaysLow();
  press("btn_go");
  // The usual two, and one more for each of the two companions.
  EXPECT_EQ(bagOf(role()).count(PEONY), 4) << "each warm-hearted companion brings home one more";
}

TEST_F(EstateWindows, AQuestThatEndsDoesNotTakeAnotherFromUnderTheFinger) {
  enterAt({ESTATE, 20, 33});
  openWindow(9);
  std::vector<CommVillageTaskInfo>& quests = estateOf(role()).quests;
  // The first quest ends while the finger is down and the second goes on for half an hour.
  quests[0].finishTime = shortTime() + 3;
  quests[1].finishTime = shortTime() + 1800;
  // Written straight into the records, so it does not matter that SHEN is on both quests at once.
  for (int i : {0, 1}) quests[i].dispatchList = {SHEN};
  EventDispatcher::dispatchEvent(EventType::VILLA_TASKINFO);
  press("btn_tab_2");
  const pv::Point finger = middleOf("quest_2/card");
  pv::TouchDispatch::down(0, finger);
  // The finger rests on the second quest when the first one ends. The list must not be rebuilt in
  // a way that loses the touch or gives it to another quest.
  waitFor("已归来");
  pv::TouchDispatch::up(0, finger);
  wait();
  EXPECT_TRUE(has("quest_2/btn_go"));
}

TEST_F(EstateWindows, ALateListOfQuestsLeavesThePlayerOnTheTabOfHisChoice) {
  enterAt({ESTATE, 20, 33});
  server().transient<Tampering>().delayOf = [](pv::RecordRef) { return 1; };
  openWindow(9);
  // The tab is chosen before the delayed list arrives, and the two seconds of waiting let it come.
  press("btn_tab_2", 2);
  // The count proves that the list is there. No quest has been taken, so the chosen tab stays
  // empty.
  EXPECT_EQ(text("btn_tab_1/count"), "7");
  EXPECT_FALSE(has("quest_1"));
  server().transient<Tampering>() = {};
}

TEST_F(EstateWindows, ThePickerShowsTenKnightsUntilItIsPulledOn) {
  constexpr int FIRST = 2001, COUNT = 25;
  pv::Json rows;
  std::vector<CommKEData> knights;
  for (int id = FIRST; id < FIRST + COUNT; ++id) {
    rows.add(pv::Json().set("id", id).set("name", "客卿"));
    knights.push_back({.id = static_cast<std::uint32_t>(id), .level = 5, .keStatus = 1});
  }
  // The names have to be in the table before the client shows these knights.
  writeTable("knights/guests.json", rows.print());
  enterAt({ESTATE, 20, 33});
  // Put straight into the client's cache; the server knows nothing of these knights.
  Cache::heroCache().setKnightInfoData(knights);
  openWindow(9);
  press("quest_1");
  press("btn_add[1]");
  wait();
  const auto listed = [this] { return Layout(find("picker")).get("knights")->getChildren().size(); };
  EXPECT_EQ(listed(), 10);
  // Each pull may add more rows. Five are more than enough for the 15 that are missing if they
  // come by tens, and further pulls must not list anyone twice.
  for (int pull = 0; pull < 5; ++pull) {
    drag({375, 300}, {375, 700});
    wait(1);
  }
  EXPECT_EQ(listed(), COUNT);
}

// Sends requests that the windows would not allow, straight to the server. At the end one proper
// request shows that it was the rules that stopped the others.
TEST_F(EstateWindows, WhatIsImpossibleCostsNothing) {
  OtherPlayer& player = join(demoRole());
  Role& demo = player.role();
  player.send(ClientReqVillaTaskInfo{});
  wait();
  const auto errands = player.last<ServerRepVillaTaskInfo>().villageTaskList;
  const auto& errand = *std::ranges::find(errands, 2u, &CommVillageTaskInfo::tid);
  const auto errandFor = [&](std::vector<std::uint16_t> knights) {
    return ClientReqVillaDispatchTask{.sid = errand.tid, .sortId = errand.sortId, .dispatchList = knights};
  };
  // Coins, both kinds of ingots and the smithy's value in one sum, so that a payment in any of
  // them shows.
  const auto balance = [&] {
    using enum Define::PropActor;
    return getProperty(demo, P_COIN) + getProperty(demo, P_YB) + getProperty(demo, P_BIND_YB) +
           getProperty(demo, P_ROOT_EXP);
  };
  const auto before = balance();
  constexpr std::uint8_t GROCERY_SLOT = 10, STAGE_SLOT = 13, SMITHY_SLOT = 11;
  // Nobody at all, SHEN from the line-up, QI who lives in the inn, the same knight twice, and one
  // who does not exist.
  for (const auto& knights : std::vector<std::vector<std::uint16_t>>{{}, {SHEN}, {QI}, {MO, MO}, {9999}})
    player.send(errandFor(knights));
  const auto& running = *std::ranges::find(errands, 5u, &CommVillageTaskInfo::tid);
  // An errand that nobody was sent on, one that is still running, and one that is not in the list:
  // none may pay a reward.
  player.send(ClientReqVillaFinishTask{.tid = errand.tid, .sortId = errand.sortId});
  player.send(ClientReqVillaFinishTask{.tid = running.tid, .sortId = running.sortId});
  player.send(ClientReqVillaFinishTask{.tid = 1, .sortId = 777});
  player.send(ClientReqShopping{.type = 1, .itemId = 21011, .slot = GROCERY_SLOT});
  player.send(ClientReqShopping{.type = 3, .itemId = 27003, .slot = GROCERY_SLOT});
  player.send(ClientReqRefreshGrocery{.type = 1, .slot = 99});
  player.send(ClientReqSmithyMergeItem{.id = 29006, .slot = SMITHY_SLOT});
  // The item can be made, but the slot belongs to the grocery.
  player.send(ClientReqSmithyMergeItem{.id = 28151, .slot = GROCERY_SLOT});
  player.send(
      ClientReqStageDispatchKnight{.knightId = QI, .slot = STAGE_SLOT, .pos = 2});  // lives in the inn
  // Places 0 and 9 lie outside the stage, and at place 2 there is nobody to recall.
  player.send(ClientReqStageDispatchKnight{.knightId = SHEN, .slot = STAGE_SLOT, .pos = 0});
  player.send(ClientReqStageDispatchKnight{.knightId = SHEN, .slot = STAGE_SLOT, .pos = 9});
  player.send(ClientReqRecallKnight{.knightId = SHEN, .slot = STAGE_SLOT, .pos = 2});
  wait();
  EXPECT_EQ(balance(), before);
  EXPECT_EQ(estateOf(demo).quests, errands);
  // Only CEN, who was there before, is still on the stage.
  EXPECT_EQ(buildingOf(demo, EVILLAHOUSETYPE::stage, STAGE_SLOT).villBuildKnightArray,
            (std::vector<CommVillaBuildKnightData>{{.id = CEN, .pos = 1}}));

  recruitKnight(demo, DUAN);
  player.send(errandFor({DUAN}));
  // The accepted errand costs its price and nothing else, so none of the refused requests was
  // charged late.
  EXPECT_EQ(balance(), before - missionsReader::getMissionsConfig(errand.tid)->missionSource);
}

TEST_F(EstateWindows, TheCoinsOnShowFollowWhatIsEarnedMeanwhile) {
  enterAt({ESTATE, 14, 27});
  for (const auto& [window, path] : {std::pair{1, "villa_gold_text"}, {9, "coins"}}) {
    openWindow(window);
    // Given after the window has opened, so the number must change while it is on show. The second
    // round checks the total of both gifts.
    give(role(), {coins(40)});
    wait(0.1);
    EXPECT_EQ(text(path), std::to_string(role().actor.coin));
  }
}

TEST_F(EstateWindows, TheMenuOfABuildingAtTheEdgeStaysOnTheScreen) {
  own(EVILLAHOUSETYPE::grocery, 1);
  const auto* plot = villaconfig::findSlot(SLOT);
  // The role stands five tiles to one side of the plot, which brings the building near the edge of
  // the screen.
  enterAt({ESTATE, plot->slotPosX - 5.0, plot->slotPosY + 3.0});
  tapBuilding(GROCERY);
  EXPECT_LE(find("btn_villa_plus")->screenRect().right(), pv::winSize().width);
  const double building = find("building_" + std::to_string(GROCERY))->screenRect().x;
  // The menu may move inwards, but it has to stay close enough to be seen as the building's own.
  EXPECT_LT(std::abs(find("btn_villa_plus")->screenRect().x - building), 200);
}

TEST_F(EstateWindows, WhatAnUpgradeOpensShowsInTheWindowsThatAreOpenWhenItEnds) {
  Estate& estate = estateOf(role());
  own(EVILLAHOUSETYPE::stage, 1);
  own(EVILLAHOUSETYPE::smithy, 1);
  estate.lobbyLevel = 2;
  estate.lobbyUpTime = shortTime() + 30;
  // The lobby and both buildings end together, so that one leap of time changes all three windows.
  for (CommVillageBuildData& building : estate.buildings) building.upTime = shortTime() + 30;
  enterAt({ESTATE, 14, 27});
  openWindow(1);
  press("btn_house_3");
  // The plan stays open below the stage and the smithy, and has to be renewed although it is
  // covered.
  openWindow(3);
  openWindow(5);
  EXPECT_TRUE(has("大厅需要3级") && has("练武场2开启"));
  EXPECT_FALSE(has("items/row_3"));
  // Five seconds more than the work needs, for the client to ask and to renew the windows.
  wait(35);
  EXPECT_FALSE(has("大厅需要3级") || has("练武场2开启"));
  EXPECT_TRUE(has("items/row_3"));
}
