// The estate as a player uses it, with the stand-in's rules.
#include "WorldTest.h"
#include "app/modules/Villa/VillaCache.h"
#include "app/modules/Villa/VillaEvents.h"
#include "engine/widgets/LoadingBar.h"
#include "rules/Estate.h"
#include "rules/Knights.h"

using namespace Protos;
using namespace standin;
using Define::EVILLAHOUSETYPE;
using EventDispatcher::dispatchEvent;
using testing::SizeIs;

namespace {

constexpr int SHEN = 1011, WINE = 28172;
constexpr int LOBBY = 1, DISTILLERY = 4, SMITHY = 9;
constexpr int SLOT = 9;  // beside the lobby

class EstateTest : public WorldTest {
 protected:
  void enterEstate() { enterAt({ESTATE, 20, 33}); }
  void enterEstateAsDemo() {
    moveToScene(demoRole(), ESTATE, {20, 27});
    enterGame(demoRole());
    wait(2.5);
  }
  void openWindow(int index, int buildType = 0) {
    dispatchEvent(EventType::VILLA_OPENMODULE, {.index = index, .buildType = buildType});
    wait();
  }
  pv::Point middleOf(const std::string& path) {
    const pv::Rect place = find(path)->screenRect();
    return {place.x + place.width / 2, place.y + place.height / 2};
  }
  /// Builds by dragging from the open list of the plan.
  void build(const std::string& name, int slot) {
    drag(middleOf(name + "/../btn_house"), middleOf("house_" + std::to_string(slot)));
    wait();
  }
  std::string text(const std::string& path) { return find(path)->caption(); }
  CommVillageBuildData building(int kind) {
    for (const auto& each : estateOf(role()).buildings)
      if (each.buildType == kind) return each;
    return {};
  }
  /// A building as the client sees it on the map.
  static std::string onMap(int kind) { return "building_" + std::to_string(kind); }
  void tapBuilding(int kind) { tap(find(onMap(kind))->convertToWorldSpace({})); }
};

}  // namespace

TEST_F(EstateTest, AFerryRideLeadsToAHomeThatIsBuiltLivedInAndPaysBack) {
  give(role(), {coins(5000), ingots(100)});
  recruitKnight(role(), SHEN);
  enterNear(npc(BOATMAN));
  tapEntity(entity(handleOf(nearest(Define::EEntityType::enNpc))));
  finishWalk();
  tap("竹下庄");
  waitForScene(ESTATE);
  wait(2.5);

  // The steward has the plan.
  tapEntity(nearest(Define::EEntityType::enNpc));
  finishWalk();
  waitFor("山庄布局");
  tap("山庄布局");
  wait();
  tap("作坊");
  build("酒坊", SLOT);
  EXPECT_EQ(building(DISTILLERY).slotId, SLOT);
  EXPECT_EQ(text("villa_gold_text"), "4500");
  build("厨房", SLOT + 1);
  build("花市", SLOT + 2);
  EXPECT_EQ(estateOf(role()).buildings.size(), 2) << "a new lobby allows two workshops";
  tap("villa_btn_close");
  wait();

  tapTile({ESTATE, 14, 27});
  finishWalk();
  wait(62);
  ASSERT_EQ(building(DISTILLERY).level, 1);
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

  skipTime(7200);
  wait(25);
  tap(onMap(DISTILLERY) + "/produce");
  wait();
  EXPECT_EQ(bagOf(role()).count(WINE), 6) << "the store of a small distillery was full";
  EXPECT_FALSE(has(onMap(DISTILLERY) + "/produce"));
}

TEST_F(EstateTest, AnUpgradeRunsByTheClockAndIngotsFinishIt) {
  give(role(), {coins(5000), ingots(100)});
  estateOf(role()).buildings.push_back({.buildType = DISTILLERY, .level = 1, .slotId = SLOT});
  enterAt({ESTATE, 14, 27});
  tapBuilding(DISTILLERY);
  EXPECT_FALSE(has("btn_villa_plaint"));
  tap("btn_villa_up");
  wait();
  EXPECT_EQ(text("duration"), "0:1:0");
  EXPECT_EQ(text("condition"), "无");
  tap("btn_up");
  wait(0.2);
  EXPECT_EQ(text("level_next"), "LV.2");
  wait(5);
  EXPECT_EQ(text("work/time_text"), "55秒");
  EXPECT_EQ(text("speed_price"), "2");
  tap("btn_speed");
  wait();
  EXPECT_EQ(text("level"), "LV.2");
  EXPECT_EQ(getProperty(role(), Define::PropActor::P_YB), 98);

  tap("btn_up");
  const auto questions = [this] { return server().received.all<ClientReqBuildData>().size(); };
  const std::size_t before = questions();
  wait(603);
  EXPECT_EQ(text("level"), "LV.3");
  EXPECT_EQ(questions(), before + 1) << "the map and the window ask together";
}

TEST_F(EstateTest, AnyBuildingDroppedOnTheLobbyUpgradesIt) {
  give(role(), {coins(5000), ingots(100)});
  enterEstate();
  openWindow(1);
  const pv::Point list = middleOf("客栈/../btn_house");
  drag(list, middleOf("house_1"));
  wait();
  EXPECT_EQ(server().last<ClientReqUpLobby>().buildId, LOBBY);
  EXPECT_GT(Cache::villaCache().getVillaLobbyData().upTime, shortTime());
  EXPECT_EQ(text("villa_gold_text"), "3800");
  drag(list, list + pv::Point{0, 20});  // let go on the item itself
  wait();
  EXPECT_TRUE(estateOf(role()).buildings.empty());
}

TEST_F(EstateTest, AnEndThatHasPassedIsAskedForOnceAndUnknownBuildingsAreLeftOut) {
  enterEstate();
  server().replace([&](Role& asking, const ClientReqBuildData&) {
    const std::uint32_t past = shortTime() - 60;
    asking.send(ServerRspBuildData{
        .level = 1,
        .upTime = past,
        .villageBuildArray = {{.buildType = DISTILLERY, .level = 1, .slotId = SLOT, .upTime = past},
                              {.buildType = 13, .level = 1, .slotId = 10},
                              {.buildType = 5, .level = 1, .slotId = 99}}});
  });
  const std::size_t before = server().received.all<ClientReqBuildData>().size();
  dispatchEvent(EventType::VILLA_HOUSE_INFO);
  wait(5);
  EXPECT_LE(server().received.all<ClientReqBuildData>().size(), before + 3)
      << "one for each of the two works";
  EXPECT_FALSE(has("count_down"));
  EXPECT_TRUE(has(onMap(DISTILLERY)));
  EXPECT_FALSE(has(onMap(13)));
  EXPECT_FALSE(has(onMap(5)));
  openWindow(8, DISTILLERY);
  EXPECT_TRUE(has("offer"));
  tap("btn_close");
  wait();
  openWindow(1);
}

TEST_F(EstateTest, ABusyKnightAndAnImpossiblePlaceAreRefused) {
  OtherPlayer& player = join(demoRole());
  const auto settle = [&](int slot, int knight) {
    player.send(ClientReqBuildSettled{.type = 1,
                                      .knightId = static_cast<std::uint32_t>(knight),
                                      .slotId = static_cast<std::uint8_t>(slot)});
    wait();
  };
  const auto residentOfDistillery = [&] {
    return std::ranges::find(estateOf(player.role()).buildings, DISTILLERY, &CommVillageBuildData::buildType)
        ->knightId;
  };
  const int distillery = 8;
  settle(distillery, SHEN);  // in the line-up
  settle(distillery, 1012);  // lives in the inn
  settle(distillery, 1016);  // not recruited
  settle(distillery, 1013);  // knows nothing of wine
  settle(77, 1013);
  EXPECT_EQ(residentOfDistillery(), 0);

  const std::int64_t money = getProperty(player.role(), Define::PropActor::P_COIN);
  const std::size_t buildings = estateOf(player.role()).buildings.size();
  for (const ClientReqBuildLevelUp& ask : {ClientReqBuildLevelUp{.buildType = 13, .slotId = 2},
                                           {.buildType = 1, .slotId = 2},
                                           {.buildType = SMITHY, .slotId = 11},  // at work
                                           {.buildType = DISTILLERY, .slotId = 2}})
    player.send(ask);
  player.send(ClientReqSpeedBuild{.slot = 200});
  wait();
  EXPECT_EQ(getProperty(player.role(), Define::PropActor::P_COIN), money);
  EXPECT_EQ(estateOf(player.role()).buildings.size(), buildings);
}
