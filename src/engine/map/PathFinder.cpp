#include "engine/map/PathFinder.h"

#include <array>
#include <bit>
#include <climits>

namespace pv {
namespace {

constexpr int closed = INT_MIN, unseen = -1;

struct Direction {
  int x, y;
};
constexpr std::array<Direction, 8> compass = {
    {{1, 0}, {0, 1}, {-1, 0}, {0, -1}, {1, 1}, {-1, 1}, {-1, -1}, {1, -1}}};

}  // namespace

std::vector<Point> PathFinder::find(const Grid& grid, Point from, Point to, int directions) {
  from = {std::floor(from.x), std::floor(from.y)};
  to = {std::floor(to.x), std::floor(to.y)};
  if (!grid.contains(from) || !grid.contains(to)) return {};
  if (from == to) return {to};
  if (!grid.open[grid.index(to)]) return {};

  // A closed frame around the grid spares all tests for its edges; rows of a power of two spare the
  // divisions.
  const int shift = std::bit_width(static_cast<unsigned>(grid.width + 1)), row = 1 << shift;
  const auto cell = [&](Point tile) {
    return (static_cast<int>(tile.y) + 1) * row + static_cast<int>(tile.x) + 1;
  };
  steps_.assign(static_cast<std::size_t>(row) * (grid.height + 2), closed);
  for (int y = 0; y < grid.height; ++y) {
    const std::uint8_t* open = &grid.open[static_cast<std::size_t>(y) * grid.width];
    int* steps = &steps_[cell({0, static_cast<double>(y)})];
    for (int x = 0; x < grid.width; ++x) steps[x] = open[x] ? unseen : closed;
  }
  const int start = cell(from), end = cell(to);
  const bool diagonals = directions == 8;
  const int ways = diagonals ? 8 : 4;
  std::array<int, 8> offset;
  for (int i = 0; i < 8; ++i) offset[i] = compass[i].y * row + compass[i].x;
  // Whether one can step from `cell` in that direction, given that the tile there is open.
  const auto free = [&](int at, int way) {
    return way < 4 || (steps_[at + compass[way].x] != closed && steps_[at + compass[way].y * row] != closed);
  };

  // A*: a step makes the estimate of the whole way longer by 0, 1 or 2, so three lists hold all that waits.
  const int endX = end & (row - 1), endY = end >> shift;
  const auto estimate = [&](int at) {
    const int x = std::abs((at & (row - 1)) - endX), y = std::abs((at >> shift) - endY);
    return diagonals ? std::max(x, y) : x + y;
  };
  for (auto& list : waiting_) list.clear();
  steps_[start] = 0;
  int length = estimate(start);
  waiting_[length % 3].push_back(start);
  for (int idle = 0; idle < 3; ++length) {
    auto& list = waiting_[length % 3];
    idle = list.empty() ? idle + 1 : 0;
    while (!list.empty()) {
      const int at = list.back();
      list.pop_back();
      const int steps = steps_[at] + 1;
      if (steps - 1 + estimate(at) != length) continue;  // reached on a shorter way meanwhile
      for (int way = 0; way < ways; ++way) {
        const int next = at + offset[way];
        int& known = steps_[next];
        if (known == closed || (known != unseen && known <= steps) || !free(at, way)) continue;
        known = steps;
        waiting_[(steps + estimate(next)) % 3].push_back(next);
      }
    }
    if (steps_[end] != unseen) break;  // the whole list is done: all shortest ways are known
  }
  if (steps_[end] == unseen) return {};

  // Back from the end, layer by layer: turns_[tile * 8 + way] is the fewest turns from there on, if one
  // leaves that way.
  turns_.resize(steps_.size() * 8);
  const auto fewest = [&](int at) { return *std::min_element(&turns_[at * 8], &turns_[at * 8 + ways]); };
  const int total = steps_[end];
  std::fill_n(&turns_[end * 8], 8, 0);
  layer_.assign(1, end);
  for (int steps = total - 1; steps >= 0; --steps) {
    const int listed = -2 - steps;
    nextLayer_.clear();
    for (const int at : layer_) {
      const int turned = at == end ? 0 : fewest(at) + 1;
      for (int way = 0; way < ways; ++way) {
        const int before = at - offset[way];
        int& known = steps_[before];
        if ((known != steps && known != listed) || !free(before, way)) continue;
        if (known == steps) {
          known = listed;
          std::fill_n(&turns_[before * 8], 8, INT_MAX - 1);
          nextLayer_.push_back(before);
        }
        turns_[before * 8 + way] = std::min(turns_[at * 8 + way], turned);
      }
    }
    std::swap(layer_, nextLayer_);
  }

  std::vector<Point> path;
  path.reserve(static_cast<std::size_t>(total));
  int way = 0;
  for (int at = start; at != end;) {
    const int* turns = &turns_[at * 8];
    const int best = fewest(at);
    // Going straight on wins a tie: the turn that another way saves later is spent here.
    if (at == start || turns[way] > best + 1)
      way = static_cast<int>(std::find(turns, turns + ways, best) - turns);
    at += offset[way];
    path.push_back({static_cast<double>((at & (row - 1)) - 1), static_cast<double>((at >> shift) - 1)});
  }
  return path;
}

}  // namespace pv
