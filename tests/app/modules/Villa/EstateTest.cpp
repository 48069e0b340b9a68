#include "EstateTest.h"

#include "app/modules/Public/Cache/ServerTimeCache.h"
#include "engine/core/Clock.h"
#include "rules/Quests.h"
#include "schema/binary/knighterrant.h"

using namespace Protos;
using namespace standin;
using Define::EVILLAHOUSETYPE;
using EventDispatcher::dispatchEvent;

namespace {

constexpr int SHEN = 1011, QI = 1012;
constexpr int STEWARD = 651, MESSENGER = 652, LAMP_KEEPER = 619, SHOPKEEPER = 618, HOMEWARDS = 104005;
constexpr int WINE = 28172, PEONY = 30430003, POTION = 30000301;
constexpr int LOBBY = 1, INN = 2, DISTILLERY = 4, SMITHY = 9;

class EstateMapTest : public EstateTest {
 protected:
  void enterEstate() { enterAt({ESTATE, 20, 33}); }
  /// Walks to an NPC on the screen, and takes what it offers.
  void talkTo(int npcId, const std::string& offer) {
    // The NPC is looked up in the client's map cache, so it must be on the current map. The offer
    // is awaited only after the walk has ended.
    tapEntity(Cache::mapCache().getSpecifiedEntitiesWithID(npcId, Define::EEntityType::enNpc));
    finishWalk();
    waitFor(offer);
    wait(3);
    press(offer);
    wait();
  }
  /// Builds by dragging from the open list of the plan.
  void build(const std::string& name, int slot) {
    // The path goes from the shown name up to its row and down to the button there, so the order
    // of the list does not matter. The plan must be open on the tab that lists this building.
    drag(middleOf(name + "/../btn_house"), middleOf("house_" + std::to_string(slot)));
    wait();
  }
  // Reads the server's record, not the client's cache, so a check on it proves that the request
  // arrived and was carried out.
  CommVillageBuildData building(int kind) {
    for (const auto& each : estateOf(role()).buildings)
      if (each.buildType == kind) return each;
    // A missing building reads as an empty record, so a comparison fails with a message instead of
    // crashing.
    return {};
  }
};
using EstateMapScreens = EstateMapTest;

}  // namespace

// One long story in which each part lives on the last: the distillery that is built is later
// upgraded, lived in and emptied, and the coins and ingots given at the start have to last to the
// end.
TEST_F(EstateMapTest, AHomeIsBuiltLivedInAndPaysBack) {
  give(role(), {coins(5000), ingots(100), honour(30)});
  for (const int knight : {SHEN, QI}) recruitKnight(role(), knight);
  skipQuest(role(), 1);
  enterNear(npc(BOATMAN));
  talkTo(BOATMAN, "竹下庄");
  waitForScene(ESTATE);
  wait(2.5);

  talkTo(STEWARD, "山庄布局");
  EXPECT_EQ(text("铁匠铺/../obstacle"), "大厅需要2级");
  press("作坊");
  EXPECT_EQ(text("酒坊/../price_1/count"), "500");
  build("酒坊", SLOT);
  EXPECT_EQ(building(DISTILLERY).slotId, SLOT);
  // The distillery's price of 500 is gone from the 5000 coins.
  EXPECT_EQ(text("villa_gold_text"), "4500");
  EXPECT_EQ(text("villa_materials_text"), "30");
  EXPECT_EQ(text("hint"), "作坊 1/2 · 拖到空地建造 · 拖到大厅升级大厅");
  build("厨房", SLOT + 1);
  EXPECT_EQ(text("hint"), "作坊 2/2 · 拖到大厅升级大厅");
  build("花市", SLOT + 2);
  // Both drags to `SLOT + 2` are stopped in the client. The server has heard only of the
  // distillery and the kitchen, hence the two requests below.
  build("酒坊", SLOT + 2);
  EXPECT_EQ(server().received.all<ClientReqBuildLevelUp>().size(), 2) << "a new lobby allows two workshops";
  EXPECT_TRUE(has("建筑数量已达上线"));
  tap("villa_btn_close");
  wait();

  tapTile({ESTATE, 14, 27});
  finishWalk();
  skipTime(60);
  wait(2);
  // The rest needs a finished distillery, so the test stops here without one.
  ASSERT_EQ(building(DISTILLERY).level, 1);
  tapBuilding(DISTILLERY);
  press("btn_villa_up");
  press("btn_up");
  // Ingots finish the upgrade at once, so level 2 is there without any skipping of time.
  press("btn_speed");
  press("btn_close");
  EXPECT_EQ(building(DISTILLERY).level, 2);

  tapBuilding(DISTILLERY);
  tap("btn_villa_plus");
  wait();
  tap("slot");
  wait();
  tap("沈鸥生");
  tap("btn_choose");
  wait();
  tap("btn_ok");
  wait();
  EXPECT_EQ(building(DISTILLERY).knightId, SHEN);
  tap("btn_close");
  wait();

  // Two hours are more than the store can hold, so the 12 below is its limit and does not depend
  // on the exact seconds.
  skipTime(7200);
  wait(25);
  tap(onMap(DISTILLERY) + "/produce");
  wait();
  EXPECT_EQ(bagOf(role()).count(WINE), 12) << "the store of the distillery was full";
  EXPECT_TRUE(has("获得芦花酿×12"));
  EXPECT_FALSE(has(onMap(DISTILLERY) + "/produce"));

  tapTile({ESTATE, 20, 30});
  finishWalk();
  talkTo(MESSENGER, "山庄差事");
  press("护送花车/../card");
  press("btn_add[1]");
  wait();
  // QI goes on the errand, because SHEN now lives in the distillery.
  press("祁小铛");
  wait();
  press("btn_go");
  skipTime(1800);
  // Has to be set before the quest is handed in, as its outcome depends on the dice.
  server().dice.alwaysLow();
  press("btn_tab_2");
  press("护送花车/../card");
  press("btn_go");
  EXPECT_EQ(bagOf(role()).count(PEONY), 2);
  press("btn_close");

  // The way home is walked, not called: stepping on the teleport's tile changes the scene.
  tapTile(teleport(HOMEWARDS).tile);
  waitForScene(VILLAGE);
  wait(2.5);
  tapTile({VILLAGE, 28, 13});
  finishWalk();
  talkTo(LAMP_KEEPER, "祭拜");
  press("河灯/..");
  press("确定");
  EXPECT_EQ(role().actor.renown, 100u);
  press("close");
  talkTo(SHOPKEEPER, "看看货");
  press("goods/金创药/../btn_buy");
  press("btn_confirm");
  EXPECT_EQ(bagOf(role()).count(POTION), 1);
}

// The gate is a teleport, so a path that touches it would carry the player out of the estate on
// the way to a building.
TEST_F(EstateMapTest, NoWayBetweenTheLandingAndAPlotLeadsThroughTheGate) {
  enterEstate();
  const MapPoint landing = king().getTilePos();
  const pv::Point gate = teleport(HOMEWARDS).tile.point();
  for (const auto& [id, slot] : villaconfig::get().slotsConfig) {
    // The spot in front of the plot, three tiles further along y than the plot's own position.
    const MapPoint plot{ESTATE, 1.0 * slot.slotPosX, slot.slotPosY + 3.0};
    // Both directions are searched, since the way back need not be the way there reversed.
    for (const auto& way : {scene().findPath(landing, plot), scene().findPath(plot, landing)}) {
      EXPECT_FALSE(way.empty()) << id;
      for (const MapPoint& tile : way) EXPECT_GT(tilesBetween(tile.point(), gate), 1) << "slot " << id;
    }
  }
}

TEST_F(EstateMapTest, AClockThatIsBehindAddsNoMinuteToThePrice) {
  give(role(), {coins(5000)});
  own(EVILLAHOUSETYPE::distillery, 1);
  enterAt({ESTATE, 14, 27});
  // One second behind, the client sees 61 seconds of work left instead of 60. Rounded up to whole
  // minutes that would be two, and the price would rise above the 2 ingots of one minute.
  Cache::serverTimeCache().startClock(shortTime() - 1);
  tapBuilding(DISTILLERY);
  press("btn_villa_up");
  press("btn_up");
  EXPECT_EQ(text("work/speed_price"), "2");
  EXPECT_EQ(text(onMap(DISTILLERY) + "/speed_price"), "2");
}

TEST_F(EstateMapTest, AnUpgradeRunsByTheClockAndIngotsFinishIt) {
  give(role(), {coins(5000), ingots(100)});
  own(EVILLAHOUSETYPE::distillery, 1);
  enterAt({ESTATE, 14, 27});
  tapBuilding(DISTILLERY);
  EXPECT_FALSE(has("btn_villa_plaint"));
  tap("btn_villa_up");
  wait();
  EXPECT_EQ(text("duration"), "0:1:0");
  EXPECT_EQ(text("condition"), "无");
  // The point is kept because the button changes once the upgrade starts, and the second tap has
  // to land on the same spot.
  const pv::Point upgrade = middleOf("btn_up");
  tap(upgrade);
  wait(0.2);
  tap(upgrade);  // once too often: it must not pay to finish
  wait(0.2);
  EXPECT_EQ(text("level_next"), "LV.2");
  // About five of the 60 seconds have passed now, which leaves 55. A minute that has begun costs
  // as much as a full one, so the price is still 2.
  wait(4.8);
  EXPECT_EQ(text("work/time_text"), "55秒");
  EXPECT_EQ(text("work/speed_price"), "2");
  EXPECT_EQ(text(onMap(DISTILLERY) + "/speed_price"), "2");
  tap("btn_speed");
  wait();
  EXPECT_EQ(text("level"), "LV.2");
  // Only the one wanted speed-up was paid: 100 - 2 = 98. Had the second tap counted, it would have
  // paid earlier.
  EXPECT_EQ(getProperty(role(), Define::PropActor::P_YB), 98);

  tap("btn_up");
  const auto questions = [this] { return server().received.all<ClientReqBuildData>().size(); };
  const std::size_t before = questions();
  // Long enough for the upgrade to level 3 to end by itself. The map and the open window both need
  // the news then, yet one request has to serve both.
  wait(603);
  EXPECT_EQ(text("level"), "LV.3");
  EXPECT_EQ(questions(), before + 1) << "the map and the window ask together";
}

TEST_F(EstateMapScreens, ABuildingOfTheHighestLevelStaysAsItIs) {
  give(role(), {coins(5000)});
  own(EVILLAHOUSETYPE::distillery, villaconfig::findBuilding(DISTILLERY)->maxLevel());
  enterEstate();
  openWindow(8, DISTILLERY);
  shoot("estate/upgrade_top");
  press("btn_up");
  EXPECT_TRUE(has("酒坊已经是最高等级"));
  // The refusal must come before any payment.
  EXPECT_EQ(role().actor.coin, 5000u);
  press("btn_close");

  // The lobby's level has a field of its own and is not in the list of buildings, so `own` cannot
  // set it.
  estateOf(role()).lobbyLevel = static_cast<std::uint8_t>(villaconfig::findBuilding(LOBBY)->maxLevel());
  // The record was changed behind the client's back; this makes it ask for the estate again.
  dispatchEvent(EventType::VILLA_HOUSE_INFO);
  wait();
  openWindow(1);
  press("btn_house_2");
  EXPECT_EQ(text("酒坊/../obstacle"), "已经是最高等级");
  shoot("estate/plan_top");
  EXPECT_FALSE(has("lobby_price"));
}

TEST_F(EstateMapTest, AnEmptyRoomAsksForAKnightAndAFullOneCanBeEmptied) {
  own(EVILLAHOUSETYPE::distillery, 1);
  recruitKnight(role(), SHEN);
  enterAt({ESTATE, 14, 27});
  openWindow(6, DISTILLERY);
  press("btn_ok");
  EXPECT_TRUE(has("请先选择侠客"));
  press("btn_close");

  // `own` added the only building, so it is the first in the list.
  estateOf(role()).buildings[0].knightId = SHEN;
  dispatchEvent(EventType::VILLA_HOUSE_INFO);
  wait();
  openWindow(6, DISTILLERY);
  // The minus only empties the place in the window. The server hears of it with `btn_ok`, and a
  // `knightId` of 0 means that nobody lives there.
  press("btn_minus");
  press("btn_ok");
  EXPECT_EQ(building(DISTILLERY).knightId, 0u);
}

TEST_F(EstateMapTest, AnyBuildingDroppedOnTheLobbyUpgradesIt) {
  give(role(), {coins(5000), ingots(100)});
  enterEstate();
  openWindow(1);
  const pv::Point list = middleOf("客栈/../btn_house");
  // `house_1` is the lobby. What is dropped there does not matter: the inn is dragged, but the
  // request names the lobby.
  drag(list, middleOf("house_1"));
  waitFor("议事大厅开始升级");
  wait();
  EXPECT_EQ(server().last<ClientReqUpLobby>().buildId, LOBBY);
  EXPECT_GT(Cache::villaCache().getVillaLobbyData().upTime, shortTime());
  // The lobby's upgrade costs 1200 of the 5000 coins.
  EXPECT_EQ(text("villa_gold_text"), "3800");
  drag(list, list + pv::Point{0, 20});  // let go on the item itself
  // A touch that the system cancels over a free plot must neither build there nor leave the
  // dragged picture behind.
  pv::TouchDispatch::down(0, list);
  pv::TouchDispatch::move(0, middleOf("house_" + std::to_string(SLOT)));
  pv::TouchDispatch::cancelAll();
  wait();
  EXPECT_TRUE(estateOf(role()).buildings.empty());
  EXPECT_FALSE(has("dragged"));

  const std::size_t upgrades = server().received.all<ClientReqUpLobby>().size();
  // An upgrade is running by now, so the same button leads to the window that offers to speed it
  // up, and no second request goes out.
  press("house_1");
  press("btn_villa_up");
  EXPECT_TRUE(has("speed_price") && !has("house_1")) << "the window of the upgrade";
  EXPECT_EQ(server().received.all<ClientReqUpLobby>().size(), upgrades) << "nothing is paid unasked";
}

TEST_F(EstateMapTest, AServerWhoseClockIsBehindIsAskedUntilTheWorkIsDone) {
  enterEstate();
  const std::uint32_t end = shortTime() + 10;
  CommVillageBuildData distillery{.buildType = DISTILLERY, .level = 1, .slotId = SLOT, .upTime = end};
  // The server reports the work as unfinished until more than six seconds after its end.
  // `distillery` is captured by reference, so once it is finished it stays so in all later
  // answers.
  server().replace([&](Role& asking, const ClientReqBuildData&) {
    if (shortTime() > end + 6) distillery = {.buildType = DISTILLERY, .level = 2, .slotId = SLOT};
    asking.send(ServerRspBuildData{.level = 1, .villageBuildArray = {distillery}});
  });
  dispatchEvent(EventType::VILLA_HOUSE_INFO);
  // Nine seconds: just before the end, so the countdown must still show.
  wait(9);
  EXPECT_TRUE(has("count_down"));
  // Thirteen seconds: the client's countdown is over, though the server would still call the work
  // unfinished until 16 have passed.
  wait(4);
  EXPECT_FALSE(has("count_down"));
  // By now a later question must have met the finished building.
  wait(12);
  EXPECT_EQ(Cache::villaCache().getVillLevelByBuildId(DISTILLERY), 2);
  const std::size_t questions = server().received.all<ClientReqBuildData>().size();
  // With the work done there is no reason left to ask, so the count has to stand still.
  wait(60);
  EXPECT_EQ(server().received.all<ClientReqBuildData>().size(), questions);
}

TEST_F(EstateMapTest, WorkThatGoesOnAtTheLogoutIsNoneOfTheNextRole) {
  own(EVILLAHOUSETYPE::distillery, 1);
  estateOf(role()).buildings[0].upTime = shortTime() + 30;
  enterEstate();
  ASSERT_TRUE(has("count_down"));
  // The next role enters in the same client while the 30 seconds still run. A timer left from the
  // first role would ask within the minute that follows.
  enterGame(newRole("新人"));
  const std::size_t questions = server().received.all<ClientReqBuildData>().size();
  wait(60);
  EXPECT_EQ(server().received.all<ClientReqBuildData>().size(), questions);
}

TEST_F(EstateMapTest, AnEndThatHasPassedIsAskedForLessAndLessOftenAndUnknownBuildingsAreLeftOut) {
  enterEstate();
  server().replace([&](Role& asking, const ClientReqBuildData&) {
    const std::uint32_t past = shortTime() - 60;
    // The lobby and the distillery both ended a minute ago, which invites the client to ask again
    // after each answer. The other two have a kind or a slot that the client does not know.
    asking.send(ServerRspBuildData{
        .level = 1,
        .upTime = past,
        .villageBuildArray = {{.buildType = DISTILLERY, .level = 1, .slotId = SLOT, .upTime = past},
                              {.buildType = 13, .level = 1, .slotId = 10},
                              {.buildType = 5, .level = 1, .slotId = 99}}});
  });
  const std::size_t before = server().received.all<ClientReqBuildData>().size();
  dispatchEvent(EventType::VILLA_HOUSE_INFO);
  wait(100);
  // The pauses have to grow: asking once a second would make about a hundred requests in this
  // time.
  EXPECT_LE(server().received.all<ClientReqBuildData>().size(), before + 8);
  EXPECT_FALSE(has("count_down"));
  EXPECT_TRUE(has(onMap(DISTILLERY)));
  EXPECT_FALSE(has(onMap(13)));
  EXPECT_FALSE(has(onMap(5)));
  openWindow(8, DISTILLERY);
  EXPECT_TRUE(has("offer"));
  tap("btn_close");
  wait();
  // Nothing is checked afterwards: the plan only has to open with the unknown entries in the list.
  openWindow(1);
}

TEST_F(EstateMapTest, ABusyKnightAndAnImpossiblePlaceAreRefused) {
  OtherPlayer& player = join(demoRole());
  // Sends the request as a player without a client, so only the server's rules can refuse it.
  const auto settle = [&](int slot, int knight) {
    player.send(ClientReqBuildSettled{.type = 1,
                                      .knightId = static_cast<std::uint32_t>(knight),
                                      .slotId = static_cast<std::uint8_t>(slot)});
    wait();
  };
  const auto residentOf = [&](int kind) {
    return std::ranges::find(estateOf(player.role()).buildings, kind, &CommVillageBuildData::buildType)
        ->knightId;
  };
  // This is the number of the distillery's slot, not its kind, which is `DISTILLERY`.
  const int distillery = 8;
  settle(distillery, SHEN);  // in the line-up
  settle(distillery, 1012);  // lives in the inn
  settle(distillery, 1016);  // not recruited
  settle(distillery, 1013);  // knows nothing of wine
  // Here the knight is free and it is the slot that does not exist.
  settle(77, 1013);
  EXPECT_EQ(residentOf(DISTILLERY), 0);
  player.send(ClientKickKnightErrant{.id = QI});
  wait();
  EXPECT_EQ(residentOf(INN), QI) << "only the team was left, not the house";

  const std::int64_t money = getProperty(player.role(), Define::PropActor::P_COIN);
  const std::size_t buildings = estateOf(player.role()).buildings.size();
  // Besides the smithy these are an unknown kind, a second lobby and a second distillery. None of
  // them may cost coins or add a building.
  for (const ClientReqBuildLevelUp& ask : {ClientReqBuildLevelUp{.buildType = 13, .slotId = 2},
                                           {.buildType = 1, .slotId = 2},
                                           {.buildType = SMITHY, .slotId = 11},  // at work
                                           {.buildType = DISTILLERY, .slotId = 2}})
    player.send(ask);
  // There is no work to speed up at such a slot.
  player.send(ClientReqSpeedBuild{.slot = 200});
  wait();
  EXPECT_EQ(getProperty(player.role(), Define::PropActor::P_COIN), money);
  EXPECT_EQ(estateOf(player.role()).buildings.size(), buildings);
}

/// The clock of the computer was a month ahead, and is set right.
TEST_F(EstateMapTest, WorkGoesOnAfterTheClockWasSetBack) {
  Role& demo = demoRole();
  // Looks the smithy up anew at each call, so the later check sees the record as it is then.
  const auto smithy = [&] {
    return *std::ranges::find(estateOf(demo).buildings, SMITHY, &CommVillageBuildData::buildType);
  };
  const int level = smithy().level;
  // The demo role is fetched before the clock is moved, so its work and errands carry end times
  // from the later clock. They have to be brought into line when the role joins.
  pv::Clock::setByHand("2019-12-06 20:00:00", "UTC");
  OtherPlayer& player = join(demo);
  // Eight hours must be enough to finish the smithy's upgrade and all errands. With end times left
  // in the future, they would still be running.
  skipTime(8 * 3600);
  EXPECT_EQ(smithy().level, level + 1);
  player.send(ClientReqVillaTaskInfo{});
  for (const auto& errand : player.last<ServerRepVillaTaskInfo>().villageTaskList)
    EXPECT_LE(errand.finishTime, shortTime()) << errand.tid;
  // What is produced has to be counted up to a moment within the last hour: neither stuck in the
  // future nor left far behind.
  EXPECT_GT(estateOf(demo).producedUntil.at(DISTILLERY), shortTime() - 3600);
  EXPECT_LE(estateOf(demo).producedUntil.at(DISTILLERY), shortTime());
}
