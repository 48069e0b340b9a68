// Ways over a grid of tiles.
#pragma once

#include <vector>

#include "engine/core/Base.h"

namespace pv {

/// Which tiles can be walked on, row by row from the top.
struct Grid {
  int width = 0, height = 0;
  std::vector<std::uint8_t> open;

  bool contains(Point tile) const { return tile.x >= 0 && tile.y >= 0 && tile.x < width && tile.y < height; }
  /// Of a tile that the grid contains.
  std::size_t index(Point tile) const {
    return static_cast<std::size_t>(tile.y) * static_cast<std::size_t>(width) +
           static_cast<std::size_t>(tile.x);
  }
};

class PathFinder {
 public:
  /// The way with the fewest steps, and among those one with the fewest turns. `from` is left out, unless
  /// both ends are the same tile; without a way the answer is empty. `from` may be closed: whoever stands
  /// there can leave. With 8 directions a diagonal step needs both tiles beside it open.
  std::vector<Point> find(const Grid& grid, Point from, Point to, int directions = 4);

 private:
  // Working memory, kept from one search to the next.
  std::vector<int> steps_, turns_;
  std::vector<int> waiting_[3], layer_, nextLayer_;
};

}  // namespace pv
