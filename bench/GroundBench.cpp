// The ground of the largest map, frame by frame as the window runs it: standing still, the yardstick, and a
// walk from corner to corner. No frame may take over 16 ms, and no piece may be missing from the screen.
#include <benchmark/benchmark.h>

#include <chrono>
#include <thread>

#include "Headless.h"
#include "app/gamebase/map/TmxTileMap.h"
#include "art/ground/GroundPainter.h"
#include "engine/draw/Frame.h"
#include "engine/draw/TextureManager.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/Scene.h"

using namespace pv;
using Seconds = std::chrono::duration<double>;

namespace {

constexpr int ESTATE = 2000;
constexpr double ZOOM = 0.8;
constexpr int FRAMES = 360;

bool hasHole(const TmxTileMap& map) {
  return std::ranges::any_of(map.getChildByName("pieces")->getChildren(), [](const Node::Ptr& piece) {
    return !static_cast<Sprite&>(*piece).texture()->isRead() &&
           !piece->screenRect().intersection({0, 0, winSize().width, winSize().height}).empty();
  });
}

/// With a `share` of 1 the camera crosses the whole map in six seconds, faster than anybody walks.
void groundWalk(benchmark::State& state, double share) {
  Headless app;
  App::current().setWatched(true);
  const auto scene = make<Scene>();
  Scene::run(scene);
  const auto map = make<TmxTileMap>(ESTATE);
  map->setScale(ZOOM);
  scene->addChild(map);
  Rect view{0, 0, winSize().width / ZOOM, winSize().height / ZOOM};
  const auto camera = [&] {
    return TmxTileMap::Camera{view, {view.x + view.width / 2, view.y + view.height / 2}};
  };
  map->initCameraView(camera());
  app.step();
  app.settle();
  Frame frame;
  frame.draw(750);

  double longest = 0;
  int holes = 0;
  for (auto _ : state) {
    const auto start = std::chrono::steady_clock::now();
    view.x += share * (map->getRealMapSize().width - view.width) / FRAMES;
    view.y += share * (map->getRealMapSize().height - view.height) / FRAMES;
    map->setPosition(-view.x * ZOOM, -view.y * ZOOM);
    map->updateCameraPosition(camera());
    App::current().step(1.0 / 60);
    frame.draw(750);
    TextureManager::finishReading(0.25);
    const double seconds = Seconds(std::chrono::steady_clock::now() - start).count();
    state.SetIterationTime(seconds);
    longest = std::max(longest, seconds);
    holes += hasHole(*map);
    std::this_thread::sleep_until(start + Seconds(1.0 / 60));
  }
  state.counters["longest_ms"] = longest * 1000;
  state.counters["frames_with_holes"] = holes;
  App::current().setWatched(false);
}

/// What a worker spends on one piece.
void groundPiece(benchmark::State& state, const char* file) {
  const Headless app;
  const auto map = MapData::read(file);
  for (auto _ : state) benchmark::DoNotOptimize(paintGround(*map, 1536, 0, 512, 512, 1));
}

}  // namespace

BENCHMARK_CAPTURE(groundWalk, standing, 0)->Iterations(60)->UseManualTime()->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(groundWalk, across, 1)->Iterations(FRAMES)->UseManualTime()->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(groundPiece, village, "Map/mapData/1.tmx")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(groundPiece, hill, "Map/mapData/1100001.tmx")->Unit(benchmark::kMillisecond);
