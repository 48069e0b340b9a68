// Opening the tooltip of an item, from the request to the end of the first frame. It has 16 ms.
#include <benchmark/benchmark.h>

#include <chrono>

#include "Headless.h"
#include "app/managers/LayerManager.h"
#include "app/managers/ResManager.h"
#include "app/modules/ToolTip/ToolTipSamples.h"
#include "engine/draw/Frame.h"
#include "engine/scene/Scene.h"

using namespace pv;

namespace {

/// Takes the items of the table in turn. The slowest showing is one that had to read tables and paint
/// pictures.
void openItemToolTip(benchmark::State& state) {
  Headless app;
  ResManager::init();
  Scene::run(make<Scene>());
  LayerManager::init();
  std::vector<std::shared_ptr<ItemCell>> cells;
  for (const ItemRow& row : srditemReader::all())
    cells.push_back(ToolTipSamples::cell(ToolTipSamples::item(row.id, 3)));
  std::erase_if(cells, [](const auto& cell) { return !ToolTipManager::getTemplate(*cell->getTipType()); });

  Frame frame;
  std::size_t next = 0;
  std::chrono::duration<double, std::milli> slowest{};
  for (auto _ : state) {
    const auto start = std::chrono::steady_clock::now();
    ToolTipManager::show({.cell = cells[next++ % cells.size()]});
    app.step();
    frame.draw(750);
    slowest = std::max<decltype(slowest)>(slowest, std::chrono::steady_clock::now() - start);
  }
  state.counters["slowest_ms"] = slowest.count();
}

}  // namespace

BENCHMARK(openItemToolTip)->Unit(benchmark::kMicrosecond);
