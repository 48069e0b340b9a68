// How maps look where no picture of them exists.
#pragma once

#include "engine/scene/Node.h"

namespace pv {

struct MapData;

/// The whole ground of a map, at some scale.
class MapGround : public Node {
 public:
  MapGround(std::shared_ptr<const MapData> data, double scale);
  void draw(Canvas& canvas, const DrawState& state) override;

 private:
  std::shared_ptr<const MapData> data_;
  double scale_;
};

/// Marks the tiles that are not open ground, for developers.
class MapObstacles : public Node {
 public:
  explicit MapObstacles(std::shared_ptr<const MapData> data);
  void draw(Canvas& canvas, const DrawState& state) override;

 private:
  std::shared_ptr<const MapData> data_;
};

}  // namespace pv
