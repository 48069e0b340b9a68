/*
 * Checks maps from the tile file to the finished picture: finding ways, tile types, occupied
 * tiles, random dungeons, and ground painted from tiles. Helpers turn drawings into grids, ways
 * into text and short lists of numbers into map files, so that the expected results can be read
 * beside the input. Maps are loaded by name through the update folder or from the game's own
 * files, which requires a running Headless; ways on a bare grid need none. The Screens tests
 * compose whole scenes and hand them over as pictures.
 */
#include <gtest/gtest.h>

#include "Headless.h"
#include "TestArtist.h"
#include "engine/draw/TextureManager.h"
#include "engine/files/EngineUtil.h"
#include "engine/map/RandomMap.h"
#include "engine/map/TMXTiledMap.h"
#include "engine/nodes/SkeletonAnimation.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/Scene.h"

using namespace pv;

namespace {

/// A grid drawn with '#' for closed tiles.
Grid grid(const std::vector<std::string>& rows) {
  // The width comes from the first row, so there must be at least one row and all must be equally
  // long. Tiles are stored row by row from the top, at y × width + x.
  Grid grid{static_cast<int>(rows[0].size()), static_cast<int>(rows.size()), {}};
  for (const auto& row : rows)
    for (const char tile : row) grid.open.push_back(tile != '#');
  return grid;
}

// Each tile is followed by a space, the last one too; no way at all gives an empty text.
std::string way(const std::vector<Point>& path) {
  std::string text;
  for (const Point tile : path) text += std::to_string(int(tile.x)) + "," + std::to_string(int(tile.y)) + " ";
  return text;
}

/// A map file of 4 × 3 tiles whose obstacle layer is given as kinds + 1, 0 for no tile.
std::string mapFile(const std::string& tiles, const std::string& properties = "") {
  std::string text = R"(<map orientation="orthogonal" width="4" height="3" tilewidth="64" tileheight="32">
<properties>)" + properties +
                     R"(</properties><tileset firstgid="1" tilewidth="64" tileheight="32">)";
  for (const char* id : {"0", "1", "2"})
    text += std::string("<tile id=\"") + id + R"("><properties><property name="kind" value=")" + id +
            "\"/></properties></tile>";
  return text + "</tileset>\n<layer name=\"obstacle\"><data encoding=\"csv\">" + tiles +
         "</data></layer><layer name=\"randmap\"/><objectgroup name=\"entity\"/></map>";
}

}  // namespace

TEST(Map, WaysAreShortThenStraight) {
  struct Case {
    std::vector<std::string> rows;
    Point from, to;
    int directions;
    std::string expected;
  };
  // A way leaves out its start and includes its end; only when both are the same does it hold that
  // tile. All shortest ways from 0,0 to 2,2 take four steps, and the one with a single turn is
  // expected. A closed start may be left, a closed end is not reached. In 8 directions a diagonal
  // is refused when a tile beside it is closed.
  const std::vector<Case> cases = {
      {{"...", "...", "..."}, {0, 0}, {2, 2}, 4, "1,0 2,0 2,1 2,2 "},  // one turn
      {{".#.", "...", ".#."}, {0, 0}, {2, 0}, 4, "0,1 1,1 2,1 2,0 "},  //
      {{".#.", ".#.", ".#."}, {0, 0}, {2, 0}, 4, ""},                  // no way
      {{"...", ".#.", "..."}, {0, 0}, {1, 1}, 4, ""},                  // closed end
      {{"#..", "...", "..."}, {0, 0}, {2, 0}, 4, "1,0 2,0 "},          // closed start
      {{"#.."}, {0, 0}, {0, 0}, 4, "0,0 "},                            // already there
      {{"..."}, {0, 0}, {3, 0}, 4, ""},                                // outside
      {{"...", "...", "..."}, {0, 0}, {2, 2}, 8, "1,1 2,2 "},          //
      {{".#.", "...", "..."}, {0, 0}, {1, 1}, 8, "0,1 1,1 "},          // not past a corner
  };
  // One finder serves grids of different sizes, so nothing from an earlier search may leak into
  // the next.
  PathFinder finder;
  for (const auto& [rows, from, to, directions, expected] : cases) {
    EXPECT_EQ(way(finder.find(grid(rows), from, to, directions)), expected) << rows[0] << directions;
  }
}

TEST(Map, TellsTypesAndLeadsAroundWhoStandsThere) {
  Headless app;
  EngineUtil::write("update/Map/mapData/7.tmx",
                    mapFile("0,0,0,0, 1,2,3,0, 0,0,0,0", R"(<property name="sharedMapId" value="lake"/>)"));
  // The middle row "1,2,3,0" becomes kinds 0, 1, 2 and no tile, which the types below follow from
  // left to right. The rows above and below are free.
  const auto map = make<TMXTiledMap>("Map/mapData/7.tmx");
  EXPECT_EQ(map->getSharedMapId(), "lake");
  // 4 × 64 and 3 × 32 pixels.
  EXPECT_EQ(map->getRealMapSize(), (Size{256, 96}));
  EXPECT_EQ(map->getCurPosTitleType({0, 1}), TitleTypenNotMove);
  EXPECT_EQ(map->getCurPosTitleType({1, 1}), TitleTypenWaterMove);
  EXPECT_EQ(map->getCurPosTitleType({2, 1}), TitleTypenCover);
  EXPECT_EQ(map->getCurPosTitleType({3, 1}), TitleTypenSuccess);
  // x = 4 is just outside a map 4 tiles wide.
  EXPECT_EQ(map->getCurPosTitleType({4, 1}), TitleTypenNull);
  for (const double x : {1, 2, 3}) EXPECT_TRUE(map->isCanMovePos({x, 1}, FindTypenWater)) << x;
  // Without the second argument water is closed, although it was open just above.
  EXPECT_FALSE(map->isCanMovePos({1, 1}));
  // The middle row can be crossed at x = 2 and x = 3 only. The checks that follow close and reopen
  // these two gaps.
  EXPECT_EQ(way(map->findPath({2, 0}, {2, 2})), "2,1 2,2 ");

  map->saveOccupiedPos("601", {2, 1});
  // Two keys may hold the same tile.
  map->saveOccupiedPos("602", {2, 1});
  EXPECT_EQ(way(map->findPath({2, 0}, {2, 2})), "3,0 3,1 3,2 2,2 ");
  // An occupied tile cannot be the end of a way either.
  EXPECT_EQ(way(map->findPath({2, 0}, {2, 1})), "");
  map->saveOccupiedPos("601", {3, 1});  // moves, and 602 still stands there
  // 602 holds one gap and 601 now the other, so no way is left.
  EXPECT_EQ(way(map->findPath({2, 0}, {2, 2})), "");
  map->removeOccupiedPosByKey("602");
  // Once its last holder is gone, the tile has the type from the file again.
  EXPECT_EQ(map->getCurPosTitleType({2, 1}), TitleTypenCover);
  map->clearOccupiedPos();
  EXPECT_EQ(map->getCurPosTitleType({3, 1}), TitleTypenSuccess);
}

TEST(Map, ABrokenFileIsNamedAndLeavesGroundToStandOn) {
  struct Case {
    std::string content, told;
  };
  // Reading stops at the first entry that is not a number, so "0,0,x,0" counts as 2 tiles and the
  // 0 after the x is not used.
  const std::vector<Case> cases = {
      {"", "Map/mapData/8.tmx: there is no such file"},
      {"<map><layer></map>", "Map/mapData/8.tmx, line 1: Start-end tags mismatch"},
      {mapFile("0,0,0"), "Map/mapData/8.tmx, line 3: the layer must hold 12 tiles, 3 could be read"},
      {mapFile("0,0,x,0"), "Map/mapData/8.tmx, line 3: the layer must hold 12 tiles, 2 could be read"},
  };
  for (const auto& [content, told] : cases) {
    Headless app;
    // Empty content stands for a file that does not exist.
    if (!content.empty()) EngineUtil::write("update/Map/mapData/8.tmx", content);
    const auto map = make<TMXTiledMap>("Map/mapData/8.tmx");
    EXPECT_EQ(app.errors(), std::vector<std::string>{told});
    // Even without a usable file, three steps along the top row must be possible.
    EXPECT_EQ(map->findPath({0, 0}, {3, 0}).size(), 3u);
  }
}

TEST(Map, DungeonsHangTogetherAndTravelAsText) {
  for (unsigned seed = 0; seed < 200; seed += 9) {
    // Derives varied sizes from the seed, 5 to 94 wide and 5 to 74 high. Seed 9 gives 68 × 52.
    const int width = 5 + static_cast<int>(seed * 7 % 90), height = 5 + static_cast<int>(seed * 13 % 70);
    const auto plan = DungeonPlan::dig(width, height, static_cast<int>(seed % 30), 3, 8, seed);
    const Grid floor{plan.width, plan.height, plan.floor};
    PathFinder finder;
    // A negative x means that no floor has been seen yet.
    Point first{-1, -1};
    for (int i = 0; i < width * height; ++i) {
      if (!plan.floor[static_cast<std::size_t>(i)]) continue;
      const Point tile{static_cast<double>(i % width), static_cast<double>(i / width)};
      if (first.x < 0) first = tile;
      // If each floor tile can be reached from the first one, the whole floor hangs together. For
      // the first tile itself the way holds that tile, so it is not empty.
      ASSERT_FALSE(finder.find(floor, first, tile).empty()) << "seed " << seed;
    }
    // Also fails if there was no floor at all, since x would still be -1.
    ASSERT_GE(first.x, 1) << "seed " << seed;
    EXPECT_EQ(DungeonPlan::read(plan.text())->floor, plan.floor);
  }
  // A plan is "width,height:" followed by one 0 or 1 for each tile. Some of these look right after
  // careless arithmetic: -1 × -1 is 1, which matches one digit, and 65536 × 65536 wraps to 0 in 32
  // bits, which matches none.
  for (const char* text : {"", "2", "2,2", "2,2:", "2,2:111", "2,2:11111", "2,2:1121", "-1,-1:1",
                           "0,0:", "257,1:1", "65536,65536:", "99999999999,1:1"}) {
    EXPECT_FALSE(DungeonPlan::read(text)) << text;
  }

  Headless app;
  EngineUtil::write("update/Map/mapData/9.tmx", mapFile("0,0,0,0,0,0,0,0,0,0,0,0"));
  const auto map = make<TMXTiledMap>("Map/mapData/9.tmx", 3, 2);
  const auto random = map->getLayer<RandomMap>("randmap");
  // The rows are 110 and 011, so the only way leads down in the middle column, and the 0 at 2,0 is
  // closed.
  random->generateByTiles("3,2:110011");
  EXPECT_EQ(way(map->findPath({0, 0}, {2, 1})), "1,0 1,1 2,1 ");
  EXPECT_EQ(map->getCurPosTitleType({2, 0}), TitleTypenRandNotMove);
  random->generateByTiles("3,2:1");  // no plan: nothing changes
  // The size given to the constructor counts, not the 4 × 3 of the file, and the refused plan left
  // it alone.
  EXPECT_EQ(map->getMapSize(), (Size{3, 2}));
  // 3 × 64 and 2 × 32 pixels, halved.
  EXPECT_EQ(random->getRandSmallMap(0.5)->getContentSize(), (Size{96, 32}));
}

TEST(Map, PiecesOfBigMapsArePaintedFromTheirTiles) {
  Headless app;
  const auto map = make<TMXTiledMap>("Map/mapData/1.tmx");
  ASSERT_TRUE(map->isBigMap());
  EXPECT_EQ(map->getSplitMapSize(), (Size{5, 4}));
  // The name holds the map, then the row, then the column; 3 and 4 are the last ones of a map
  // split into 5 × 4 pieces.
  EXPECT_EQ(TextureManager::size("Map/1/1_3_4.png"), (Size{512, 512}));
  EXPECT_EQ(TextureManager::size("Map/minimap/1_mini.png"), (Size{960, 768}));
  // Refused are a row and a column too far, a piece whose number differs from its folder, a map 2,
  // and a negative row.
  for (const char* none :
       {"Map/1/1_6_0.png", "Map/1/1_0_7.png", "Map/1/2_0_0.png", "Map/2/2_0_0.png", "Map/1/1_-3_0.png"}) {
    EXPECT_FALSE(TextureManager::exists(none)) << none;
  }
}

TEST(Map, TheGroundOfASmallMapGoesOnBeyondItsBorder) {
  Headless app;
  const auto scene = make<Scene>();
  Scene::run(scene);
  EngineUtil::write("update/Map/mapData/7.tmx", mapFile("0,0,0,0,0,0,0,0,0,0,0,0"));
  const auto map = make<TMXTiledMap>("Map/mapData/7.tmx");
  map->setPosition(250, 600);
  scene->addChild(map);
  app.step();
  // The flag is shared by all tests, so its old value is kept and put back as soon as the picture
  // is taken.
  const bool paintsAnyway = std::exchange(TestArtist::paintsGround, true);
  const Pixels screen = app.pixels();
  TestArtist::paintsGround = paintsAnyway;
  // The map is only 256 × 96 pixels, so the first two points, near opposite corners of the screen,
  // lie well outside it. A green value above 0 is enough to tell painted ground from black.
  for (const auto& [x, y] : {std::pair(5, 5), std::pair(740, 1320), std::pair(380, 690)})
    EXPECT_GT(screen.at(x, y)[1], 0) << "black at " << x << ", " << y;
}

TEST(Screens, Village) {
  Headless app;
  const auto scene = make<Scene>();
  Scene::run(scene);
  const auto map = make<TMXTiledMap>("Map/mapData/1.tmx");
  map->getLayer("obstacle")->setVisible(false);
  map->setPosition(-900, -500);
  scene->addChild(map);
  const double height = map->getRealMapSize().height;
  for (int row = 0; row < 4; ++row) {
    for (int column = 0; column < 5; ++column) {
      const auto piece =
          make<Sprite>("Map/1/1_" + std::to_string(row) + "_" + std::to_string(column) + ".png");
      // Anchored at its top left corner, because y grows upwards while rows count downwards: row 0
      // hangs from the upper edge of the map and each further row 512 lower.
      piece->setAnchorPoint({0, 1});
      piece->setPosition(column * 512, height - row * 512);
      map->addChild(piece);
    }
  }
  for (int i = 0; i < 3; ++i) {
    const char* names[] = {"EntityModel/girl_2.json", "EntityModel/old man_0.json",
                           "EntityModel/badger_0.json"};
    const auto figure = make<SkeletonAnimation>(names[i], "");
    // Places the three at x 1180, 1310 and 1440, with the middle one 90 lower.
    figure->setPosition(1180 + 130 * i, 1160 - 90 * (i % 2));
    map->addChild(figure);
    figure->setAnimation(0, i == 0 ? "move" : "idle", true);
  }
  app.run(0.2);
  app.picture("village.png");
}

TEST(Screens, Dungeon) {
  Headless app;
  const auto scene = make<Scene>();
  Scene::run(scene);
  EngineUtil::write("update/Map/mapData/9.tmx", mapFile("0,0,0,0,0,0,0,0,0,0,0,0"));
  const auto map = make<TMXTiledMap>("Map/mapData/9.tmx", 40, 50);
  map->getLayer<RandomMap>("randmap")->generate(9, 5, 9);
  map->getLayer("obstacle")->setVisible(false);
  map->setPosition(-700, -300);
  scene->addChild(map);
  app.step();
  // Lets work that is still pending finish, so that the picture does not depend on timing.
  app.settle();
  app.picture("dungeon.png");
}

TEST(Map, TheMapsOfTheWorldCanBeWalked) {
  // From where a road enters to where it leaves.
  const std::tuple<const char*, Point, Point> ways[] = {{"1", {0, 25}, {36, 17}},
                                                        {"1100001", {0, 20}, {47, 17}},
                                                        {"1103001", {4, 6}, {20, 20}},
                                                        {"2000", {17, 79}, {6, 26}}};
  for (const auto& [id, from, to] : ways) {
    // A new app for each map, so an error is reported under the map that caused it.
    Headless app;
    const auto map = make<TMXTiledMap>("Map/mapData/" + std::string(id) + ".tmx");
    EXPECT_FALSE(map->findPath(from, to).empty()) << id;
    EXPECT_EQ(app.errors(), std::vector<std::string>{});
  }
  Headless app;
  const auto cavern = make<TMXTiledMap>("Map/mapData/1102001.tmx", 40, 30);
  // Holds only if the layer exists and really is a RandomMap.
  ASSERT_TRUE(cavern->getLayer<RandomMap>("randmap"));
}
