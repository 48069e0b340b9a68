/*
 * Loads a scene's tiles into one grid and answers from it where a figure can stand, what hides it
 * and how far apart places are. The constructor fills the grid, and the other members only read
 * it. Questions about a tile go through `typeOf`, which also answers for tiles off the map. Pixels
 * have to pass through `tileOf` first.
 */
#include "rules/scene/Terrain.h"

#include <algorithm>
#include <cmath>

#include "config/Scenes.h"
#include "engine/files/EngineUtil.h"
#include "engine/map/RandomMap.h"

using pv::Point;

namespace standin {

Terrain::Terrain(const SceneRow& scene, const std::string& tiles) {
  // The shipped file, whatever a client in this process has downloaded.
  const auto map = pv::MapData::read(pv::EngineUtil::assetFolder() + scenesReader::getMapFile(scene.id));
  tileSize_ = {static_cast<double>(map->tileWidth), static_cast<double>(map->tileHeight)};
  if (const auto plan = pv::DungeonPlan::read(tiles)) {
    width_ = plan->width;
    height_ = plan->height;
    // Row by row, as `typeOf` reads it. Walls stay closed to boats too.
    for (const bool isFloor : plan->floor)
      types_.push_back(isFloor ? pv::TitleTypenSuccess : pv::TitleTypenRandNotMove);
  } else {
    width_ = map->width;
    height_ = map->height;
    types_ = map->types;
  }
}

Point Terrain::centreOf(Point tile) const {
  return {(tile.x + 0.5) * tileSize_.width, (tile.y + 0.5) * tileSize_.height};
}

// Rounds down, not towards zero: a point just left of the map gives column -1, not 0.
Point Terrain::tileOf(Point point) const {
  return {std::floor(point.x / tileSize_.width), std::floor(point.y / tileSize_.height)};
}

pv::PathFinderTitleType Terrain::typeOf(Point tile) const {
  if (tile.x < 0 || tile.y < 0 || tile.x >= width_ || tile.y >= height_) return pv::TitleTypenNotMove;
  // On a map 50 tiles wide, (3, 2) is entry 103. Coordinates must be whole, since y = 2.5 would
  // land half a row further on.
  return types_[static_cast<std::size_t>(tile.y * width_ + tile.x)];
}

bool Terrain::isCovered(Point tile) const { return typeOf(tile) == pv::TitleTypenCover; }

bool Terrain::isOpen(Point tile, bool byBoat) const {
  const auto type = typeOf(tile);
  return type == pv::TitleTypenSuccess || type == pv::TitleTypenCover ||
         (byBoat && type == pv::TitleTypenWaterMove);
}

std::vector<Point> Terrain::openTilesNear(Point tile, int reach, bool byBoat) const {
  // From off the map, the search starts at the nearest edge tile.
  tile = {std::clamp<double>(tile.x, 0, width_ - 1), std::clamp<double>(tile.y, 0, height_ - 1)};
  std::vector<Point> tiles;
  for (int y = -reach; y <= reach; ++y) {
    for (int x = -reach; x <= reach; ++x)
      if (const Point near{tile.x + x, tile.y + y}; isOpen(near, byBoat)) tiles.push_back(near);
  }
  // Equally near tiles keep the scan's order: upper rows first, then left to right.
  std::ranges::stable_sort(tiles, {}, [tile](Point near) { return Point::distance(tile, near); });
  return tiles;
}

std::vector<Point> Terrain::line(Point from, Point to) const {
  // The added 1 prevents a division by zero when both ends coincide. 160 pixels on 64-pixel tiles
  // make 21 steps, so 22 points.
  const int steps = 1 + static_cast<int>(8 * Point::distance(from, to) / tileSize_.width);
  std::vector<Point> points;
  // The last step yields exactly `to`, which `awaitTeleport` compares against.
  for (int step = 0; step <= steps; ++step)
    points.push_back(
        {std::lerp(from.x, to.x, 1.0 * step / steps), std::lerp(from.y, to.y, 1.0 * step / steps)});
  return points;
}

// A diagonal neighbour is 1 away.
double tilesBetween(Point a, Point b) { return std::max(std::abs(a.x - b.x), std::abs(a.y - b.y)); }

bool namesOverlap(Point a, Point b) { return std::abs(a.x - b.x) < 3 && std::abs(a.y - b.y) < 2; }

bool figuresOverlap(Point a, Point b) { return a.x == b.x && std::abs(a.y - b.y) <= 2; }

}  // namespace standin
