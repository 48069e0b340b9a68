// How maps look where no picture of them exists.
#pragma once

#include <map>

#include "engine/scene/Node.h"

namespace pv {

struct MapData;
struct Pixels;
struct Region;

/// The whole ground of a map at some scale, painted piece by piece as it comes into sight.
class MapGround : public Node {
 public:
  using Place = std::pair<int, int>;                              // column and row
  using Pieces = std::map<Place, std::shared_ptr<const Region>>;  // null until it is painted

  /// Nodes that show the same ground one after the other can share its pieces, which are then painted once.
  MapGround(std::shared_ptr<const MapData> data, double scale,
            std::shared_ptr<Pieces> pieces = std::make_shared<Pieces>());
  /// Paints also what lies around the map, up to `mapSurroundings`.
  void addSurroundings();
  /// Whether nothing in sight is still to be painted.
  bool isPainted() const;
  void draw(Canvas& canvas, const DrawState& state) override;

 protected:
  void entered() override;
  void animate(double seconds) override;

 private:
  Rect pieceRect(Place place) const;
  std::function<Pixels()> painter(Place place) const;

  std::shared_ptr<const MapData> data_;
  double scale_;
  std::shared_ptr<Pieces> pieces_;
  double surroundings_ = 0;
};

/// Lets the artist paint the pieces and the small picture of this map: "Map/<id>/<id>_<row>_<column>.png" and
/// "Map/minimap/<id>_mini.png", where `id` is the shared one. Those of other maps come from
/// "Map/mapData/<id>.tmx".
void providePictures(const std::shared_ptr<const MapData>& data);

/// Marks the tiles that are not open ground, for developers.
class MapObstacles : public Node {
 public:
  explicit MapObstacles(std::shared_ptr<const MapData> data) { setData(std::move(data)); }
  void setData(std::shared_ptr<const MapData> data);
  void draw(Canvas& canvas, const DrawState& state) override;

 private:
  std::shared_ptr<const MapData> data_;
};

}  // namespace pv
