// A way across a map of 200 × 200 tiles, a quarter of them closed, beside a plain search with a queue of the
// standard library, which knows nothing of turns.
#include <benchmark/benchmark.h>

#include <queue>

#include "engine/draw/Brush.h"
#include "engine/map/PathFinder.h"

using namespace pv;

namespace {

constexpr int side = 200;

// A tile is closed when its draw is below the percentage: with 25, a draw of 24 closes it and 25
// leaves it open.
Grid meadow(int closedPercent) {
  Grid grid{side, side, {}};
  art::Chance chance(7);
  for (int i = 0; i < side * side; ++i) grid.open.push_back(chance.below(100) >= closedPercent);
  // The two corners are start and goal, so they are opened whatever was drawn.
  grid.open.front() = grid.open.back() = 1;
  return grid;
}

void way(benchmark::State& state) {
  const Grid grid = meadow(static_cast<int>(state.range(0)));
  PathFinder finder;
  std::size_t steps = 0;
  for (auto _ : state) steps = finder.find(grid, {0, 0}, {side - 1, side - 1}).size();
  state.counters["steps"] = static_cast<double>(steps);
}
BENCHMARK(way)->Name("Path/200x200/closed%")->Arg(0)->Arg(25)->Unit(benchmark::kMicrosecond);

void plainWay(benchmark::State& state) {
  const Grid grid = meadow(static_cast<int>(state.range(0)));
  int steps = 0;
  for (auto _ : state) {
    // Made anew in each pass, so the yardstick's time includes allocating its memory.
    std::vector<int> reached(grid.open.size(), -1);
    std::priority_queue<std::pair<int, int>, std::vector<std::pair<int, int>>, std::greater<>> waiting;
    // Steps to the last corner if nothing were closed: 398 from tile 0, and 0 from tile 39,999.
    // Added to the steps already taken, it makes the queue prefer tiles that lead towards the
    // goal.
    const auto estimate = [](int tile) { return 2 * side - 2 - tile % side - tile / side; };
    reached[0] = 0;
    waiting.emplace(estimate(0), 0);
    while (!waiting.empty() && waiting.top().second != side * side - 1) {
      // Copied out before the pop, which destroys the top entry.
      const int tile = waiting.top().second, x = tile % side, y = tile / side;
      waiting.pop();
      for (const auto& [dx, dy] : {std::pair(1, 0), {0, 1}, {-1, 0}, {0, -1}}) {
        // Tested on x and y, since the tile number alone would let a step right from x = 199 land
        // at the start of the next row.
        if (x + dx < 0 || y + dy < 0 || x + dx >= side || y + dy >= side) continue;
        const int next = tile + dx + dy * side;
        // A tile gets its count when it is first seen, so it enters the queue at most once.
        if (!grid.open[static_cast<std::size_t>(next)] || reached[next] >= 0) continue;
        reached[next] = reached[tile] + 1;
        waiting.emplace(reached[next] + estimate(next), next);
      }
    }
    // Still -1 if the queue ran empty before the goal was seen.
    steps = reached.back();
  }
  state.counters["steps"] = steps;
}
BENCHMARK(plainWay)->Name("Path/200x200/yardstick/closed%")->Arg(0)->Arg(25)->Unit(benchmark::kMicrosecond);

}  // namespace
