// The tables of the sample world against its tile maps.
#include <gtest/gtest.h>

#include <set>

#include "Headless.h"
#include "app/gamebase/map/SceneInfo.h"
#include "app/gamebase/map/TmxTileMap.h"
#include "art/ground/Scenery.h"
#include "config/Scenes.h"

using namespace pv;

namespace {

using Tile = std::pair<int, int>;

/// The tiles on which teleports and NPCs set a player down in that map.
std::vector<Tile> arrivalsIn(const std::string& mapFile) {
  // Every scene is searched, not just those on the wanted map, since a teleport or an NPC
  // elsewhere can lead in. Tiles come in the order of the scenes, and duplicates stay.
  std::vector<Tile> tiles;
  for (const SceneRow* scene : scenesReader::getScenes()) {
    for (const TeleportRow& teleport : scene->teleports) {
      // A teleport's own tile counts as a place too, on the map of the scene that owns it, while
      // its targets count on the maps they name.
      if (scenesReader::getMapFile(scene->id) == mapFile) tiles.emplace_back(teleport.x, teleport.y);
      for (const PassTarget& to : teleport.passTo)
        if (scenesReader::getMapFile(to.mapId) == mapFile) tiles.emplace_back(to.x, to.y);
    }
    // The check on param2 comes first, so a trip without a positive param2 is dropped before
    // param1 is looked up as a map.
    for (const NpcRow* npc : scenesReader::getNpcs(scene->id))
      for (const NpcRow::Teleport& trip : npc->teleportParams)
        if (trip.param2 > 0 && scenesReader::getMapFile(trip.param1) == mapFile)
          tiles.emplace_back(trip.param2, trip.param3);
  }
  return tiles;
}

std::vector<Tile> around(Tile tile) {
  const auto [x, y] = tile;
  return {{x - 1, y}, {x + 1, y}, {x, y - 1}, {x, y + 1}};
}

Point pointOf(Tile tile) { return {static_cast<double>(tile.first), static_cast<double>(tile.second)}; }

// Flood fill over the four neighbours of a tile. A tile may wait in the list several times, but
// only its first insertion spreads further. The fill ends because the map refuses tiles, so a
// blocked start gives an empty set.
std::set<Tile> reachableFrom(Tile start, const TmxTileMap& map) {
  std::set<Tile> reached;
  std::vector<Tile> open{start};
  while (!open.empty()) {
    const Tile tile = open.back();
    open.pop_back();
    if (!map.isCanMovePos(pointOf(tile)) || !reached.insert(tile).second) continue;
    for (const Tile& next : around(tile)) open.push_back(next);
  }
  return reached;
}

}  // namespace

TEST(Maps, EverybodyStandsInPlainSightAndCanBeReached) {
  const Headless app;
  for (const SceneRow* row : scenesReader::getScenes()) {
    const std::string file = scenesReader::getMapFile(row->id);
    const auto data = MapData::read(file);
    // A map with random parts has no fixed tiles to compare.
    if (data->hasRandom) continue;
    SCOPED_TRACE(row->name);
    const SceneInfo scene(row->id);  // in which standing NPCs block their tiles
    std::vector<Tile> places = arrivalsIn(file);
    // The fill below starts at the first place, so the list must not be empty.
    ASSERT_FALSE(places.empty());
    // One start is enough: if all other places are in this set, they are also connected with each
    // other.
    const std::set<Tile> reached = reachableFrom(places.front(), *scene.getTmxMap());

    for (const MonsterCenter& center : row->monsterCenters) places.emplace_back(center.x, center.y);
    for (const Tile& place : places)
      EXPECT_TRUE(reached.contains(place)) << place.first << ", " << place.second;
    // An NPC may block its own tile in this scene, so its four neighbours must be reachable
    // instead. Its own tile joins the list only for the check of types below.
    for (const NpcRow* npc : scenesReader::getNpcs(row->id)) {
      places.emplace_back(npc->x, npc->y);
      for (const Tile& beside : around(places.back())) EXPECT_TRUE(reached.contains(beside)) << npc->name;
    }
    // Types lie row by row: at a width of 40, tile (3, 2) has index 2 * 40 + 3 = 83. A covered
    // tile fails here, although one can walk on it.
    for (const auto& [x, y] : places)
      EXPECT_EQ(data->types.at(y * data->width + x), TitleTypenSuccess) << x << ", " << y;
  }
}

TEST(Maps, TheirTilesAgreeWithTheirLooks) {
  const Headless app;
  const std::set<std::string> tall{"tree",  "maple",   "peach", "willow", "pine",
                                   "house", "cottage", "hall",  "inn"};
  for (const SceneRow* row : scenesReader::getScenes()) {
    SCOPED_TRACE(row->name);
    const auto data = MapData::read(scenesReader::getMapFile(row->id));
    // The condition on hasRandom skips only the ground; the things of such a map are still
    // checked.
    for (std::size_t i = 0; i < data->ground.size() && !data->hasRandom; ++i) {
      const bool walkable = data->types[i] == TitleTypenSuccess || data->types[i] == TitleTypenCover;
      // The comparison relies on the order of GroundKind: Cliff and whatever follows it must not
      // be walkable.
      EXPECT_FALSE(walkable && (data->ground[i] == GroundKind::Water || data->ground[i] >= GroundKind::Cliff))
          << i;
    }
    for (const MapData::Thing& thing : data->things) {
      ASSERT_TRUE(art::sceneryNamed(thing.kind)) << thing.kind;
      if (!tall.contains(thing.kind)) continue;
      // Nobody walks through its foot, and whoever stands behind it fades.
      const auto typeAbove = [&](float pixels) {
        // Pixels count from the top here. With a tile height of 64, a thing at y 130 seen 50
        // pixels higher is in row 80 / 64 = 1. Near the upper border the value stops at 0.
        const int y = static_cast<int>(std::max(thing.y - pixels, 0.0f)) / data->tileHeight;
        return data->types.at(y * data->width + static_cast<int>(thing.x) / data->tileWidth);
      };
      EXPECT_EQ(typeAbove(0), TitleTypenNotMove) << thing.kind;
      EXPECT_NE(typeAbove(thing.width / 2), TitleTypenSuccess) << thing.kind;
    }
  }
}
