// The map with a crowd on it. The yardstick is `figureCrowd/yardstick`: 200 bare skeletons.
//
//   mapCrowd/200/0     at most 3 times the yardstick, and 6 batches more than mapCrowd/0/0
//   mapCrowd/400/0     at most 2.2 times mapCrowd/200/0
//   mapCrowd/200/200   at most 1.25 times mapCrowd/200/0
//   mapCrowd/400/0     when run alone, at most 200 MB in memory
//   mapArrival, mapWalk   no frame over 16 ms
//   mainUIAtRest       at most 3 added batches, and no text shaped
#include <benchmark/benchmark.h>

#include <chrono>
#include <fstream>
#include <thread>

#include "Headless.h"
#include "WindowFrame.h"
#include "app/MyApp.h"
#include "app/gamebase/map/SceneInfo.h"
#include "app/globalvar/Settings.h"
#include "app/managers/LayerManager.h"
#include "app/modules/MainUI/MainUI.h"
#include "app/modules/Map/EntityData/KingPlayerEntityData.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Setting/SettingCache.h"
#include "engine/draw/Stats.h"
#include "engine/files/EngineUtil.h"

using namespace pv;

namespace {

constexpr int VILLAGE = 1, ESTATE = 2000;

/// The client without a server, standing in a scene.
class Stage {
 public:
  enum class Painting { whenDrawn, byWorkers };

  Stage(int sceneId, Point tile, Painting painting = Painting::whenDrawn) : app_({.startup = startOffline}) {
    App::current().setWatched(painting == Painting::byWorkers);
    Cache::settingCache().server.showPlayerNum = 1000;
    Cache::mapCache().enterMap({.sceneId = sceneId, .x = tile.x * 64 + 32, .y = tile.y * 64 + 32});
    app_.run(3);
    drawAllPictures();
  }

  /// Adds players who walk to and fro in an area of the screen's size, `offsetX` from the camera.
  void addWalkers(int count, double offsetX = 0) {
    MapCache& cache = Cache::mapCache();
    const MapPoint center = cache.kingEntityData->getPixelPos();
    for (int i = 0; i < count; ++i) {
      const int handle = ++lastHandle_;
      const MapPoint start{center.mapId, center.x + offsetX - 400 + handle * 37 % 650,
                           center.y - 600 + handle * 91 % 1150};
      auto record = std::make_shared<Proto::BroadCast::SEntityInfo>(Cache::playerCache().getEntityInfo());
      record->handle = handle;
      record->actorId = handle;
      record->entityName = "侠客" + std::to_string(handle);
      record->x = static_cast<int>(start.x);
      record->y = static_cast<int>(start.y);
      cache.addEntity(record);
      walk(handle, start, {start.mapId, start.x + 150, start.y + handle % 5 * 40});
    }
  }

  /// Runs until every entity has its node, and paints what the workers would paint in a window.
  void warmUp() {
    app_.run(lastHandle_ * 0.05 + 1);
    for (int i = 0; i < 120; ++i) drawAllPictures();
  }

  /// One step of the game and the frame that shows it. Returns its milliseconds.
  double frame() {
    return frame_.run([this] { app_.step(); });
  }
  int waits() const { return frame_.waits(); }
  int batches() const { return frame_.batches(); }

 private:
  static void startOffline() {
    settings() = Settings::read(EngineUtil::assetFolder() + "../standin/settings.json");
    settings().IGNORE_UPDATE = true;
    settings().IGONRE_LOGIN = true;
    MyApp::startup();
  }

  static void walk(int handle, const MapPoint& from, const MapPoint& to) {
    Cache::mapCache().moveEntity(handle,
                                 {.points = {to}, .onArrivePoint = [=](bool) { walk(handle, to, from); }});
  }

  void drawAllPictures() {
    app_.settle();
    frame();
  }

  Headless app_;
  WindowFrame frame_;
  int lastHandle_ = 0;
};

constexpr Point VILLAGE_SQUARE{20, 16};

double residentMegabytes() {
  std::size_t all = 0, resident = 0;
  std::ifstream("/proc/self/statm") >> all >> resident;
  return static_cast<double>(resident) * 4096 / (1 << 20);
}

/// The arguments are the players in view and those outside it.
void mapCrowd(benchmark::State& state) {
  Stage stage(VILLAGE, VILLAGE_SQUARE);
  stage.addWalkers(static_cast<int>(state.range(0)));
  stage.addWalkers(static_cast<int>(state.range(1)), /*offsetX=*/1500);
  stage.warmUp();
  for (auto _ : state) stage.frame();
  state.counters["batches"] = stage.batches();
  state.counters["resident_MB"] = residentMegabytes();
}

/// What the main interface adds to a frame of the village while nothing changes.
void mainUIAtRest(benchmark::State& state) {
  Stage stage(VILLAGE, VILLAGE_SQUARE);
  MainUI::shown()->updataPlayerInfo();
  stage.warmUp();
  const std::size_t earlierShapings = textShapings();
  for (auto _ : state) stage.frame();
  state.counters["text_shapings"] = static_cast<double>(textShapings() - earlierShapings);
  const int batches = stage.batches();
  LayerManager::layers().mainUILayer->setVisible(false);
  stage.frame();
  state.counters["added_batches"] = batches - stage.batches();
}

/// 200 players are announced in one frame. Measures that frame and all until the last has its node.
void mapArrival(benchmark::State& state) {
  Stage stage(VILLAGE, VILLAGE_SQUARE);
  stage.addWalkers(5);  // their figures are painted once, by workers in a window
  stage.warmUp();
  double slowest = 0;
  for (auto _ : state) {
    const double start = threadMilliseconds();
    stage.addWalkers(200);
    stage.frame();
    slowest = threadMilliseconds() - start;
    state.counters["first_ms"] = slowest;
    for (int i = 0; i < 11 * 60; ++i) slowest = std::max(slowest, stage.frame());
  }
  state.counters["slowest_ms"] = slowest;
}

/// Walks through the largest map in real time, with the ground painted by workers as in a window.
void mapWalk(benchmark::State& state) {
  using namespace std::chrono_literals;
  Stage stage(ESTATE, {2, 2}, Stage::Painting::byWorkers);
  MapCache& cache = Cache::mapCache();
  const SceneInfo& scene = *cache.getCurSceneInfo();
  cache.moveEntity(cache.kingEntityData->getUniqueKey(), {.points = {{ESTATE, scene.getRealWidth(), 0}}});
  const int earlierWaits = stage.waits();
  double slowest = 0;
  for (auto _ : state) {
    for (auto due = std::chrono::steady_clock::now(); cache.kingEntityData->remainMovingPoint();
         due += 16667us) {
      std::this_thread::sleep_until(due);
      slowest = std::max(slowest, stage.frame());
    }
  }
  state.counters["waits"] = stage.waits() - earlierWaits;
  state.counters["slowest_ms"] = slowest;
}

}  // namespace

BENCHMARK(mapCrowd)
    ->Args({0, 0})
    ->Args({200, 0})
    ->Args({400, 0})
    ->Args({200, 200})
    ->Unit(benchmark::kMillisecond);
BENCHMARK(mainUIAtRest)->Unit(benchmark::kMillisecond);
BENCHMARK(mapArrival)->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK(mapWalk)->Iterations(1)->Unit(benchmark::kMillisecond);
