// The content of a map file. Immutable once read, so worker threads may use it.
#pragma once

#include <map>
#include <vector>

#include "engine/core/Base.h"
#include "engine/map/PathFinder.h"

namespace pv {

/// The type of a tile, for movement and path finding.
enum PathFinderTitleType : std::int8_t {
  TitleTypenNull = -1,  // outside the map
  TitleTypenNotMove = 0,
  TitleTypenWaterMove = 1,    // for boats
  TitleTypenCover = 2,        // a figure on it is half hidden
  TitleTypenRandNotMove = 3,  // wall of a random dungeon
  TitleTypenOccupied = 4,
  TitleTypenSuccess = 5,
};

/// Ground materials. Later ones are drawn over earlier ones. `Floor` and `Rock` make a cavern, `Stone` is
/// paving.
enum class GroundKind : std::uint8_t {
  Water,
  Sand,
  Floor,
  Earth,
  Grass,
  Field,
  Stone,
  Wood,
  Cliff,
  Rock,
  Wall
};
constexpr int groundKinds = 11;

/// So far beyond a map's border its ground is still painted, in pixels.
constexpr int mapSurroundings = 1024;

/// Read from orthogonal Tiled maps with CSV layers and the tile sets inside. Map properties: `sharedMapId`,
/// the id in the names of its pictures (else the file's own name), and `bigMap`. In the layer "obstacle" the
/// tile property `kind` tells the type; where no tile lies, one can walk. For the looks, tiles of the other
/// layers say what the `ground` is made of ("water", "sand" … "wall"), or which `thing` stands there ("tree",
/// "house" …), `size` tiles wide.
struct MapData {
  struct Thing {
    std::string kind;
    float x = 0, y = 0;  // of its foot, in pixels from the top left
    float width = 0;
  };

  std::string sharedMapId;
  bool bigMap = false;
  int width = 0, height = 0, tileWidth = 0, tileHeight = 0;
  std::vector<PathFinderTitleType> types;  // row by row from the top
  std::vector<GroundKind> ground;
  std::vector<Thing> things;  // sorted back to front
  bool hasObstacles = false, hasEntities = false, hasRandom = false;

  /// Throws `Error` with file and line for an invalid file.
  static std::shared_ptr<const MapData> read(const std::string& path);
};

}  // namespace pv
