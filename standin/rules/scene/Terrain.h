#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/core/Base.h"
#include "engine/map/MapData.h"

struct SceneRow;

namespace standin {

/// Where one can stand in a scene. Points are server pixels and tiles, both counted from the top left.
class Terrain {
 public:
  /// `tiles` is the plan of a random dungeon, and empty for any other scene.
  Terrain(const SceneRow& scene, const std::string& tiles);

  pv::Point centreOf(pv::Point tile) const;
  pv::Point tileOf(pv::Point point) const;
  double tileWidth() const { return tileSize_.width; }
  /// The same place as the client's entities count it, from the bottom left.
  pv::Point toEnginePixels(pv::Point point) const { return {point.x, height_ * tileSize_.height - point.y}; }

  bool isOpen(pv::Point tile, bool byBoat = false) const;
  /// Whether a roof or a crown hides who stands there.
  bool isCovered(pv::Point tile) const;
  /// The open tiles around `tile`, the nearest first, as far as `reach` tiles.
  std::vector<pv::Point> openTilesNear(pv::Point tile, int reach, bool byBoat = false) const;
  /// Points on the straight line, an eighth of a tile apart, with both ends.
  std::vector<pv::Point> line(pv::Point from, pv::Point to) const;

 private:
  int width_ = 0, height_ = 0;
  pv::Size tileSize_;
  std::vector<pv::PathFinderTitleType> types_;

  pv::PathFinderTitleType typeOf(pv::Point tile) const;
};

/// The larger of the differences in column and row.
double tilesBetween(pv::Point a, pv::Point b);
/// Whether the names of two who stand on these tiles would print over each other.
bool namesOverlap(pv::Point a, pv::Point b);
/// Whether of two figures on these tiles one hides the other: on the same spot, and right behind each other.
bool figuresOverlap(pv::Point a, pv::Point b);

}  // namespace standin
