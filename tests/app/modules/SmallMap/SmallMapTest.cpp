/*
 * Drives the map window through taps, drags and walks and compares its picture with the scene
 * behind it. The helpers convert tiles to map pixels, then to points on the preview, then to the
 * screen, so expected positions follow from the scene's data. Taps are judged by the goto events
 * they raise or by where the player ends up. The conversions need an entered scene, and those that
 * use the scale also need the window to be open.
 */
#include <gmock/gmock.h>

#include "GameTest.h"
#include "Heard.h"
#include "app/gamebase/map/MapConfig.h"
#include "app/gamebase/map/SceneInfo.h"
#include "app/managers/ModuleManager.h"
#include "app/modules/Map/EntityData/KingPlayerEntityData.h"
#include "app/modules/Map/EntityData/StaticEntityData.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Map/MapGotoEvents.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/SmallMap/MapPreview.h"
#include "app/modules/SmallMap/SmallMapEvents.h"
#include "engine/widgets/ScrollView.h"
#include "rules/estate/Estate.h"
#include "rules/fight/Fights.h"
#include "rules/scene/Stage.h"

using namespace pv;
using namespace EventType;
using Cache::mapCache;
using EventDispatcher::dispatchEvent;
using testing::ElementsAre;

namespace {

constexpr int VILLAGE = 1, ESTATE = 2000, HILL = 1100001, CAVERN = 1102001, MILL = 1103001;

class SmallMapTest : public GameTest {
 protected:
  // The role is placed before the game is entered, so the client starts in the wanted scene and
  // needs no scene change.
  void openAt(int sceneId, Point tile) {
    standin::moveToScene(role(), sceneId, tile);
    enterGame();
    open();
  }
  void open() {
    ModuleManager::open(ModuleType::SMALL_MAP);
    wait();
  }

  static SceneInfo& scene() { return *mapCache().getCurSceneInfo(); }
  static KingPlayerEntityData& king() { return *mapCache().kingEntityData; }
  // Preview points per map pixel. It is read from the live node, so it also holds for scenes whose
  // preview has another size.
  double scale() const { return find("preview")->getContentSize().width / scene().getRealWidth(); }
  Point pointOf(Point tile) const { return scene().tile2PixelPos({0, tile.x, tile.y}).point() * scale(); }
  // Includes the current scroll position. A point taken before a drag keeps its place on the
  // screen but no longer lies over the same tile afterwards.
  Point onScreen(Point tile) const { return find("preview")->convertToWorldSpace(pointOf(tile)); }
  std::vector<Node::Ptr> dots() const { return find("preview_path")->getChildren(); }

  // Expects pixels, not tiles. It moves the player directly and raises the run event itself, so no
  // goto order is involved and the path is exactly the one given.
  static void walk(const std::vector<MapPoint>& pixels) {
    mapCache().moveEntity(king().getUniqueKey(), {.points = pixels});
    dispatchEvent(MAP_KING_RUN_BEGIN);
  }
  // The path comes back in tiles and is converted in place, because walk() takes pixels.
  static void walkTo(Point tile) {
    auto path = scene().findPath(king().getTilePos(), {scene().getMapId(), tile.x, tile.y});
    for (MapPoint& point : path) point = scene().tile2PixelPos(point);
    walk(path);
  }
};
using SmallMapScreens = SmallMapTest;

// Opens the window by hand because open() waits, and by then the batches would all be there. The
// checks fall at about 0.15, 0.25 and 0.35: NPCs first, then teleports, then monster centres.
TEST_F(SmallMapTest, OpensOnThePlayerAndAddsMarkersInBatches) {
  standin::moveToScene(role(), VILLAGE, {20, 16});
  enterGame();
  ModuleManager::open(ModuleType::SMALL_MAP);
  EXPECT_TRUE(has("small_map_bg/柳汀村"));
  EXPECT_EQ(scale(), 0.375);  // the picture's own size
  const Point middle = find("ScrollView_map")->convertToWorldSpace({320, 315});
  EXPECT_LT(Point::distance(onScreen(king().getTilePos().point()), middle), 5);

  run(0.15);
  EXPECT_EQ(find("npc_601")->getPosition(), pointOf(scenesReader::findNpcInfo(601)->tile()));
  EXPECT_TRUE(has("preview/石\n老\n橹") && !has("preview/杜\n守\n田")) << "only the ferryman leads elsewhere";
  EXPECT_FALSE(has("teleport_104001"));
  run(0.1);
  EXPECT_TRUE(has("preview/白\n石\n坡"));
  EXPECT_FALSE(has("teleport_104003"));  // an entrance
  EXPECT_FALSE(has("center_401010011"));
  run(0.1);
  EXPECT_TRUE(has("center_401010011"));

  tap("close");
  EXPECT_FALSE(has("preview"));
}

TEST_F(SmallMapTest, TapsOrderWalksAndDragsDoNot) {
  openAt(VILLAGE, {14, 12});
  // take() hands over the names gathered since the last call, so each check sees only the orders
  // of its own tap.
  HeardNames orders(MAP_GOTO_AND_STAY, MAP_GOTO_AND_TALK, MAP_GOTO_AND_PASS);
  Heard stays(MAP_GOTO_AND_STAY);
  Heard talks(MAP_GOTO_AND_TALK);

  tap(onScreen({4, 7}));  // a monster's marker takes no touch
  EXPECT_THAT(orders.take(), ElementsAre(MAP_GOTO_AND_STAY.name));
  EXPECT_EQ(stays.back().tile, (MapPoint{VILLAGE, 4, 7}));
  EXPECT_TRUE(stays.back().showPointSign && stays.back().triggerByUser);

  // An NPC raises two events in this order: first the one that says what to do on arrival, then
  // the walk itself.
  tap("npc_601");
  EXPECT_THAT(orders.take(), ElementsAre(MAP_GOTO_AND_TALK.name, MAP_GOTO_AND_STAY.name));
  EXPECT_EQ(std::get<MapPlace>(talks.at(0).npc).entityId, 601);
  tap("npc_610");
  EXPECT_THAT(orders.take(), ElementsAre(MAP_GOTO_AND_PASS.name, MAP_GOTO_AND_STAY.name));
  tap("teleport_104001");
  EXPECT_THAT(orders.take(), ElementsAre(MAP_GOTO_AND_STAY.name));
  EXPECT_EQ(stays.back().tile, MapPlace::of(*scenesReader::findTelpetortInfo(104001)).tile);

  // A slip of 8 points each way is too short to scroll noticeably but must not count as a tap. The
  // drag of 100 has to move the map by more than 80 and order nothing either.
  const Point start = onScreen({12, 16});
  drag(start, start + Point{8, 8});
  drag(start, start - Point{100, 0});
  EXPECT_THAT(orders.take(), ElementsAre());
  EXPECT_LT(onScreen({12, 16}).x, start.x - 80);
}

TEST_F(SmallMapTest, ATapOnARoofLeadsBesideTheHouse) {
  openAt(VILLAGE, {14, 24});
  const Point roof{11, 19};
  // If the tile could be walked on, the player would simply go there and the test would prove
  // nothing, so it stops here.
  ASSERT_FALSE(scene().isCanMove({VILLAGE, roof.x, roof.y}));
  tap(onScreen(roof));
  // Waits for the start before the end; otherwise the second condition would already hold before
  // the walk had begun.
  waitUntil([] { return king().getIsMoving(); });
  waitUntil([] { return !king().getIsMoving(); });
  EXPECT_LE(Point::distance(king().getTilePos().point(), roof), 4);
}

TEST_F(SmallMapTest, ATapOnWaterLeadsToTheNearestShore) {
  openAt(HILL, {17, 12});
  Heard stays(MAP_GOTO_AND_STAY);
  // The tapped water tile {26, 1} is replaced by {25, 3}, so the order already names a tile on the
  // shore.
  tap(onScreen({26, 1}));
  EXPECT_EQ(stays.back().tile, (MapPoint{HILL, 25, 3}));
}

TEST_F(SmallMapTest, ATapOnABossLeadsBeforeIt) {
  openAt(HILL, {34, 22});
  const Point boss{40, 21};
  Heard stays(MAP_GOTO_AND_STAY);
  tap(onScreen(boss));
  // A tap on the boss itself is moved to a tile at distance 1. A tap diagonally beside him, at
  // {41, 22}, is taken as it is.
  EXPECT_EQ(Point::distance(stays.back().tile->point(), boss), 1);
  wait(1);
  tap(onScreen(boss + Point{1, 1}));
  EXPECT_EQ(stays.back().tile->point(), (boss + Point{1, 1}));
}

TEST_F(SmallMapTest, ADragEndsAtTheCornerOfTheMap) {
  openAt(VILLAGE, {14, 12});
  const Point start = onScreen({14, 12});
  // Eight drags of 250 ask for 2000 points in each direction, more than the map can give, so it
  // has to stop with its right and top edges on those of the view.
  for (int i = 0; i < 8; ++i) drag(start, start - Point{250, 250});
  const Rect view = find("ScrollView_map")->screenRect(), map = find("preview")->screenRect();
  EXPECT_NEAR(view.right(), map.right(), 1);
  EXPECT_NEAR(view.top(), map.top(), 1);
}

TEST_F(SmallMapTest, TheEstateShowsItsHouses) {
  constexpr int SLOT = 9;
  // The house is built before the game is entered, so it is part of the estate when the scene
  // loads.
  standin::estateOf(role()).buildings.push_back(
      {.buildType = Define::number(Define::EVILLAHOUSETYPE::inn), .level = 1, .slotId = SLOT});
  openAt(ESTATE, {14, 27});
  const auto* plot = villaconfig::findSlot(SLOT);
  const auto houses = find("preview_picture/houses")->getChildren();
  ASSERT_EQ(houses.size(), 1U);
  // The expected place comes from the plot in the configuration, since the building itself names
  // only its slot. The small map on the main screen must show the same single house.
  EXPECT_EQ(houses.back()->getPosition(), pointOf({1.0 * plot->slotPosX, 1.0 * plot->slotPosY}));
  EXPECT_EQ(find("main_mini_map/houses")->getChildren().size(), 1U);
}

TEST_F(SmallMapTest, TheMapMakesRoomForWhoeverItHasLedTo) {
  openAt(VILLAGE, {14, 18});
  tap("npc_601");
  waitUntil([] { return ModuleManager::isOpened(ModuleType::TASK_DIALOG); });
  EXPECT_FALSE(has("preview"));
  ModuleManager::close(ModuleType::TASK_DIALOG);

  for (const int npcId : {610, 602}) {  // the monk and the boatman open windows of their own
    open();
    // Created anew in each round, so the wait below cannot be satisfied by the window of the
    // previous NPC.
    Heard views(PUBLIC_OPEN_VIEW);
    tap("npc_" + std::to_string(npcId));
    waitUntil([&] { return !views.empty(); });
    EXPECT_FALSE(has("preview")) << npcId;
    ModuleManager::closeView(views.back().viewPath);
  }
}

TEST_F(SmallMapTest, ThePlayerWalksToATeleporterAndThroughATeleport) {
  openAt(VILLAGE, {14, 12});
  Heard views(PUBLIC_OPEN_VIEW);
  for (const int npcId : {610, 602}) {
    tap("npc_" + std::to_string(npcId));
    EXPECT_TRUE(has("preview_flag"));
    // The flag disappears when the walk is over, which makes it the sign of arrival. The player
    // must then stand less than 2 tiles from the NPC.
    waitUntil([this] { return !has("preview_flag"); });
    EXPECT_LT(Point::distance(king().getTilePos().point(), scenesReader::findNpcInfo(npcId)->tile()), 2);
    ASSERT_FALSE(views.empty()) << "he offers to take the player elsewhere";
    ModuleManager::closeView(views.back().viewPath);
    // Without this the check in the second round would pass on the view that the first NPC opened.
    views.clear();
    ModuleManager::close(ModuleType::SMALL_MAP);
    open();
  }
  walkTo({14, 8});
  waitUntil([] { return !king().remainMovingPoint(); });
  ModuleManager::close(ModuleType::SMALL_MAP);
  open();
  tap("teleport_104001");
  waitUntil([] { return scene().getSceneId() == HILL; });
  EXPECT_FALSE(has("preview"));
}

// The steps are 40 pixels long, but the dots keep a gap of 80 and so fall on every other step: 40,
// 120, 200 and 280. The end at 320 carries the flag.
TEST_F(SmallMapTest, DotsKeepTheirGapAcrossShortStepsAndAreEatenOnTheWay) {
  openAt(VILLAGE, {14, 12});
  const MapPoint start = king().getPixelPos();
  std::vector<MapPoint> path;
  for (int step = 1; step <= 8; ++step) path.push_back({VILLAGE, start.x + 40 * step, start.y});
  walk(path);
  std::vector<double> offsets;
  // Converts back from preview points to map pixels, so the expected distances do not depend on
  // the scale.
  for (const auto& dot : dots()) offsets.push_back(dot->getPositionX() / scale() - start.x);
  EXPECT_THAT(offsets, ElementsAre(40, 120, 200, 280));
  EXPECT_EQ(find("preview_flag")->getPosition(), path.back().point() * scale());

  // Past 130 the dots at 40 and 120 are gone, and those at 200 and 280 remain.
  waitUntil([&] { return king().getPixelPos().x > start.x + 130; });
  EXPECT_EQ(dots().size(), 2u);
  EXPECT_EQ(find("preview_head")->getPosition(), king().getPixelPos().point() * scale());
  king().stopMove();
  wait();
  EXPECT_TRUE(dots().empty());
  EXPECT_FALSE(has("preview_flag"));
}

TEST_F(SmallMapTest, AnotherSceneHasNoHeadAndIsFlaggedAtOnce) {
  openAt(HILL, {4, 19});
  EXPECT_FALSE(has("preview/柳汀村"));  // only the village names its teleports
  Heard stays(MAP_GOTO_AND_STAY);
  // Shows a scene other than the player's. His head must be missing, and a tap must name the shown
  // scene in its order instead of the one he is in.
  find<MapPreview>("preview")->changeSceneInfo(MapDefines::MapConfig::getSceneInfoById(MILL));
  wait();
  EXPECT_FALSE(has("preview_head") || has("npc_611"));
  EXPECT_TRUE(has("npc_608"));
  tap(find("ScrollView_map")->convertToWorldSpace({500, 30}));
  EXPECT_EQ(stays.at(0).tile->mapId, MILL);
  EXPECT_TRUE(has("preview_flag"));
}

TEST_F(SmallMapTest, KeyedHeadsGlideWhenNearAndJumpWhenFar) {
  openAt(VILLAGE, {14, 12});
  // Positions are given in preview points and divided by the scale, because the event takes map
  // pixels.
  const auto moveTo = [this](Point point) {
    const auto newHead = [] {
      const auto head = make<Node>();
      head->setName("mate");
      return head;
    };
    dispatchEvent(MAP_PREVIEW_UPDATE_HEAD_ITEM,
                  {.key = "a", .headTemplate = newHead, .isAction = true, .pos = point * (1 / scale())});
  };
  moveTo({300, 300});
  EXPECT_NEAR(find("mate")->getPositionX(), 300, 0.01);
  moveTo({460, 300});
  // The head has 160 points to go, from 300 to 460, and is at 380 after 1: half the way, or 80
  // points for each unit of time.
  run(1);
  EXPECT_NEAR(find("mate")->getPositionX(), 380, 3);
  dispatchEvent(MAP_PREVIEW_UPDATE_HEAD_ITEM, {.key = "a", .action = MapPreviewUpdateHeadItem::Action::del});
  EXPECT_FALSE(has("mate"));
}

TEST_F(SmallMapTest, ARandomDungeonShowsWhoIsThereAndLeavingItClosesTheWindow) {
  standin::moveToScene(role(), CAVERN, {24, 18});
  enterGame();
  wait();
  // Counted before the two entities are added; the 1 taken off is the player. Of the added pair
  // only the gathering target gets a marker, hence others + 1 below and not others + 2.
  const std::size_t others = mapCache().getAliveEntities().size() - 1;
  const MapPoint place{CAVERN, 900, 700};
  mapCache().addEntity({.handle = 9001, .entityId = 480001, .pos = place},
                       Define::EEntityType::enGatherMonster);
  mapCache().addEntity({.handle = 9002, .pos = place}, Define::EEntityType::enDropBag);
  open();
  EXPECT_NEAR(scale() * scene().getRealHeight(), 630, 0.01);
  EXPECT_EQ(find("preview_markers")->getChildrenCount(), others + 1);
  EXPECT_LT(Point::distance(find("center_480001")->getPosition(), place.point() * scale()), 0.01);
  EXPECT_EQ(find("center_480001")->getScale(), 0.3);
  for (const MonsterCenter& center : scene().getMonsterCenters())
    EXPECT_LT(center.x, 64) << "the search for a boss reads the centres as tiles";

  ModuleManager::close(ModuleType::SMALL_MAP);
  standin::startFight(role(), {.monsterIds = {401010001}, .isSparring = true});
  // The fight is played out in full, so this wait has a far higher limit. The next one holds on
  // until the scene and the player are back.
  waitUntil([this] { return !standin::isFighting(role()); }, 400);
  waitUntil([this] { return !has("scene_loading") && has("king"); });
  open();
  // Only a lower bound, as the number of entities may differ after the fight. The point is that
  // the markers are still built.
  EXPECT_GE(find("preview_markers")->getChildrenCount(), others + 1) << "after a fight, too";

  standin::moveToScene(role(), VILLAGE, {14, 12});
  wait();
  EXPECT_FALSE(has("preview"));
}

TEST_F(SmallMapScreens, EveryScene) {
  openAt(VILLAGE, {18, 16});
  walkTo({14, 5});
  wait();
  shoot("smallMap/village");
  king().stopMove();
  const std::tuple<int, Point, const char*> places[] = {{HILL, {38, 15}, "hill"},
                                                        {CAVERN, {24, 18}, "cavern"},
                                                        {MILL, {8, 20}, "mill"},
                                                        {ESTATE, {20, 40}, "estate"}};
  for (const auto& [sceneId, tile, name] : places) {
    standin::moveToScene(role(), sceneId, tile);
    wait();
    // The window is opened only once the loading screen has gone, so that it shows the new scene.
    waitUntil([this] { return !has("scene_loading"); });
    open();
    shoot(std::string("smallMap/") + name);
  }
}

}  // namespace
