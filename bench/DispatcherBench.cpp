/*
 * Times an event sent to ten listeners against ten calls through std::function. Both paths end in
 * the same addition, so the gap between them is what the dispatcher costs.
 */
#include <benchmark/benchmark.h>

#include "app/gamebase/mvc/Listener.h"
#include "engine/core/App.h"

namespace {

struct Note {
  int number = 0;
};
constexpr Event<Note> NOTE{"NOTE", 1};

struct Ear : Listener {
  long sum = 0;
  void hear(const Note& note) { benchmark::DoNotOptimize(sum += note.number); }
};

constexpr int COUNT = 10;

void dispatch(benchmark::State& state) {
  pv::App app({.writableFolder = "/tmp"});
  std::vector<Ear> ears(COUNT);
  for (Ear& ear : ears) ear.listen(NOTE, &Ear::hear);
  for (auto _ : state) EventDispatcher::dispatchEvent(NOTE, {.number = 1});
}

/// The yardstick: ten plain functions.
void functions(benchmark::State& state) {
  std::vector<Ear> ears(COUNT);
  std::vector<std::function<void(const Note&)>> calls;
  // Each lambda keeps a reference into ears, so the vector must not grow while calls is in use.
  for (Ear& ear : ears) calls.emplace_back([&ear](const Note& note) { ear.hear(note); });
  for (auto _ : state)
    for (const auto& call : calls) call({.number = 1});
}

}  // namespace

BENCHMARK(dispatch);
BENCHMARK(functions);
