/*
 * Builds a scene from its table row and answers questions about its tiles, coordinates and paths.
 * The scene the player is in owns a tile map, on which path finding, tile types and occupied
 * places depend. A scene made from a row alone only borrows the sizes of a temporary map:
 * conversions work, but path and tile queries give empty or false, and occupying a tile does
 * nothing. Whether water can be crossed is asked of the pack cache at each query.
 */
#include "app/gamebase/map/SceneInfo.h"

#include "app/gamebase/map/MapUtil.h"
#include "app/gamebase/map/TmxTileMap.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamedefine/client/clientDefine.h"
#include "app/gamedefine/server/SystemParamDef.h"
#include "app/modules/Map/MapEvents.h"
#include "app/modules/Player/Pack/PackCache.h"

namespace {

constexpr double SCENE_ZOOM = 0.8;

pv::PathFinderType currentFinder() {
  return Cache::packCache().rolePackCache.canFindWaterPath() ? pv::FindTypenWater : pv::FindTypenNormal;
}

bool takesAway(const TeleportRow& teleport) { return teleport.visible && !teleport.passTo.empty(); }

// Gives the teleport the tile's own map id, so that the range check compares only the coordinates.
bool isInReach(const MapPoint& tile, const TeleportRow& teleport) {
  return MapDefines::MapUtil::isAInTeleportRange(tile,
                                                 MapPoint{tile.mapId, teleport.tile().x, teleport.tile().y});
}

}  // namespace

SceneInfo::SceneInfo(int sceneId, std::string tiles)
    : row_(scenesReader::getSceneConfig(sceneId)), tiles_(std::move(tiles)) {
  if (!row_) throw pv::Error("SceneInfo error! sceneId:" + std::to_string(sceneId));
  // Must precede the loop below, which goes through `npcs_`.
  readRow();
  tmxMap_ = pv::make<TmxTileMap>(getMapId(), row_->randMapWidth, row_->randMapHeight);
  for (const NpcRow* npc : npcs_) {
    // Dynamic NPCs and teleports do not block their tiles here.
    if (npc->dynamic || npc->hasType(Define::NPC_TYPE_TELEPORT)) continue;
    tmxMap_->saveOccupiedPos(std::to_string(npc->id), npc->tile());
  }
  if (getMapType() == Define::EMapType::mapDungeon) {
    if (tiles_.empty()) {
      tmxMap_->generate(row_->randRoomCnt, row_->minRoomSize, row_->maxRoomSize);
    } else {
      tmxMap_->generateByTiles(tiles_);
    }
  }
  readSizes(*tmxMap_);
  EventDispatcher::dispatchEvent(EventType::MAP_ZOOM, {.scale = SCENE_ZOOM});
}

// Keeps a pointer to the row, which must therefore outlive the scene. No `MAP_ZOOM` is dispatched,
// so making such a scene leaves the zoom alone.
SceneInfo::SceneInfo(const SceneRow& row) : row_(&row) {
  readRow();
  readSizes(pv::TMXTiledMap(scenesReader::getMapFile(getMapId()), row.randMapWidth, row.randMapHeight));
}

void SceneInfo::readRow() {
  npcs_ = scenesReader::getNpcs(row_->id);
  // A copy, so `setMonsterCenters` can replace the centres without changing the table.
  monsterCenters_ = row_->monsterCenters;
}

void SceneInfo::readSizes(const pv::TMXTiledMap& map) {
  sharedMapId_ = map.getSharedMapId();
  tileSize_ = map.getTileSize();
  mapSize_ = map.getMapSize();
  realSize_ = map.getRealMapSize();
}

const NpcRow* SceneInfo::getNpcInfo(int npcId) const {
  const NpcRow* npc = scenesReader::findNpcInfo(npcId);
  return npc && npc->scene == getSceneId() ? npc : nullptr;
}

std::shared_ptr<pv::Node> SceneInfo::getEntityLayer() const {
  return tmxMap_ ? tmxMap_->getEntityLayer() : nullptr;
}

// Flips y, as rows count from the top. With tiles of 64 by 32 and a height of 320, pixel (100,
// 300) is tile (1, 0). The inner `floor` counts a y of 288.5 as 288, which gives row 1 and not 0.
MapPoint SceneInfo::pixel2TilePos(const MapPoint& pixel) const {
  return {getMapId(), std::floor(pixel.x / tileSize_.width),
          std::floor((realSize_.height - std::floor(pixel.y)) / tileSize_.height)};
}

// The half tile leads to the centre: with the same sizes, tile (1, 0) becomes pixel (96, 304),
// which converts back to (1, 0).
MapPoint SceneInfo::tile2PixelPos(const MapPoint& tile) const {
  return {getMapId(), (tile.x + 0.5) * tileSize_.width, realSize_.height - (tile.y + 0.5) * tileSize_.height};
}

MapPoint SceneInfo::pixel2PixelPosEx(const MapPoint& pixel) const {
  // The flip is its own inverse, so one method serves both directions.
  return {getMapId(), pixel.x, realSize_.height - pixel.y};
}

MapPoint SceneInfo::fromServerPos(double x, double y) const {
  // Clamps in server pixels, before the flip. On a map 640 wide, an x of 700 becomes 639, which is
  // still in the last column.
  return pixel2PixelPosEx(
      {getMapId(), std::clamp(x, 0.0, realSize_.width - 1), std::clamp(y, 0.0, realSize_.height - 1)});
}

MapPoint SceneInfo::getSceneItemPixelPos(const SceneItem& item, double scale) const {
  const pv::Point tile = item.tile();
  const MapPoint centre = tile2PixelPos({getMapId(), tile.x, tile.y});
  // The offsets are added after the flip, so a positive `yOffset` moves the item up, and they are
  // scaled along with the centre.
  return {getMapId(), (centre.x + item.xOffset) * scale, (centre.y + item.yOffset) * scale};
}

std::vector<MapPoint> SceneInfo::findPath(const MapPoint& start, const MapPoint& target) const {
  if (!tmxMap_) return {};
  tmxMap_->setDiagonals(4);
  const std::vector<pv::Point> avoided = tilesToAvoid(start, target);
  std::vector<pv::Point> tiles = tmxMap_->findPath(start.point(), target.point(), currentFinder(), avoided);
  // If avoiding teleports leaves no route, a second search may cross them. With nothing avoided it
  // would only repeat the first, so it is skipped.
  if (tiles.empty() && !avoided.empty())
    tiles = tmxMap_->findPath(start.point(), target.point(), currentFinder());
  std::vector<MapPoint> path;
  for (const pv::Point tile : tiles) path.push_back({getMapId(), tile.x, tile.y});
  return path;
}

bool SceneInfo::isAtTeleport(const MapPoint& tile) const {
  return std::ranges::any_of(getTeleports(), [&](const TeleportRow& teleport) {
    return takesAway(teleport) && isInReach(tile, teleport);
  });
}

/// The reach of the teleports that the player neither leaves nor looks for. Who owns a boat passes a jump
/// point without jumping.
std::vector<pv::Point> SceneInfo::tilesToAvoid(const MapPoint& start, const MapPoint& target) const {
  const bool isByBoat = currentFinder() == pv::FindTypenWater;
  std::vector<pv::Point> tiles;
  for (const TeleportRow& teleport : getTeleports()) {
    // Teleports near either end stay open; otherwise the player could not walk away from one or up
    // to one.
    if (!takesAway(teleport) || isInReach(start, teleport) || isInReach(target, teleport)) continue;
    if (isByBoat && teleport.type == MapDefines::TeleportTypes::JUMP) continue;
    // The nine tiles match the range of one tile in `isInReach`: a teleport at (10, 5) covers
    // columns 9 to 11 and rows 4 to 6.
    for (int x = -1; x <= 1; ++x)
      for (int y = -1; y <= 1; ++y) tiles.push_back(teleport.tile() + pv::Point(x, y));
  }
  return tiles;
}

bool SceneInfo::isCanMove(const MapPoint& tile) const {
  return tmxMap_ && tmxMap_->isCanMovePos(tile.point(), currentFinder());
}

bool SceneInfo::isWater(const MapPoint& tile) const {
  return tmxMap_ && tmxMap_->getCurPosTitleType(tile.point()) == pv::TitleTypenWaterMove;
}

bool SceneInfo::isCoverKingPlayer(const MapPoint& tile) const {
  return tmxMap_ && tmxMap_->getCurPosTitleType(tile.point()) == pv::TitleTypenCover;
}

void SceneInfo::saveOccupiedPos(const std::string& key, const MapPoint& tile) {
  if (tmxMap_) tmxMap_->saveOccupiedPos(key, tile.point());
}

void SceneInfo::removeOccupiedPosByKey(const std::string& key) {
  if (tmxMap_) tmxMap_->removeOccupiedPosByKey(key);
}
