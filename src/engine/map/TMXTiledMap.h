// The tile map of a scene: its sizes, layers, tile types and path finding.
#pragma once

#include <map>

#include "engine/map/MapData.h"
#include "engine/scene/Node.h"

namespace pv {

class MapGround;

/// Who a path is searched for: one who keeps to the land, or the owner of a boat, who also crosses water.
enum PathFinderType { FindTypenNormal = 0, FindTypenWater = 1 };

/// Tile coordinates are (column, row), from 0 at the top left.
class TMXTiledMap : public Node {
 public:
  /// `width` and `height` give the size of a random dungeon in tiles, and are 0 for other maps. A missing or
  /// invalid file is logged as an error and gives an open map with the layers "obstacle" and "entity".
  explicit TMXTiledMap(const std::string& file, int width = 0, int height = 0);
  void build() override;

  void setMapId(std::int64_t id) { mapId_ = id; }
  std::int64_t getMapId() const { return mapId_; }
  /// The id in the names of the map's pictures.
  const std::string& getSharedMapId() const { return data_->sharedMapId; }
  Size getTileSize() const;
  Size getMapSize() const;      // in tiles
  Size getRealMapSize() const;  // in pixels
  /// The ground of a big map comes in pieces, cut from its top left: their size, and how many lie beside and
  /// below each other. The top edge of a row of pieces lies at real height - row · 512.
  Size getSplitTileSize() const { return {512, 512}; }
  Size getSplitMapSize() const;
  /// False: the map draws its ground itself.
  bool isBigMap() const { return data_->bigMap; }
  /// Whether the ground in sight has its pictures.
  virtual bool isGroundPainted() const;
  /// "obstacle", "entity", "randmap"; null when the map has no such layer.
  template <class T = Node>
  std::shared_ptr<T> getLayer(std::string_view name) const {
    return std::dynamic_pointer_cast<T>(getChildByName(name));
  }

  /// The directions of a path: 4, or 8 with diagonals that never cut a corner.
  void setDiagonals(int directions) { directions_ = directions; }
  /// The path as tiles, ending at `to`; see `PathFinder::find`. It leads round the `avoided` tiles.
  std::vector<Point> findPath(Point from, Point to, PathFinderType type = FindTypenNormal,
                              const std::vector<Point>& avoided = {});
  bool isCanMovePos(Point tile, PathFinderType type = FindTypenNormal) const;
  PathFinderTitleType getCurPosTitleType(Point tile) const;

  /// Blocks a tile while any key holds it. A key holds one tile: saving it again moves it.
  void saveOccupiedPos(const std::string& key, Point tile);
  void removeOccupiedPosByKey(const std::string& key);
  void clearOccupiedPos();

 private:
  void use(std::shared_ptr<const MapData> data);

  std::int64_t mapId_ = 0;
  int directions_ = 4;
  std::shared_ptr<const MapData> data_;
  std::map<std::string, Point> occupied_;
  std::vector<PathFinderTitleType> types_;  // including occupied tiles
  std::shared_ptr<MapGround> ground_;
  PathFinder finder_;
  Grid grid_;
};

}  // namespace pv
