/*
 * Runs scenes and map lookups against the sample world's tables. Each test starts the game, or
 * enters it where a role is needed, before it builds a SceneInfo, then asks for walkable tiles,
 * paths, teleports or models. The conversions without a map id of their own depend on the current
 * scene in MapConfig, which the first test sets itself. One test replaces a table on disk and
 * drops the loaded copy to see the fallbacks for models.
 */
#include <gmock/gmock.h>

#include "GameTest.h"
#include "app/common/ModelUrls.h"
#include "app/gamebase/map/MapConfig.h"
#include "app/gamebase/map/MapUtil.h"
#include "app/gamebase/map/RoleModelConfig.h"
#include "app/gamebase/map/SceneInfo.h"
#include "app/gamebase/queries/MapActivityQueries.h"
#include "app/gamedefine/client/clientDefine.h"
#include "app/gamedefine/server/SystemParamDef.h"
#include "app/modules/Public/Cache/ServerTimeCache.h"
#include "config/Monsters.h"
#include "engine/files/EngineUtil.h"

using namespace MapDefines;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Map ids from the sample tables; the tiles and NPC ids used below belong to these maps.
constexpr int VILLAGE = 1, HILL = 1100001, CAVERN = 1102001, ESTATE = 2000;

MapPoint tileOf(const SceneItem& item, int mapId) { return {mapId, item.tile().x, item.tile().y}; }

using Scenes = GameTest;

}  // namespace

TEST_F(Scenes, ConvertBetweenTilesAndBothKindsOfPixels) {
  start();
  MapConfig::setCurSceneInfo(std::make_shared<SceneInfo>(VILLAGE));
  const double top = MapConfig::curSceneInfo()->getRealHeight();
  // Pixels count y from the bottom, tiles from the top. An x of 63.9 is still column 0, but 63.5
  // below the top already counts as 64 and so as row 1.
  EXPECT_EQ(MapUtil::pixel2TilePos({0, 63.9, top - 63}), (MapPoint{VILLAGE, 0, 0}));
  EXPECT_EQ(MapUtil::pixel2TilePos({0, 64, top - 63.5}), (MapPoint{VILLAGE, 1, 1}));
  EXPECT_EQ(MapUtil::pixel2PixelPosEx({0, 5, 7}), (MapPoint{VILLAGE, 5, top - 7}));
  // The order is x - y * height: whatever stands lower on the map is drawn in front, and x decides
  // between equals.
  EXPECT_EQ(MapUtil::getZOrderByPixelPos({0, 10, 2}), 10 - 2 * top);
  // The middle of tile (1, 0) is 64 + 32 = 96 from the left; the offset makes it 100, halved to
  // 50. The y offset lifts the item, so it is 32 - 2 = 30 below the top before scaling.
  EXPECT_EQ(MapConfig::curSceneInfo()->getSceneItemPixelPos({.x = 1, .xOffset = 4, .yOffset = 2}, 0.5),
            (MapPoint{VILLAGE, 50, (top - 30) / 2}));

  // Another map has its own sizes.
  EXPECT_EQ(MapUtil::tile2PixelPos({ESTATE, 17, 22}), (MapPoint{ESTATE, 1400, 2300}));
  // An id without a map throws instead of giving an empty scene.
  EXPECT_THROW(SceneInfo(404), pv::Error);
}

TEST_F(Scenes, PathsLeadAroundStandingNpcs) {
  start();
  const SceneInfo village(VILLAGE);
  for (const NpcRow* npc : village.getNpcs()) {
    // Dynamic NPCs and those that teleport leave their tile free; the others block it.
    const bool blocks = !npc->dynamic && !npc->hasType(Define::NPC_TYPE_TELEPORT);
    EXPECT_EQ(village.isCanMove(tileOf(*npc, VILLAGE)), !blocks) << npc->id;
  }
  MapPoint at{VILLAGE, 7, 25};
  // A blocked goal gives no path at all, not one that stops beside it.
  EXPECT_THAT(village.findPath(at, tileOf(*village.getNpcInfo(601), VILLAGE)), IsEmpty());

  const MapPoint exit = MapConfig::getNeaRestPostion(VILLAGE, HILL).value();
  // The path leaves out its start, or the first distance would be 0, and includes its goal. An
  // empty path would fail at the last check, because the start isn't the exit.
  for (const MapPoint& step : village.findPath(at, exit)) {
    EXPECT_EQ(MapPoint::distance(at, step), 1);
    at = step;
  }
  EXPECT_EQ(at, exit);
}

TEST_F(Scenes, WhoOwnsABoatWalksOnLandAndWater) {
  enterGame();
  // The scene is built before the boat is given, so it must ask about the boat at each call and
  // not keep the answer from its construction.
  const SceneInfo village(VILLAGE);
  const MapPoint land{VILLAGE, 7, 25}, lake{VILLAGE, 39, 31};
  for (const bool hasBoat : {false, true}) {
    if (hasBoat) standin::give(role(), {standin::item(28131)});
    // Lets the new item arrive before the map is asked.
    settle();
    EXPECT_TRUE(village.isCanMove(land));
    EXPECT_EQ(village.isCanMove(lake), hasBoat);
    EXPECT_EQ(village.findPath(land, lake).empty(), !hasBoat);
  }
  EXPECT_THAT(village.findPath(lake, land), testing::Contains(land));
}

TEST_F(Scenes, TheCavernTakesTheServersLayoutOrDigsItsOwn) {
  start();
  // The text holds columns, rows and then the tiles row by row, with 1 for floor: 110 above 011.
  // The way is (1, 0), (1, 1), (2, 1), three steps without the start.
  const SceneInfo given(CAVERN, "3,2:110011");
  EXPECT_EQ(given.getNumTileCol(), 3);
  EXPECT_EQ(given.findPath({CAVERN, 0, 0}, {CAVERN, 2, 1}).size(), 3u);

  // Without a layout the floor isn't known beforehand, so it is enough that some tile can be
  // walked on.
  const SceneInfo dug(CAVERN);
  bool hasFloor = false;
  for (double x = 0; x < dug.getNumTileCol(); ++x)
    for (double y = 0; y < dug.getNumTileRow(); ++y) hasFloor |= dug.isCanMove({CAVERN, x, y});
  EXPECT_TRUE(hasFloor);
}

TEST_F(Scenes, TeleportsAndBossesAreFoundOnAnyMap) {
  start();
  EXPECT_EQ(std::get<const TeleportRow*>(MapConfig::getTeleportBy2MapId(HILL, VILLAGE))->id, 104002);
  // An empty NextLeg means that no teleport was found, here because both maps are the same.
  EXPECT_EQ(MapConfig::getTeleportBy2MapId(HILL, HILL), MapConfig::NextLeg{});
  const MapPoint gate = tileOf(*scenesReader::findTelpetortInfo(104005), ESTATE);
  for (const int target : {VILLAGE, HILL}) {
    EXPECT_EQ(MapConfig::getTeleportBy2MapId(ESTATE, target), MapConfig::NextLeg{}) << "in another group";
    // Though no teleport leads directly to the target, the way out of the estate is the same gate
    // for both. The reverse direction finds nothing.
    EXPECT_EQ(MapConfig::getNeaRestPostion(ESTATE, target), gate);
  }
  EXPECT_FALSE(MapConfig::getNeaRestPostion(VILLAGE, ESTATE));
  EXPECT_TRUE(MapConfig::getNpcInfoById(611));
  EXPECT_FALSE(MapConfig::getNpcInfoById(607));  // in a dungeon

  const MonsterCenter* boss = MapConfig::getBossCenterInfo(HILL, 401020009);
  ASSERT_TRUE(boss);
  const pv::Point there = MapUtil::tile2PixelPos(tileOf(*boss, HILL)).point();
  EXPECT_EQ(MapConfig::getNearestBossCenterInfo(HILL, there), boss);
  // Orders in the last argument are passed over, so the boss on this very spot is no longer the
  // nearest.
  EXPECT_NE(MapConfig::getNearestBossCenterInfo(HILL, there, {boss->order}), boss);
}

TEST_F(Scenes, AllRowsNameWhatExistsAndTeleportsEndOnOpenGround) {
  start();
  for (const SceneRow* row : scenesReader::getScenes()) {
    SCOPED_TRACE(row->id);
    for (const NpcRow* npc : scenesReader::getNpcs(row->id))
      EXPECT_TRUE(modelResReader::getModelConfig(npc->modelId)) << npc->id;
    for (const MonsterCenter& center : row->monsterCenters)
      EXPECT_TRUE(monstersReader::getMonstersConfig(center.entityId)) << center.entityId;
    const SceneInfo scene(row->id);
    for (const TeleportRow& teleport : row->teleports) {
      // A teleport without a target throws here and fails the test. Only its first target is
      // checked, in a scene of its own with its own blocking NPCs.
      const PassTarget& to = teleport.passTo.at(0);
      EXPECT_TRUE(scene.isCanMove(tileOf(teleport, row->id))) << teleport.id;
      EXPECT_TRUE(SceneInfo(to.mapId).isCanMove(tileOf({.x = to.x, .y = to.y}, to.mapId))) << teleport.id;
    }
  }
}

TEST_F(Scenes, AnEndedActivityIsForgotten) {
  enterGame();
  auto& activities = featureQueries<MapActivityQueries>();
  activities.getActivityCode.answer(7);
  // The activity ends two seconds from the server's present time, so the wait of three seconds
  // passes the end. Afterwards its entry must be gone too, not just ignored.
  activities.endDtByCode[7] = Cache::serverTimeCache().getServerTime() + 2;
  EXPECT_TRUE(MapUtil::isInActivity(601));
  wait(3);
  EXPECT_FALSE(MapUtil::isInActivity(601));
  EXPECT_THAT(activities.endDtByCode, IsEmpty());
}

TEST_F(Scenes, ModelsFallBackOnTheDefaultOfTheirKind) {
  start();
  EXPECT_EQ(ModelUrls::getNpcModelInfo(200001).id, 410001);
  // Without a default an unknown track gives nothing; the caller has to name the default to get
  // it.
  EXPECT_FALSE(ModelUrls::getTrackModelInfo(404));
  EXPECT_EQ(ModelUrls::getTrackModelInfo(404, ModelUrls::DEFAULT_TRACK)->id, ModelUrls::DEFAULT_TRACK);

  writeTable("roleModels.json", R"({
    "defaultClothes": "1", "defaultWeapon": "2", "models": {
      "1": {"path": "Role/%s", "divCareer": true, "variants": {"3": ["robe", "sash"]}},
      "2": {"path": "Weapon/%s", "variants": {"0": ["staff"]}}}})");
  // Drops the copy already loaded, so that the lookups read the table just written.
  EngineUtil::forget("tables/roleModels.json");
  // The unknown 404 falls back on clothes 1, whose variant 3 fills the path twice. Clothes 1
  // divide by career, so 4 finds no variant. The weapon doesn't, so it takes variant 0 even for 5.
  // Wings have no default and stay empty.
  EXPECT_THAT(RoleModelConfig::getRoleModel("404", 3).model, ElementsAre("Role/robe", "Role/sash"));
  EXPECT_THAT(RoleModelConfig::getRoleModel("1", 4).model, IsEmpty());
  EXPECT_THAT(RoleModelConfig::getWeaponModel("404", 5), ElementsAre("Weapon/staff"));
  EXPECT_THAT(RoleModelConfig::getWingModel("404", 5), IsEmpty());
}
