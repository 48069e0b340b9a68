// Path finding on a grid of tiles.
#pragma once

#include <array>
#include <vector>

#include "engine/core/Base.h"

namespace pv {

/// Which tiles can be walked on, row by row from the top.
struct Grid {
  int width = 0, height = 0;
  std::vector<std::uint8_t> open;

  bool contains(Point tile) const { return tile.x >= 0 && tile.y >= 0 && tile.x < width && tile.y < height; }
  /// The index into `open`. The tile must be inside the grid.
  std::size_t index(Point tile) const {
    return static_cast<std::size_t>(tile.y) * static_cast<std::size_t>(width) +
           static_cast<std::size_t>(tile.x);
  }
};

class PathFinder {
 public:
  /// The shortest path, and among those one with the fewest turns; empty if there is none. `from` is left out
  /// unless it equals `to`, and may itself be blocked. With 8 directions a diagonal step needs both adjacent
  /// tiles open.
  std::vector<Point> find(const Grid& grid, Point from, Point to, int directions = 4);

 private:
  void frame(const Grid& grid);
  int cellOf(Point tile) const;
  Point tileOf(int cell) const;
  bool isFree(int cell, int way) const;
  bool measure(int start, int end);
  int fewestTurns(int cell) const;
  void countTurns(int end);
  std::vector<Point> walk(int start, int end) const;

  // A cell is a tile of the grid with a closed frame around it, which spares all tests for its edges. Rows of
  // a power of two spare the divisions.
  int shift_ = 0;
  int ways_ = 4;
  std::array<int, 8> offsets_{};  // to the next cell, by way

  // Scratch buffers, reused between searches.
  std::vector<int> steps_;  // by cell: how many lead there from the start
  std::vector<int> turns_;  // by cell and way: the fewest from there to the end, if one leaves that way
  std::vector<std::uint8_t> isCounted_;  // by cell: its `turns_` are of this search
  std::vector<int> waiting_[3], layer_, nextLayer_;
};

}  // namespace pv
