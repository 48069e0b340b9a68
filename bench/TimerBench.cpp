// A frame in which 10,000 timers call, beside as many plain calls.
#include <benchmark/benchmark.h>

#include "Headless.h"
#include "engine/core/Timers.h"

namespace {

constexpr int count = 10000;

void timers(benchmark::State& state) {
  pv::Headless app;
  long calls = 0;
  // Scheduled before the timed loop, so a pass measures an app step with its calls and not the
  // scheduling.
  for (int i = 0; i < count; ++i) pv::Timers::schedule([&calls] { ++calls; }, 0);
  for (auto _ : state) app.step();
  benchmark::DoNotOptimize(calls);
}

void plainCalls(benchmark::State& state) {
  long calls = 0;
  // Going through std::function makes the yardstick pay for an indirect call each time, not just
  // for an increment.
  const std::vector<std::function<void()>> functions(count, [&calls] { ++calls; });
  for (auto _ : state)
    for (const auto& call : functions) call();
  benchmark::DoNotOptimize(calls);
}

}  // namespace

BENCHMARK(timers)->Unit(benchmark::kMicrosecond);
BENCHMARK(plainCalls)->Unit(benchmark::kMicrosecond);
