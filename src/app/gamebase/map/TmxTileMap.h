#pragma once

#include "engine/map/TMXTiledMap.h"

/// The ground of a scene.
class TmxTileMap : public pv::TMXTiledMap {
 public:
  /// The sizes are those of a random dungeon, in tiles.
  explicit TmxTileMap(int mapId, int randMapWidth = 0, int randMapHeight = 0);

  Node::Ptr getEntityLayer() const { return getLayer("entity"); }

  // Both do nothing unless the map is a random dungeon.
  void generate(int roomCount, int minRoomSize, int maxRoomSize);
  void generateByTiles(std::string_view tiles);
};
