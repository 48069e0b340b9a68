#include "engine/map/PathFinder.h"

#include <bit>
#include <climits>

namespace pv {
namespace {

// These stand in place of a number of steps.
constexpr int CLOSED = INT_MIN, UNSEEN = -1;

struct Direction {
  int x, y;
};
constexpr std::array<Direction, 8> COMPASS = {
    {{1, 0}, {0, 1}, {-1, 0}, {0, -1}, {1, 1}, {-1, 1}, {-1, -1}, {1, -1}}};

}  // namespace

std::vector<Point> PathFinder::find(const Grid& grid, Point from, Point to, int directions) {
  from = {std::floor(from.x), std::floor(from.y)};
  to = {std::floor(to.x), std::floor(to.y)};
  if (!grid.contains(from) || !grid.contains(to)) return {};
  if (from == to) return {to};
  if (!grid.open[grid.index(to)]) return {};
  ways_ = directions == 8 ? 8 : 4;
  frame(grid);
  const int start = cellOf(from), end = cellOf(to);
  if (!measure(start, end)) return {};
  countTurns(end);
  return walk(start, end);
}

void PathFinder::frame(const Grid& grid) {
  shift_ = std::bit_width(static_cast<unsigned>(grid.width + 1));
  for (std::size_t way = 0; way < COMPASS.size(); ++way)
    offsets_[way] = COMPASS[way].y * (1 << shift_) + COMPASS[way].x;
  steps_.assign(static_cast<std::size_t>(grid.height + 2) << shift_, CLOSED);
  for (int y = 0; y < grid.height; ++y) {
    const std::uint8_t* open = &grid.open[static_cast<std::size_t>(y) * grid.width];
    int* steps = &steps_[cellOf({0, static_cast<double>(y)})];
    for (int x = 0; x < grid.width; ++x) steps[x] = open[x] ? UNSEEN : CLOSED;
  }
}

int PathFinder::cellOf(Point tile) const {
  return ((static_cast<int>(tile.y) + 1) << shift_) + static_cast<int>(tile.x) + 1;
}

Point PathFinder::tileOf(int cell) const {
  return {static_cast<double>((cell & ((1 << shift_) - 1)) - 1), static_cast<double>((cell >> shift_) - 1)};
}

/// Whether one can step that way, given that the next cell is open.
bool PathFinder::isFree(int cell, int way) const {
  return way < 4 ||
         (steps_[cell + COMPASS[way].x] != CLOSED && steps_[cell + COMPASS[way].y * (1 << shift_)] != CLOSED);
}

/// A*: counts the steps to every cell on a shortest path. False if there is none.
bool PathFinder::measure(int start, int end) {
  const int rowMask = (1 << shift_) - 1;
  const auto estimate = [&](int cell) {
    const int x = std::abs((cell & rowMask) - (end & rowMask));
    const int y = std::abs((cell >> shift_) - (end >> shift_));
    return ways_ == 8 ? std::max(x, y) : x + y;
  };
  // A step makes the estimate of the whole way longer by 0, 1 or 2, so three lists hold all that waits.
  for (auto& list : waiting_) list.clear();
  steps_[start] = 0;
  int length = estimate(start);
  waiting_[length % 3].push_back(start);
  for (int idle = 0; idle < 3 && steps_[end] == UNSEEN; ++length) {
    auto& list = waiting_[length % 3];
    idle = list.empty() ? idle + 1 : 0;
    while (!list.empty()) {
      const int cell = list.back();
      list.pop_back();
      const int steps = steps_[cell] + 1;
      if (steps - 1 + estimate(cell) != length) continue;  // reached on a shorter way meanwhile
      for (int way = 0; way < ways_; ++way) {
        const int next = cell + offsets_[way];
        int& known = steps_[next];
        if (known == CLOSED || (known != UNSEEN && known <= steps) || !isFree(cell, way)) continue;
        known = steps;
        waiting_[(steps + estimate(next)) % 3].push_back(next);
      }
    }
  }
  return steps_[end] != UNSEEN;
}

int PathFinder::fewestTurns(int cell) const {
  const auto first = turns_.begin() + cell * 8;
  return *std::min_element(first, first + ways_);
}

/// Goes back from the end, layer by layer, over the cells of all shortest paths.
void PathFinder::countTurns(int end) {
  isCounted_.assign(steps_.size(), false);
  turns_.resize(steps_.size() * 8);
  std::fill_n(&turns_[end * 8], 8, 0);
  layer_.assign(1, end);
  for (int steps = steps_[end] - 1; steps >= 0; --steps) {
    nextLayer_.clear();
    for (const int cell : layer_) {
      const int turned = cell == end ? 0 : fewestTurns(cell) + 1;
      for (int way = 0; way < ways_; ++way) {
        const int before = cell - offsets_[way];
        if (steps_[before] != steps || !isFree(before, way)) continue;
        int* turns = &turns_[before * 8];
        if (!std::exchange(isCounted_[before], true)) {
          std::fill_n(turns, 8, INT_MAX - 1);
          nextLayer_.push_back(before);
        }
        turns[way] = std::min(turns_[cell * 8 + way], turned);
      }
    }
    std::swap(layer_, nextLayer_);
  }
}

std::vector<Point> PathFinder::walk(int start, int end) const {
  std::vector<Point> path;
  path.reserve(static_cast<std::size_t>(steps_[end]));
  int way = 0;
  for (int cell = start; cell != end;) {
    const int* turns = &turns_[cell * 8];
    const int fewest = fewestTurns(cell);
    // Going straight on wins a tie: the turn that another way saves later is spent here.
    if (cell == start || turns[way] > fewest + 1)
      way = static_cast<int>(std::find(turns, turns + ways_, fewest) - turns);
    cell += offsets_[way];
    path.push_back(tileOf(cell));
  }
  return path;
}

}  // namespace pv
