#include "app/gamebase/map/TmxTileMap.h"

#include "config/Scenes.h"
#include "engine/map/RandomMap.h"

TmxTileMap::TmxTileMap(int mapId, int randMapWidth, int randMapHeight)
    : TMXTiledMap(scenesReader::getMapFile(mapId), randMapWidth, randMapHeight) {
  setMapId(mapId);
}

void TmxTileMap::generate(int roomCount, int minRoomSize, int maxRoomSize) {
  if (const auto layer = getLayer<pv::RandomMap>("randmap"))
    layer->generate(roomCount, minRoomSize, maxRoomSize);
}

void TmxTileMap::generateByTiles(std::string_view tiles) {
  if (const auto layer = getLayer<pv::RandomMap>("randmap")) layer->generateByTiles(tiles);
}
