// A progress push while the activity window is open, with the pages of all other tabs built but hidden. The
// time should not depend on how many have been built.
#include <benchmark/benchmark.h>

#include "ActivityTest.h"
#include "WindowFrame.h"
#include "app/managers/LayerManager.h"
#include "app/managers/ModuleManager.h"
#include "app/modules/Activity/Kit/PacedList.h"
#include "app/modules/Public/WindowEvents.h"

namespace {

struct Window : ActivityTest {
  /// Builds that many pages, and leaves another one shown.
  explicit Window(int pages) {
    enterGame(demoRole());
    openActivity(3002);
    const auto activities = Cache::activityCache().getActivityInfoByType("festival");
    for (int page = 0; page < pages; ++page) select(activities[static_cast<std::size_t>(page)]->id);
    select(3002);
  }
  void select(std::int64_t id) {
    EventDispatcher::dispatchEvent(EventType::PUBLIC_WINDOW_TAB_JUMP,
                                   {.moduleType = ModuleType::ACTIVITY, .index = std::to_string(id)});
    wait();
  }
  void TestBody() override {}
  using ActivityTest::role;
  using ActivityTest::wait;
};

void progressPush(benchmark::State& state) {
  Window window(static_cast<int>(state.range(0)));
  auto& activity = window.activity(2023);
  for (auto _ : state) {
    standin::pushProgress(window.role(), activity);
    window.step();
  }
}

PacedList* findList(const pv::Node& node) {
  for (const auto& child : node.getChildren()) {
    if (auto* list = dynamic_cast<PacedList*>(child.get())) return list;
    if (auto* list = findList(*child)) return list;
  }
  return nullptr;
}

/// The power toplist fills anew with 1,000 places. No frame should take more than 16 ms of CPU.
void toplistOf1000Rows(benchmark::State& state) {
  constexpr int rows = 1000;
  Window window(0);
  auto& toplist = window.activity(4006);
  toplist.showContent.set(
      "viewData", *pv::jsonDecode(R"({"rewards": [{"max_r": 1000, "rewards": "3,20049,5#3,25140,1"}]})"));
  standin::pushActivity(window.role(), toplist);
  ModuleManager::close(ModuleType::ACTIVITY);
  window.wait();
  window.openActivity(4006);
  const PacedList* list = findList(*LayerManager::layers().windowLayer);
  WindowFrame frame;
  frame.run([] {});  // loads the pictures of the map
  double slowest = 0;
  for (auto _ : state) {
    standin::pushActivity(window.role(), toplist);
    do {
      slowest = std::max(slowest, frame.run([&] { window.step(); }));
    } while (list->getRowCount() < rows);
  }
  state.counters["slowest ms"] = slowest;
}

}  // namespace

BENCHMARK(toplistOf1000Rows)->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK(progressPush)->Arg(0)->Arg(3)->Unit(benchmark::kMicrosecond);
