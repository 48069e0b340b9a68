// Opening the tooltip of an item, from the request to the end of the first frame. It has 16 ms.
#include <benchmark/benchmark.h>

#include "Headless.h"
#include "app/managers/LayerManager.h"
#include "app/managers/ResManager.h"
#include "app/modules/ToolTip/ToolTipSamples.h"
#include "engine/scene/Scene.h"

using namespace pv;

namespace {

/// Takes the items of the table in turn, so that most texts are new.
void openItemToolTip(benchmark::State& state) {
  Headless app;
  ResManager::init();
  Scene::run(make<Scene>());
  LayerManager::init();
  std::vector<std::shared_ptr<ItemCell>> cells;
  for (const ItemRow& row : srditemReader::all())
    cells.push_back(ToolTipSamples::cell(ToolTipSamples::item(row.id, 3)));
  std::erase_if(cells, [](const auto& cell) { return !ToolTipManager::getTemplate(*cell->getTipType()); });

  std::size_t next = 0;
  for (auto _ : state) {
    ToolTipManager::show({.cell = cells[next++ % cells.size()]});
    app.step();
  }
}

}  // namespace

BENCHMARK(openItemToolTip)->Unit(benchmark::kMicrosecond);
