#include "engine/map/MapGround.h"

#include <array>

#include "engine/draw/Canvas.h"
#include "engine/map/MapData.h"
#include "engine/scene/Scene.h"

namespace pv {
namespace {

/// Fills the tiles in sight, neighbours of one type at once. `colors` goes by type.
void fillTiles(const MapData& map, double scale, const std::array<Color, 6>& colors, Canvas& canvas,
               const DrawState& state) {
  const Rect sight = state.transform.inverse().apply(Rect{0, 0, winSize().width, winSize().height});
  const double width = map.tileWidth * scale, height = map.tileHeight * scale, top = map.height * height;
  const auto clamped = [](double value, int end) {
    return static_cast<int>(std::clamp<double>(value, 0, end));
  };
  const int left = clamped(std::floor(sight.x / width), map.width),
            right = clamped(std::ceil(sight.right() / width), map.width);
  for (int y = clamped(std::floor((top - sight.top()) / height), map.height);
       y < clamped(std::ceil((top - sight.y) / height), map.height); ++y) {
    const auto* row = &map.types[static_cast<std::size_t>(y) * map.width];
    for (int x = left, end; x < right; x = end) {
      for (end = x + 1; end < right && row[end] == row[x];) ++end;
      const Color color = colors[row[x]];
      if (color.a) canvas.fill({x * width, top - (y + 1) * height, (end - x) * width, height}, color, state);
    }
  }
}

Size sizeOf(const MapData& map, double scale) {
  return {map.width * map.tileWidth * scale, map.height * map.tileHeight * scale};
}

}  // namespace

MapGround::MapGround(std::shared_ptr<const MapData> data, double scale)
    : data_(std::move(data)), scale_(scale) {
  Node::setContentSize(sizeOf(*data_, scale));
}

void MapGround::draw(Canvas& canvas, const DrawState& state) {
  static constexpr std::array<Color, 6> colors = {
      {{74, 84, 66}, {88, 122, 130}, {122, 140, 92}, {40, 42, 46}, {150, 150, 116}, {150, 150, 116}}};
  fillTiles(*data_, scale_, colors, canvas, state);
}

MapObstacles::MapObstacles(std::shared_ptr<const MapData> data) : data_(std::move(data)) {
  Node::setContentSize(sizeOf(*data_, 1));
}

void MapObstacles::draw(Canvas& canvas, const DrawState& state) {
  static constexpr std::array<Color, 6> colors = {
      {{200, 40, 30, 110}, {40, 90, 220, 110}, {40, 170, 70, 110}, {200, 40, 30, 110}, {0, 0, 0, 0}, {0, 0, 0, 0}}};
  fillTiles(*data_, 1, colors, canvas, state);
}

}  // namespace pv
