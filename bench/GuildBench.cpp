// The guild's list of members with 20, the yardstick, and with 1,000: both should cost the same.
#include <benchmark/benchmark.h>

#include "Headless.h"
#include "app/managers/ResManager.h"
#include "app/modules/Guild/Components/GuildMemberPage.h"
#include "engine/scene/Scene.h"
#include "engine/widgets/ScrollView.h"

using namespace pv;

namespace {

struct Bench {
  explicit Bench(benchmark::State& state) {
    ResManager::init();
    Scene::run(scene);
    std::vector<Protos::CommGuildData> members;
    for (int i = 1; i <= state.range(0); ++i)
      members.push_back({.actorId = i, .name = "帮众" + std::to_string(i), .level = 40});
    // The pages are made without arguments, so the members have to be in the cache before a
    // benchmark makes one.
    Cache::guildCache().addMemberList(members, true);
  }

  // Declared before the scene, so that the app exists when the scene is made and outlives the
  // scene member.
  Headless app;
  std::shared_ptr<Scene> scene = make<Scene>();
};

void openMembers(benchmark::State& state) {
  Bench bench(state);
  for (auto _ : state) {
    const auto page = make<GuildMemberPage>();
    bench.scene->addChild(page);
    bench.app.step();
    page->removeFromParent();
  }
}

void scrollMembers(benchmark::State& state) {
  Bench bench(state);
  const auto page = make<GuildMemberPage>();
  bench.scene->addChild(page);
  // The cast is unchecked: the first child of the node found by this name must be a ScrollView.
  auto& list = static_cast<ScrollView&>(*bench.app.find("ScrollView")->getChildren().front());
  double way = 30;  // pixels in a frame
  for (auto _ : state) {
    const Point at = list.getInnerContainerPosition();
    list.setInnerContainerPosition(at + Point{0, way});
    // At an end the position stays as it was, which turns the direction. That iteration still
    // steps, with the list at rest.
    if (list.getInnerContainerPosition() == at) way = -way;
    bench.app.step();
  }
}

}  // namespace

BENCHMARK(openMembers)->Arg(20)->Arg(1000)->Unit(benchmark::kMicrosecond);
BENCHMARK(scrollMembers)->Arg(20)->Arg(1000)->Unit(benchmark::kMicrosecond);
