// What the player of a whole game waits for, in CPU time: every screen that a feature has registered, and the
// frames of a journey.
//
//   everyScreen   no first opening over 100 ms, no second over 16
//   journey       no frame over 16 ms, but for those behind the loading view
#include <benchmark/benchmark.h>

#include <chrono>
#include <cstdio>
#include <thread>

#include "GameTest.h"
#include "Password.h"
#include "WindowFrame.h"
#include "app/gamebase/map/SceneInfo.h"
#include "app/gamebase/mvc/Feature.h"
#include "app/managers/LayerManager.h"
#include "app/managers/ModuleManager.h"
#include "app/modules/Map/EntityData/KingPlayerEntityData.h"
#include "app/modules/Map/MapCache.h"

namespace {

/// The demo role in a game that runs as in a window, with workers that paint.
struct Game : GameTest {
  Game() {
    enterGame(demoRole());
    pv::App::current().setWatched(true);
    rest();
  }
  ~Game() override { expectedErrors = errors(); }
  void TestBody() override {}

  double frame() {
    return frame_.run([this] { step(); });
  }
  void rest() {
    for (int i = 0; i < 30; ++i) {
      frame();
      settle();
    }
  }

  /// The slowest of the frames in which a screen opens.
  double timeToOpen(const Features::TestRow& screen) {
    double slowest = frame_.run([&] {
      pv::guard(screen.open);
      step();
    });
    for (int i = 0; i < 30; ++i) slowest = std::max(slowest, frame());
    return slowest;
  }

  void closeAll() {
    ModuleManager::closeAll(ModuleManager::Kind::Ordinary);
    ModuleManager::closeAllRunningLayer();
    const auto& layers = LayerManager::layers();
    for (const auto& layer :
         {layers.windowLayer, layers.fullScreenLayer, layers.topLayer, layers.effectLayer})
      layer->removeAllChildren();
    rest();
    if (ModuleManager::isOpened(ModuleType::MAIN_UI) && !has("combat")) return;
    enterGame(demoRole());
    rest();
  }

  /// Runs in real time, so that workers have as long as in a window.
  double slowestFrameWhile(const std::function<bool()>& condition) {
    double slowest = 0;
    while (condition()) {
      const auto due = std::chrono::steady_clock::now() + std::chrono::microseconds(16667);
      const bool isHidden = has("scene_loading");
      const double milliseconds = frame();
      if (!isHidden) slowest = std::max(slowest, milliseconds);
      std::this_thread::sleep_until(due);
    }
    return slowest;
  }

 private:
  WindowFrame frame_;
};

std::vector<Features::TestRow> screens() {
  std::vector<Features::TestRow> all = Features::testRows();
  for (const auto& [viewPath, make] : Features::all().views)
    all.push_back({std::string(viewName(viewPath)), [path = viewPath] { ModuleManager::showView(path); }});
  for (const auto& [moduleType, make] : Features::all().controllers)
    all.push_back({std::string(moduleName(moduleType)), [type = moduleType] { ModuleManager::open(type); }});
  return all;
}

void printSlowest(const char* title, std::vector<std::pair<double, std::string>> times) {
  std::ranges::sort(times, std::greater());
  std::printf("%s\n", title);
  for (std::size_t i = 0; i < std::min<std::size_t>(times.size(), 10); ++i)
    std::printf("  %6.1f ms  %s\n", times[i].first, times[i].second.c_str());
}

void everyScreen(benchmark::State& state) {
  std::vector<std::pair<double, std::string>> first, second;
  standin::Password::roundsOfNewHashes =
      1;  // some screens log in again, and the server's work does not count
  for (auto _ : state) {
    Game game;
    for (const auto& screen : screens()) {
      first.emplace_back(game.timeToOpen(screen), screen.caption);
      game.closeAll();
      second.emplace_back(game.timeToOpen(screen), screen.caption);
      game.closeAll();
    }
  }
  state.counters["first_ms"] = std::ranges::max(first).first;
  state.counters["second_ms"] = std::ranges::max(second).first;
  printSlowest("first opening", first);
  printSlowest("second opening", second);
}

/// A journey across the village, then to every map that the test window leads to.
void journey(benchmark::State& state) {
  for (auto _ : state) {
    Game game;
    MapCache& cache = Cache::mapCache();
    const SceneInfo& village = *cache.getCurSceneInfo();
    double walk = 0, change = 0;
    for (const auto& [x, y] : {std::pair(0.0, 0.0), {village.getRealWidth(), village.getRealHeight()}}) {
      cache.moveEntity(cache.kingEntityData->getUniqueKey(), {.points = {{village.getMapId(), x, y}}});
      walk =
          std::max(walk, game.slowestFrameWhile([&] { return cache.kingEntityData->remainMovingPoint(); }));
    }
    for (const auto& row : Features::describe("Map").testRows) {
      row.open();
      int frames = 0;
      change = std::max(change, game.slowestFrameWhile([&] { return ++frames < 400; }));
    }
    state.counters["walk_ms"] = walk;
    state.counters["change_ms"] = change;
  }
}

}  // namespace

BENCHMARK(everyScreen)->Iterations(1)->Unit(benchmark::kSecond);
BENCHMARK(journey)->Iterations(1)->Unit(benchmark::kSecond);
