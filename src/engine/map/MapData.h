// What a map file says. It never changes once read, so workers may paint from it.
#pragma once

#include <map>
#include <vector>

#include "engine/core/Base.h"
#include "engine/map/PathFinder.h"

namespace pv {

/// What a tile is for those who walk.
enum PathFinderTitleType : std::int8_t {
  TitleTypenNull = -1,  // outside the map
  TitleTypenNotMove = 0,
  TitleTypenWaterMove = 1,    // for boats
  TitleTypenCover = 2,        // who stands there is half hidden
  TitleTypenRandNotMove = 3,  // wall of a dungeon laid out by chance
  TitleTypenOccupied = 4,
  TitleTypenSuccess = 5,
};

/// Read from orthogonal Tiled maps with CSV layers and the tile sets inside. Map properties: `sharedMapId`,
/// the id in the names of its pictures (else the file's own name), and `bigMap`. In the layer "obstacle" the
/// tile property `kind` tells the type; where no tile lies, one can walk.
struct MapData {
  std::string sharedMapId;
  bool bigMap = false;
  int width = 0, height = 0, tileWidth = 0, tileHeight = 0;
  std::vector<PathFinderTitleType> types;  // row by row from the top
  bool hasObstacles = false, hasEntities = false, hasRandom = false;

  /// Throws `Error` with file, line and what is wrong.
  static std::shared_ptr<const MapData> read(const std::string& path);
};

}  // namespace pv
