/*
 * Loads a map, or an open substitute if that fails, and answers questions about its tiles. `data_`
 * holds the map as loaded or generated, while `types_` is a working copy in which held tiles are
 * marked as occupied; path finding and tile queries read the copy. `build` fills both the grid and
 * the copy through `use`, which runs again for each new dungeon. Before `build` the grid is empty
 * and all tiles read as TitleTypenNull.
 */
#include "engine/map/TMXTiledMap.h"

#include "engine/core/Log.h"
#include "engine/map/MapGround.h"
#include "engine/map/RandomMap.h"

namespace pv {
namespace {

/// Something to stand on where the map itself can't be read.
std::shared_ptr<MapData> openGround(bool isRandom) {
  auto data = std::make_shared<MapData>();
  data->width = data->height = 32;
  data->tileWidth = data->tileHeight = 64;
  data->types.assign(32 * 32, TitleTypenSuccess);
  data->ground.assign(32 * 32, GroundKind::Grass);
  data->hasObstacles = data->hasEntities = true;  // the layers that a scene counts on
  data->hasRandom = isRandom;                     // without its layer a dungeon would stay solid rock
  return data;
}

// Types not named here block everyone, among them occupied tiles and TitleTypenNull outside the
// map.
bool open(PathFinderTitleType tile, PathFinderType type) {
  if (tile == TitleTypenWaterMove) return type == FindTypenWater;
  return tile == TitleTypenSuccess || tile == TitleTypenCover;
}

// Rounds down, not towards zero: -0.5 becomes -1 and stays outside the map, where a cast would
// give column 0.
Point whole(Point tile) { return {std::floor(tile.x), std::floor(tile.y)}; }

}  // namespace

TMXTiledMap::TMXTiledMap(const std::string& file, int width, int height) {
  try {
    data_ = MapData::read(file);
  } catch (const Error& error) {
    Log::error(error.what());
    data_ = openGround(/*isRandom=*/width > 0 && height > 0);
  }
  // For a dungeon the file supplies the layers and the tile size; its tiles give way to solid rock
  // until a plan is applied. 256 is also the longest side of a plan.
  if (width > 0 && height > 0) {
    auto data = std::make_shared<MapData>(*data_);
    data->width = std::min(width, 256);
    data->height = std::min(height, 256);
    data->types.assign(static_cast<std::size_t>(data->width) * data->height, TitleTypenRandNotMove);
    data->ground.assign(data->types.size(), GroundKind::Rock);
    data->things.clear();
    data_ = std::move(data);
  }
}

void TMXTiledMap::build() {
  const auto addLayer = [this](const Node::Ptr& layer, const char* name, int z) {
    layer->setName(name);
    Node::addChild(layer, z, -1);
  };
  // Runs before the layers exist, so `use` finds no obstacle layer this time; that layer gets the
  // data when it is made below.
  use(data_);
  if (data_->bigMap) providePictures(data_);
  if (data_->hasRandom) {
    addLayer(make<RandomMap>(data_, [this](auto data) { use(std::move(data)); }), "randmap", 0);
  }
  if (data_->hasEntities) addLayer(make<Node>(), "entity", 1);
  if (data_->hasObstacles) addLayer(make<MapObstacles>(data_), "obstacle", 2);
}

void TMXTiledMap::use(std::shared_ptr<const MapData> data) {
  data_ = std::move(data);
  setContentSize(getRealMapSize());
  // The size has to be set before the loop over `occupied_`, which tests tiles against it. Keys
  // outside the new map stay recorded but mark nothing.
  grid_.width = data_->width;
  grid_.height = data_->height;
  types_ = data_->types;
  for (const auto& [key, tile] : occupied_)
    if (grid_.contains(tile)) types_[grid_.index(tile)] = TitleTypenOccupied;
  if (const auto marks = getLayer<MapObstacles>("obstacle")) marks->setData(data_);
  removeNode(ground_);
  if (data_->bigMap) return;
  ground_ = make<MapGround>(data_, 1);
  ground_->addSurroundings();
  addProtectedChild(ground_, -2);
}

bool TMXTiledMap::isGroundPainted() const { return !ground_ || ground_->isPainted(); }

Size TMXTiledMap::getTileSize() const {
  return {static_cast<double>(data_->tileWidth), static_cast<double>(data_->tileHeight)};
}

Size TMXTiledMap::getMapSize() const {
  return {static_cast<double>(data_->width), static_cast<double>(data_->height)};
}

Size TMXTiledMap::getRealMapSize() const {
  return {static_cast<double>(data_->width) * data_->tileWidth,
          static_cast<double>(data_->height) * data_->tileHeight};
}

// A piece that is partly filled counts: 1024 pixels take 2 pieces, 1025 take 3.
Size TMXTiledMap::getSplitMapSize() const {
  const Size real = getRealMapSize(), piece = getSplitTileSize();
  return {std::ceil(real.width / piece.width), std::ceil(real.height / piece.height)};
}

std::vector<Point> TMXTiledMap::findPath(Point from, Point to, PathFinderType type,
                                         const std::vector<Point>& avoided) {
  // Built anew for each search, as it depends on `type`. The avoided tiles are blocked here and
  // not in `types_`, so they don't affect later searches.
  grid_.open.resize(types_.size());
  std::transform(types_.begin(), types_.end(), grid_.open.begin(),
                 [&](auto tile) { return open(tile, type); });
  for (const Point tile : avoided)
    if (grid_.contains(tile)) grid_.open[grid_.index(tile)] = false;
  return finder_.find(grid_, from, to, directions_);
}

bool TMXTiledMap::isCanMovePos(Point tile, PathFinderType type) const {
  return open(getCurPosTitleType(tile), type);
}

PathFinderTitleType TMXTiledMap::getCurPosTitleType(Point tile) const {
  tile = whole(tile);
  return grid_.contains(tile) ? types_[grid_.index(tile)] : TitleTypenNull;
}

void TMXTiledMap::saveOccupiedPos(const std::string& key, Point tile) {
  // Gives the key's previous tile its own type back before the key moves.
  removeOccupiedPosByKey(key);
  tile = whole(tile);
  occupied_[key] = tile;
  if (grid_.contains(tile)) types_[grid_.index(tile)] = TitleTypenOccupied;
}

void TMXTiledMap::removeOccupiedPosByKey(const std::string& key) {
  // Taken out first, so that the key doesn't count as a holder below. If two keys hold a tile,
  // removing one leaves it occupied and removing the second restores its type from `data_`.
  const auto held = occupied_.extract(key);
  if (!held || !grid_.contains(held.mapped())) return;
  const auto same = [&](const auto& other) { return other.second == held.mapped(); };
  if (std::none_of(occupied_.begin(), occupied_.end(), same)) {
    types_[grid_.index(held.mapped())] = data_->types[grid_.index(held.mapped())];
  }
}

void TMXTiledMap::clearOccupiedPos() {
  occupied_.clear();
  types_ = data_->types;
}

}  // namespace pv
