// A progress push while the activity window is open, with the pages of all other tabs built but hidden. The
// time should not depend on how many have been built.
#include <benchmark/benchmark.h>

#include "ActivityTest.h"

namespace {

struct Window : ActivityTest {
  /// Builds that many pages, and leaves the last one shown.
  explicit Window(int pages) {
    enterGame(demoRole());
    openActivity(2023);
    for (const auto& activity : Cache::activityCache().getActivityInfoByType("kaifu")) {
      if (--pages < 0) break;
      tap(activity->name);
      wait();
    }
    tap("活动预告");
    wait();
  }
  void TestBody() override {}
};

void progressPush(benchmark::State& state) {
  Window window(static_cast<int>(state.range(0)));
  auto& activity = window.activity(2023);
  for (auto _ : state) {
    standin::pushProgress(window.role(), activity);
    window.step();
  }
}

}  // namespace

BENCHMARK(progressPush)->Arg(0)->Arg(3)->Unit(benchmark::kMicrosecond);
