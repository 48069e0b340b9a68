// The ground of a scene.
#pragma once

#include <map>
#include <optional>
#include <vector>

#include "engine/map/TMXTiledMap.h"

class MapGrid;
class MapSplit;

/// The tile map of "Map/mapData/<map id>.tmx". The ground of a big map is a set of pictures, of which only
/// those in the camera's view and one more on each side are loaded. Positions are engine pixels of the map.
class TmxTileMap : public pv::TMXTiledMap {
 public:
  /// What the camera shows, and the point that it follows.
  struct Camera {
    pv::Rect viewRect;
    pv::Point focus;
  };

  /// Width and height are those of a random dungeon in tiles, and 0 for other maps.
  explicit TmxTileMap(int mapId, int randMapWidth = 0, int randMapHeight = 0);
  void build() override;
  bool isGroundPainted() const override;

  // These do nothing, or return null, if the map lacks the layer that they use.
  pv::Node::Ptr getEntityLayer() const;
  void showObstacleLayer(bool visible);
  void generate(int roomCount, int minRoomSize, int maxRoomSize);
  void generateByTiles(std::string_view tiles);
  pv::Node::Ptr getRandSmallMap(double scale) const;

  /// Call when the scene is entered. Loads the pieces around the camera, nearest first.
  void initCameraView(const Camera& camera);
  /// Call after each move of the camera.
  void updateCameraPosition(const Camera& camera);
  /// Draws the player's path from `focus` on, while the setting `SHOW_MAP_GRID` is on.
  void drawAStarPath(pv::Point focus, const std::vector<pv::Point>& path);
  /// Releases all pieces.
  void clear();

 private:
  /// A range of pieces, both ends included. Rows count from the top.
  struct Window {
    int fromRow = 0, toRow = 0, fromCol = 0, toCol = 0;

    bool contains(int row, int col) const;
    bool operator==(const Window&) const = default;
  };

  Window windowAround(const pv::Rect& viewRect) const;
  void showWindow(const Window& window, pv::Point focus);
  void updateGrid();

  pv::Node::Ptr pieceLayer_;
  std::map<std::pair<int, int>, std::shared_ptr<MapSplit>> pieces_;  // by row and column
  pv::Point previousPosition_;
  std::optional<Window> previousWindow_;
  std::shared_ptr<MapGrid> grid_;
};
