/*
 * Paints the ground of maps in pieces of up to 512 pixels a side, either for a node on the stage
 * or as pictures requested by path. `MapGround::animate()` orders the pieces around the visible
 * part and forgets painted ones that are far away, while `draw()` shows those that are ready.
 * `Pictures` answers paths below "Map/" with work that paints the same ground, from maps that were
 * handed over or read by id. Rows of tiles and pieces count downwards from the top, whereas y in a
 * node grows upwards, hence the many subtractions from the height.
 */
#include "engine/map/MapGround.h"

#include <array>

#include "engine/core/App.h"
#include "engine/core/MainQueue.h"
#include "engine/core/Runtime.h"
#include "engine/draw/Artist.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/GeneratedPictures.h"
#include "engine/files/EngineUtil.h"
#include "engine/map/MapData.h"
#include "engine/map/RandomMap.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Stage.h"

namespace pv {
namespace {

/// The screen in the coordinates of a node.
Rect sightOf(const Transform& toScreen) {
  return toScreen.inverse().apply(Rect{0, 0, winSize().width, winSize().height});
}

/// Fills the tiles in sight, neighbours of one type at once. `colors` goes by type.
void fillTiles(const MapData& map, double scale, const std::array<Color, 6>& colors, Canvas& canvas,
               const DrawState& state) {
  const Rect sight = sightOf(state.transform);
  // `top` is the upper edge of the map. With 10 rows of 32 pixels it is 320, and row 0 covers y
  // from 288 to 320.
  const double width = map.tileWidth * scale, height = map.tileHeight * scale, top = map.height * height;
  const auto clamped = [](double value, int end) {
    return static_cast<int>(std::clamp<double>(value, 0, end));
  };
  // Rounding outwards keeps tiles that are only partly visible, and clamping keeps the indices
  // inside the map even if it is out of sight.
  const int left = clamped(std::floor(sight.x / width), map.width),
            right = clamped(std::ceil(sight.right() / width), map.width);
  for (int y = clamped(std::floor((top - sight.top()) / height), map.height);
       y < clamped(std::ceil((top - sight.y) / height), map.height); ++y) {
    const auto* row = &map.types[static_cast<std::size_t>(y) * map.width];
    for (int x = left, end; x < right; x = end) {
      // Moves `end` past all neighbours of the same type, which then take a single fill; the next
      // run starts there.
      for (end = x + 1; end < right && row[end] == row[x];) ++end;
      // The type is the index, so only 0 to 5 may occur here; `TitleTypenNull` has no colour.
      const Color color = colors[row[x]];
      if (color.a) canvas.fill({x * width, top - (y + 1) * height, (end - x) * width, height}, color, state);
    }
  }
}

Size sizeOf(const MapData& map, double scale) {
  return {map.width * map.tileWidth * scale, map.height * map.tileHeight * scale};
}

constexpr int pieceSide = 512;
constexpr double smallSide = 960;  // of the small picture, the longer one

struct Pictures {
  std::map<std::string, std::shared_ptr<const MapData>, std::less<>> maps;  // by shared id

  // The provider holds on to `this`, so the object must stay where it is for as long as pictures
  // can be requested.
  Pictures() {
    GeneratedPictures::provide("Map/", [this](const std::string& path) { return find(path); });
  }

  // Remembers failures too: a missing or broken file leaves a null entry and isn't tried again,
  // unless `providePictures()` replaces it.
  std::shared_ptr<const MapData> map(const std::string& id) {
    if (const auto known = maps.find(id); known != maps.end()) return known->second;
    const std::string file = "Map/mapData/" + id + ".tmx";
    std::shared_ptr<const MapData> data;
    try {
      if (EngineUtil::exists(file)) data = MapData::read(file);
    } catch (const Error&) {
      // `TMXTiledMap` logs a broken file when its scene is entered.
    }
    return maps[id] = data;
  }

  // Splits "Map/cave/cave_0_1.png" into the folder "cave" and the name "cave_0_1.png". An empty
  // result means that there is nothing to paint for this path.
  std::optional<GeneratedPictures::Work> find(const std::string& path) {
    const auto first = path.find('/') + 1, slash = path.find('/', first);
    if (slash == path.npos) return {};
    const std::string folder = path.substr(first, slash - first), name = path.substr(slash + 1);
    if (folder == "minimap") {
      const auto end = name.rfind("_mini.png");
      auto data = end == name.npos ? nullptr : map(name.substr(0, end));
      if (!data) return {};
      // A dungeon is dug anew for each visit, so this shows what one looks like.
      if (data->hasRandom) data = DungeonPlan::dig(24, 18, 5, 4, 7, /*seed=*/1).applyTo(*data);
      const Size real = sizeOf(*data, 1);
      // Shrinks but never enlarges: 3200 x 1600 pixels become 960 x 480. A strip of 32,768 x 8
      // would round to a height of 0, so each side gets at least one pixel.
      const double scale = std::min(1.0, smallSide / std::max(real.width, real.height));
      const Size size{std::max(std::round(real.width * scale), 1.0),
                      std::max(std::round(real.height * scale), 1.0)};
      // The copied pointer keeps the map alive until the work is done, even if another map takes
      // its id meanwhile.
      return GeneratedPictures::Work{size, [=, &artist = Artist::current()] {
                                       return artist.ground(*data, 0, 0, static_cast<int>(size.width),
                                                            static_cast<int>(size.height), scale);
                                     }};
    }
    int row = 0, column = 0;  // four digits at most, so that their pixels fit an int
    // The prefix must match before its length is skipped. After "cave", "_2_3.png" gives row 2 and
    // column 3; negative numbers are read as well, for pieces around the map.
    if (!name.starts_with(folder + "_") ||
        std::sscanf(name.c_str() + folder.size(), "_%4d_%4d.png", &row, &column) != 2)
      return {};
    const auto data = map(folder);
    // For 20 tiles of 32 pixels, pieces -2 to 3 pass: -2 starts at -1024, just within the
    // surroundings, and 4 would start at 2048, beyond 640 + 1024.
    const auto isPainted = [](int piece, int tiles, int tileSide) {
      return piece * pieceSide >= -mapSurroundings && piece * pieceSide < tiles * tileSide + mapSurroundings;
    };
    if (!data || !isPainted(row, data->height, data->tileHeight) ||
        !isPainted(column, data->width, data->tileWidth))
      return {};
    return GeneratedPictures::Work{{pieceSide, pieceSide}, [=, &artist = Artist::current()] {
                                     return artist.ground(*data, column * pieceSide, row * pieceSide,
                                                          pieceSide, pieceSide, 1);
                                   }};
  }
};

}  // namespace

// Pieces are stored by place alone, so nodes that share them must have the same map, scale and
// surroundings.
MapGround::MapGround(std::shared_ptr<const MapData> data, double scale, std::shared_ptr<Pieces> pieces)
    : data_(std::move(data)), scale_(scale), pieces_(std::move(pieces)) {
  Node::setContentSize(sizeOf(*data_, scale));
}

// Call this before any piece is painted, since it changes the size of the pieces at the edge.
void MapGround::addSurroundings() { surroundings_ = mapSurroundings * scale_; }

bool MapGround::isPainted() const {
  const Rect sight = sightOf(toScreen());
  // When unwatched, `draw()` paints what is missing by itself, so there is nothing to wait for.
  // Otherwise only the places that `animate()` has entered are looked at.
  return !App::current().isWatched() || std::ranges::all_of(*pieces_, [&](const auto& piece) {
    return piece.second || pieceRect(piece.first).intersection(sight).empty();
  });
}

void MapGround::entered() { Stage::animate(*this); }

// Pieces at the right and lower edge are cut to what is left, in whole pixels. On a ground of 1200
// x 700 without surroundings, the piece in column 2, row 1 starts at x 1024 and measures 176 x
// 188.
Rect MapGround::pieceRect(Place place) const {
  const Size size = getContentSize();
  const double x = place.first * pieceSide, top = size.height - place.second * pieceSide;
  const double width = std::min<double>(pieceSide, std::ceil(size.width + surroundings_ - x)),
               height = std::min<double>(pieceSide, std::ceil(top + surroundings_));
  return {x, top - height, width, height};
}

void MapGround::animate(double) {
  const Size size = getContentSize();
  Rect sight = sightOf(toScreen());
  constexpr double margin = pieceSide;
  // One more piece on each side is ordered ahead, so that scrolling finds it painted.
  sight = {sight.x - margin, sight.y - margin, sight.width + 2 * margin, sight.height + 2 * margin};
  // Only painted pieces go. A null entry marks work under way, and without it the same piece would
  // be ordered again.
  std::erase_if(*pieces_, [&](const auto& piece) {
    return piece.second && pieceRect(piece.first).intersection(sight).empty();
  });
  // Clipped only now, after the clean-up, so that no pieces are ordered beyond the painted area.
  sight = sight.intersection(
      {-surroundings_, -surroundings_, size.width + 2 * surroundings_, size.height + 2 * surroundings_});
  if (sight.empty()) return;
  // `floor` matters left of and above the map: pixel -10 belongs to piece -1, while a bare cast
  // would give 0.
  const auto pieceAt = [](double pixels) { return static_cast<int>(std::floor(pixels / pieceSide)); };
  for (int row = pieceAt(size.height - sight.top()); row * pieceSide < size.height - sight.y; ++row) {
    for (int column = pieceAt(sight.x); column * pieceSide < sight.right(); ++column) {
      const Place place{column, row};
      // Entering the null marks the place as ordered; if it was there already, it is painted or on
      // its way.
      if (!pieces_->try_emplace(place).second) continue;
      // Where nobody looks, pieces wait until they are drawn.
      if (!App::current().isWatched()) continue;
      // The painting itself touches neither the node nor its pieces. Only the returned call stores
      // the result, and it drops it if all nodes that shared the pieces are gone.
      MainQueue::workInBackground(
          [place, paint = painter(place), weak = std::weak_ptr(pieces_)]() -> MainQueue::Call {
            return [place, weak, pixels = paint()] {
              if (const auto pieces = weak.lock()) (*pieces)[place] = Atlas::add(pixels);
            };
          });
    }
  }
}

// The function copies all it needs instead of using `this`, as it may run after the node is gone.
// The artist gets pixels from the top left of the map, with y downwards, unlike `pieceRect()`.
std::function<Pixels()> MapGround::painter(Place place) const {
  const Rect rect = pieceRect(place);
  return [=, data = data_, scale = scale_, &artist = Artist::current()] {
    return artist.ground(*data, place.first * pieceSide, place.second * pieceSide,
                         static_cast<int>(rect.width), static_cast<int>(rect.height), scale);
  };
}

void MapGround::draw(Canvas& canvas, const DrawState& state) {
  const Rect sight = sightOf(state.transform);
  for (auto& [place, region] : *pieces_) {
    const Rect rect = pieceRect(place);
    if (rect.intersection(sight).empty()) continue;
    // Painted on the spot, so that an unwatched picture is complete at its first drawing. The
    // region is kept in `pieces_` for the next one.
    if (!region && !App::current().isWatched()) region = Atlas::add(painter(place)());
    if (region) canvas.picture(*region, {0, 0, rect.width, rect.height}, rect, state);
  }
}

void providePictures(const std::shared_ptr<const MapData>& data) {
  // Replaces whatever was stored under this id, including the null of an earlier failed search.
  moduleState<Pictures>().maps[data->sharedMapId] = data;
}

// `data` must not be null, as its size is read at once.
void MapObstacles::setData(std::shared_ptr<const MapData> data) {
  data_ = std::move(data);
  Node::setContentSize(sizeOf(*data_, 1));
}

void MapObstacles::draw(Canvas& canvas, const DrawState& state) {
  // By type: red for blocked tiles and dungeon walls, blue for water, green for cover. The last
  // two, occupied and open, are fully transparent and so aren't drawn at all.
  static constexpr std::array<Color, 6> colors = {{{200, 40, 30, 110},
                                                   {40, 90, 220, 110},
                                                   {40, 170, 70, 110},
                                                   {200, 40, 30, 110},
                                                   {0, 0, 0, 0},
                                                   {0, 0, 0, 0}}};
  fillTiles(*data_, 1, colors, canvas, state);
}

}  // namespace pv
