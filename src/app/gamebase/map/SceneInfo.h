#pragma once

#include <memory>
#include <string>
#include <vector>

#include "app/gamebase/map/MapPoint.h"
#include "app/gamedefine/client/HangupType.h"
#include "app/gamedefine/server/SystemParamDef.h"
#include "config/Scenes.h"

class TmxTileMap;
namespace pv {
class Node;
class TMXTiledMap;
}  // namespace pv

/// One scene of the world: its properties, its tile map, path finding, and the conversions between three
/// coordinate systems.
///
///   server pixels  from the top left, y down: all messages
///   engine pixels  from the bottom left, y up: nodes, entities, the camera
///   tiles          columns and rows from the top left: paths, and the places in tables
class SceneInfo {
 public:
  /// Creates the tile map and dispatches `MAP_ZOOM`. `tiles` is the server's layout of a random dungeon;
  /// without one it is generated here. Throws for a scene without a row.
  explicit SceneInfo(int sceneId, std::string tiles = {});
  /// A scene that the player is not in: it has properties and coordinates, but no tile map.
  explicit SceneInfo(const SceneRow& row);

  int getSceneId() const { return row_->id; }
  int getMapId() const { return row_->id; }
  Define::EMapType getMapType() const { return static_cast<Define::EMapType>(row_->maptype); }
  const std::string& getMapTiles() const { return tiles_; }
  const std::string& getSceneName() const { return row_->name; }
  int getInstanceType() const { return row_->instanceType; }
  int getRestrictionType() const { return row_->restrictionType; }  // `EMapRestrictionType` bits
  int getFightMode() const { return row_->fightMode; }              // bits
  bool getIsCross() const { return row_->isCross; }
  HangupType getHangupType() const { return static_cast<HangupType>(row_->hangupType); }
  bool getAutoHangup() const { return row_->autoHangup; }
  std::string getSmallMapPath() const { return "Map/minimap/" + sharedMapId_ + "_mini.png"; }

  const std::vector<const NpcRow*>& getNpcs() const { return npcs_; }
  /// Null unless the NPC belongs to this scene.
  const NpcRow* getNpcInfo(int npcId) const;
  const std::vector<TeleportRow>& getTeleports() const { return row_->teleports; }
  const std::vector<MonsterCenter>& getMonsterCenters() const { return monsterCenters_; }
  void setMonsterCenters(std::vector<MonsterCenter> centers) { monsterCenters_ = std::move(centers); }

  double getTileWidth() const { return tileSize_.width; }
  double getTileHeight() const { return tileSize_.height; }
  int getNumTileCol() const { return static_cast<int>(mapSize_.width); }
  int getNumTileRow() const { return static_cast<int>(mapSize_.height); }
  double getRealWidth() const { return realSize_.width; }
  double getRealHeight() const { return realSize_.height; }
  const std::shared_ptr<TmxTileMap>& getTmxMap() const { return tmxMap_; }
  std::shared_ptr<pv::Node> getEntityLayer() const;

  // The results carry this scene's map id. "Pixel" is engine pixels.
  MapPoint pixel2TilePos(const MapPoint& pixel) const;
  /// The centre of the tile.
  MapPoint tile2PixelPos(const MapPoint& tile) const;
  /// Server pixels to engine pixels, or back.
  MapPoint pixel2PixelPosEx(const MapPoint& pixel) const;
  /// The engine pixels of a position in a message. One outside the map moves to its edge.
  MapPoint fromServerPos(double x, double y) const;
  /// The engine pixels of an NPC, a teleport or a monster centre, times `scale`.
  MapPoint getSceneItemPixelPos(const SceneItem& item, double scale = 1) const;

  /// The tiles after `start` up to `target`, without diagonal steps; empty if there is no path. From a tile
  /// to itself the path is that tile. With a boat in the player's bag, paths also lead over water. They lead
  /// round a teleport where they can.
  std::vector<MapPoint> findPath(const MapPoint& start, const MapPoint& target) const;
  /// Whether a teleport takes away who steps on the tile.
  bool isAtTeleport(const MapPoint& tile) const;
  /// Whether the player can step on the tile: one of land, or with a boat in the bag also one of water.
  bool isCanMove(const MapPoint& tile) const;
  bool isWater(const MapPoint& tile) const;
  /// Whether something covers those who stand on the tile.
  bool isCoverKingPlayer(const MapPoint& tile) const;

  /// Blocks a tile until the key is removed or saved again.
  void saveOccupiedPos(const std::string& key, const MapPoint& tile);
  void removeOccupiedPosByKey(const std::string& key);

  // Tile maps hold no permits, function data or teleport destinations, and no blocks can be added to them.
  bool getIsPermitTypeByPos(const MapPoint&, int /*GridPermitTypes*/) const { return false; }
  std::string getTileFuncData(const MapPoint&) const { return {}; }
  const TeleportRow* getTeleportInfoByToPos(const MapPoint&) const { return nullptr; }
  void addBlock(const MapPoint&) {}
  void removeBlock(const MapPoint&) {}

 private:
  void readRow();
  void readSizes(const pv::TMXTiledMap& map);
  std::vector<pv::Point> tilesToAvoid(const MapPoint& start, const MapPoint& target) const;

  const SceneRow* row_;
  std::string sharedMapId_, tiles_;
  std::vector<const NpcRow*> npcs_;
  std::vector<MonsterCenter> monsterCenters_;
  pv::Size tileSize_, mapSize_, realSize_;
  std::shared_ptr<TmxTileMap> tmxMap_;
};
