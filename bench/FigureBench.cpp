// Painted figures: a crowd on the move, and one that nobody has seen before.
#include <benchmark/benchmark.h>

#include "Headless.h"
#include "engine/draw/Frame.h"
#include "engine/nodes/SkeletonAnimation.h"
#include "engine/scene/Scene.h"

using namespace pv;

namespace {

std::shared_ptr<SkeletonAnimation> runner(const std::string& name, int place) {
  const auto figure = make<SkeletonAnimation>("EntityModel/" + name + "_2.json", "");
  figure->setPosition(100 + place * 37 % 550, 100 + place * 91 % 1000);
  figure->setAnimation(0, "move", true);
  return figure;
}

/// One step of the game and the frame that shows it.
void figureCrowd(benchmark::State& state, const char* name, int count) {
  Headless app;
  const auto scene = make<Scene>();
  Scene::run(scene);
  for (int i = 0; i < count; ++i) scene->addChild(runner(name, i));
  Frame frame;
  frame.draw(750);
  for (auto _ : state) {
    app.step();
    frame.draw(750);
  }
  state.counters["batches"] = frame.batches();
}

/// What the game's own thread does for a figure that nobody has seen before.
void figureMade(benchmark::State& state, const char* name) {
  const Headless app;
  int number = 0;
  for (auto _ : state) benchmark::DoNotOptimize(runner(name + std::to_string(++number), 0));
}

/// A new figure with its painting, which workers share in the game, at the scale of the map or of the login.
void figurePainted(benchmark::State& state, const char* name) {
  Frame frame;
  for (auto _ : state) {
    state.PauseTiming();
    std::optional<Headless> app(std::in_place);
    const auto scene = make<Scene>();
    Scene::run(scene);
    app->step();
    state.ResumeTiming();
    const auto figure = runner(name, 0);
    figure->setScale(static_cast<double>(state.range(0)));
    scene->addChild(figure);
    frame.draw(750);
    state.PauseTiming();
    figure->removeFromParent();
    app.reset();
    state.ResumeTiming();
  }
}

}  // namespace

BENCHMARK_CAPTURE(figureCrowd, people, "girl", 50)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(figureCrowd, beasts, "badger", 50)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(figureCrowd, yardstick, "girl", 200)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(figureMade, person, "man ")->Iterations(200)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(figureMade, beast, "badger ")->Iterations(200)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(figurePainted, person, "girl")
    ->Arg(1)
    ->Arg(4)
    ->Iterations(20)
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(figurePainted, beast, "badger")->Arg(1)->Iterations(20)->Unit(benchmark::kMillisecond);
