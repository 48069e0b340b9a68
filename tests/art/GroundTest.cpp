/*
 * Tests the painter of the ground and its scenery. Ground is painted in separate pieces, so the
 * main test paints two overlapping ones and compares what they share. The scenery test draws each
 * plant, building and prop alone, and the last one saves whole maps when PICTURES names a folder.
 */
#include <gtest/gtest.h>

#include "Headless.h"
#include "art/ground/GroundPainter.h"
#include "art/ground/Scenery.h"
#include "engine/map/MapData.h"
#include "engine/map/RandomMap.h"

using namespace pv;

namespace {

std::shared_ptr<const MapData> mapOf(const std::string& id) {
  auto map = MapData::read("Map/mapData/" + id + ".tmx");
  if (!map->hasRandom) return map;
  // A random map has no ground until it is dug. The callback puts the dug map into the local
  // variable, so it has to run before this function returns.
  const auto layer = make<RandomMap>(map, [&](auto dug) { map = dug; });
  layer->generateByTiles(DungeonPlan::dig(map->width, map->height, 7, 5, 9, 4).text());
  return map;
}

}  // namespace

TEST(Ground, APlaceLooksTheSameInEveryPieceThatShowsIt) {
  struct Case {
    const char *map, *what;
    int x, y;
  };
  const Case cases[] = {{"1", "a roof and a crown", 1400, 200},
                        {"1", "the landing", 2050, 1150},
                        {"1100001", "a cliff", 1900, 230},
                        {"1103001", "a wall and a lantern", 480, 600},
                        {"1102001", "rock and crystals", 1230, 400}};
  constexpr int side = 96;
  // The second piece starts 64 further right and down, so the two share a square of 32 by 32: its
  // pixel (0, 0) is (64, 64) in the first.
  constexpr int shift = 64;
  const Headless app;
  for (const auto& [id, what, x, y] : cases) {
    const auto map = mapOf(id);
    const Pixels first = paintGround(*map, x, y, side, side, 1);
    const Pixels second = paintGround(*map, x + shift, y + shift, side, side, 1);
    int difference = 0;
    for (int row = 0; row < side - shift; ++row)
      for (int i = 0; i < (side - shift) * 4; ++i)
        difference = std::max(difference, std::abs(first.at(shift, row + shift)[i] - second.at(0, row)[i]));
    EXPECT_LE(difference, 2) << what;
  }
}

TEST(Ground, AllSceneryCanBePainted) {
  for (const auto family : {art::plants(), art::buildings(), art::props()}) {
    for (const art::Scenery& scenery : family) {
      art::Sheet sheet(64, 64);
      sheet.frame({32, 56}, 0.1f);
      EXPECT_NO_THROW(art::paintScenery(sheet, scenery, art::Chance(1))) << scenery.name;
      // Painting without an exception is not enough: the sheet must differ from an empty one.
      EXPECT_NE(sheet.finish(), Pixels(64, 64)) << scenery.name;
    }
  }
}

TEST(GroundScreens, EveryMapWithItsSurroundings) {
  const char* folder = std::getenv("PICTURES");
  if (!folder) GTEST_SKIP();
  const Headless app;
  for (const std::string id : {"1", "1100001", "1102001", "1103001", "2000"}) {
    const auto map = mapOf(id);
    constexpr int margin = mapSurroundings / 2;
    const Pixels whole = paintGround(*map, -margin, -margin, map->width * map->tileWidth / 2 + 2 * margin,
                                     map->height * map->tileHeight / 2 + 2 * margin, 0.5);
    EXPECT_TRUE(writePng(whole, folder + ("/ground " + id + ".png")));
  }
}
