// A progress push while the activity window is open, with the pages of all other tabs built but hidden. The
// time should not depend on how many have been built.
#include <benchmark/benchmark.h>

#include <chrono>

#include "ActivityTest.h"
#include "app/managers/LayerManager.h"
#include "app/modules/Activity/Kit/PacedList.h"
#include "app/modules/Activity/Kit/RankRow.h"
#include "app/modules/Public/WindowEvents.h"
#include "engine/draw/Frame.h"

namespace {

struct Window : ActivityTest {
  /// Builds that many pages, and leaves another one shown.
  explicit Window(int pages) {
    enterGame(demoRole());
    openActivity(3001);
    const auto activities = Cache::activityCache().getActivityInfoByType("kaifu");
    for (int page = 0; page < pages; ++page) select(activities[static_cast<std::size_t>(page)]->id);
    select(3001);
  }
  void select(std::int64_t id) {
    EventDispatcher::dispatchEvent(EventType::PUBLIC_WINDOW_TAB_JUMP,
                                   {.moduleType = ModuleType::ACTIVITY, .index = std::to_string(id)});
    wait();
  }
  void TestBody() override {}
  using ActivityTest::role;
};

void progressPush(benchmark::State& state) {
  Window window(static_cast<int>(state.range(0)));
  auto& activity = window.activity(2023);
  for (auto _ : state) {
    standin::pushProgress(window.role(), activity);
    window.step();
  }
}

/// A toplist of 1,000 rows. No frame should take more than 16 ms.
void toplistOf1000Rows(benchmark::State& state) {
  Window window(0);
  const auto list = pv::make<PacedList>(pv::Size{710, 500});
  LayerManager::layers().windowLayer->addChild(list);
  std::vector<ActivityRow> rows;
  for (int rank = 1; rank <= 1000; ++rank)
    rows.push_back({.creator = [rank] {
      return newRankRow({rankCell(80, rank), textCell(190, "杜守田"), textCell(230, "10阶4星/10阶5星"),
                         rewardCell(200, {{3, 20049, 5}, {3, 25140, 1}})});
    }});
  pv::Frame frame;
  std::chrono::duration<double, std::milli> slowest{};
  for (auto _ : state) {
    list->setRows(rows);
    while (list->getRowCount() < std::ssize(rows)) {
      const auto start = std::chrono::steady_clock::now();
      window.step();
      frame.draw(750);
      slowest = std::max<decltype(slowest)>(slowest, std::chrono::steady_clock::now() - start);
    }
  }
  state.counters["slowest ms"] = slowest.count();
}

}  // namespace

BENCHMARK(toplistOf1000Rows)->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK(progressPush)->Arg(0)->Arg(3)->Unit(benchmark::kMicrosecond);
