/*
 * Shows a tile map and, if it is a big one, keeps just the ground pictures around the camera
 * loaded. updateCameraPosition turns the view into a window of rows and columns; when that differs
 * from the previous window, showWindow drops the pieces outside it and makes the missing ones.
 * clear forgets the pieces together with the previous position and window. build has to run first,
 * since clear and showWindow use pieceLayer_ unchecked.
 */
#include "app/gamebase/map/TmxTileMap.h"

#include "app/gamebase/map/MapGrid.h"
#include "app/gamebase/map/MapSplit.h"
#include "app/globalvar/Settings.h"
#include "config/Scenes.h"
#include "engine/map/MapData.h"
#include "engine/map/RandomMap.h"

using namespace pv;

namespace {

/// A piece whose row and column both lie beyond this is never shown.
constexpr int LAST_PIECE = 100;

/// The piece that lies `pixels` from the top or the left of the map, which may be far outside of it.
int pieceAt(double pixels, double pieceSide) {
  // Rounding down matters left of and above the map: -10 pixels with a side of 256 give piece -1,
  // where a plain cast would give 0. The clamp comes before the cast, as converting a double
  // beyond the range of int is undefined.
  return static_cast<int>(std::clamp(std::floor(pixels / pieceSide), -1e6, 1e6));
}

}  // namespace

TmxTileMap::TmxTileMap(int mapId, int randMapWidth, int randMapHeight)
    : TMXTiledMap(scenesReader::getMapFile(mapId), randMapWidth, randMapHeight) {
  setMapId(mapId);
}

void TmxTileMap::build() {
  TMXTiledMap::build();
  pieceLayer_ = make<Node>();
  pieceLayer_->setName("pieces");
  addChild(pieceLayer_, -1);
  showObstacleLayer(settings().SHOW_MAP_OBSTACLE);
}

Node::Ptr TmxTileMap::getEntityLayer() const { return getLayer("entity"); }

void TmxTileMap::showObstacleLayer(bool visible) {
  if (const auto layer = getLayer("obstacle")) layer->setVisible(visible);
}

void TmxTileMap::generate(int roomCount, int minRoomSize, int maxRoomSize) {
  if (const auto layer = getLayer<RandomMap>("randmap")) layer->generate(roomCount, minRoomSize, maxRoomSize);
}

void TmxTileMap::generateByTiles(std::string_view tiles) {
  if (const auto layer = getLayer<RandomMap>("randmap")) layer->generateByTiles(tiles);
}

bool TmxTileMap::isGroundPainted() const {
  return pv::TMXTiledMap::isGroundPainted() &&
         std::ranges::none_of(pieces_, [](const auto& entry) { return entry.second->isAwaited(); });
}

Node::Ptr TmxTileMap::getRandSmallMap(double scale) const {
  const auto layer = getLayer<RandomMap>("randmap");
  return layer ? layer->getRandSmallMap(scale) : nullptr;
}

void TmxTileMap::initCameraView(const Camera& camera) {
  removeNode(grid_);
  // Without a previous window, the update below loads the pieces even if the camera has not moved.
  clear();
  updateCameraPosition(camera);
}

void TmxTileMap::updateCameraPosition(const Camera& camera) {
  updateGrid();
  if (!isBigMap()) return;
  const Point position{camera.viewRect.x, camera.viewRect.y};
  const Size piece = getSplitTileSize();
  const bool jumped = std::abs(position.x - previousPosition_.x) > piece.width ||
                      std::abs(position.y - previousPosition_.y) > piece.height;
  // After a jump even the pieces that the old and new windows share are made again.
  if (jumped) clear();
  // Has to follow clear, which resets the position too.
  previousPosition_ = position;
  const Window window = windowAround(camera.viewRect);
  if (std::exchange(previousWindow_, window) != window) showWindow(window, camera.focus);
}

void TmxTileMap::drawAStarPath(Point focus, const std::vector<Point>& path) {
  if (!settings().SHOW_MAP_GRID) removeNode(grid_);
  // updateGrid alone makes the grid, so a path that arrives before the first camera update is not
  // drawn.
  if (grid_) grid_->drawPath(focus, path);
}

void TmxTileMap::clear() {
  pieceLayer_->removeAllChildren();
  pieces_.clear();
  previousPosition_ = {};
  previousWindow_.reset();
}

bool TmxTileMap::Window::contains(int row, int col) const {
  return row >= fromRow && row <= toRow && col >= fromCol && col <= toCol;
}

TmxTileMap::Window TmxTileMap::windowAround(const Rect& viewRect) const {
  const Size piece = getSplitTileSize();
  const Size count = getSplitMapSize();
  const double height = getRealMapSize().height;
  // The number of pieces allowed past each edge, measured in widths for rows too. With 10 columns
  // and 2 beyond, columns run from -2 to 11.
  const int beyond = mapSurroundings / static_cast<int>(piece.width);
  const auto clamped = [beyond](int at, double count) {
    return std::clamp(at, -beyond, static_cast<int>(count) - 1 + beyond);
  };
  // Engine y grows upwards but rows count from the top. On a map 2000 high with pieces of 256, a
  // view from y 500 to 1300 has its top edge in row 700 / 256 = 2 and its bottom edge in row 1500
  // / 256 = 5, so the window is rows 1 to 6.
  return {.fromRow = clamped(pieceAt(height - viewRect.top(), piece.height) - 1, count.height),
          .toRow = clamped(pieceAt(height - viewRect.y, piece.height) + 1, count.height),
          .fromCol = clamped(pieceAt(viewRect.x, piece.width) - 1, count.width),
          .toCol = clamped(pieceAt(viewRect.right(), piece.width) + 1, count.width)};
}

void TmxTileMap::showWindow(const Window& window, Point focus) {
  std::erase_if(pieces_, [&](const auto& entry) {
    const auto& [place, piece] = entry;
    if (window.contains(place.first, place.second)) return false;
    piece->removeFromParent();
    return true;
  });

  // The pictures load in the order of their pieces: the nearest come first.
  const Size piece = getSplitTileSize();
  const double height = getRealMapSize().height;
  // A multimap, because two pieces can be equally far from the focus and a map would lose one.
  std::multimap<double, std::pair<int, int>> missing;
  for (int row = window.fromRow; row <= window.toRow; ++row) {
    for (int col = window.fromCol; col <= window.toCol; ++col) {
      if (pieces_.contains({row, col}) || (row > LAST_PIECE && col > LAST_PIECE)) continue;
      const Point centre{(col + 0.5) * piece.width, height - (row + 0.5) * piece.height};
      missing.insert({Point::distance(focus, centre), {row, col}});
    }
  }
  for (const auto& [distance, place] : missing) {
    pieces_[place] = make<MapSplit>(*this, place.first, place.second);
    pieceLayer_->addChild(pieces_[place]);
  }
}

void TmxTileMap::updateGrid() {
  if (!settings().SHOW_MAP_GRID) return removeNode(grid_);
  if (!grid_) {
    grid_ = make<MapGrid>(*this);
    addChild(grid_, 0);
  }
  grid_->moveLabels();
}
