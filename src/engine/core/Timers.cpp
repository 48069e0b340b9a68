#include "engine/core/Timers.h"

#include <map>
#include <memory>
#include <vector>

#include "engine/core/App.h"
#include "engine/core/Runtime.h"

namespace pv::Timers {
namespace {

struct Timer {
  std::function<void()> call;
  double interval;
  bool paused;
  std::uint64_t createdIn;  // the frame
  bool stopped = false;
  double passed = 0;
};

struct State {
  std::map<Id, std::shared_ptr<Timer>> timers;
  std::vector<std::pair<Id, std::shared_ptr<Timer>>> round;  // kept, so that a frame allocates nothing
  Id next = 1;

  /// Freeing a callback may stop other timers, which must not find the map half destroyed.
  ~State() { std::exchange(timers, {}); }
};

}  // namespace

Id schedule(std::function<void()> call, double seconds, bool paused) {
  auto& state = engineState<State>();
  const Id id = state.next++;
  const double interval = seconds > 0 ? seconds : 0;
  state.timers.emplace(
      id, std::make_shared<Timer>(Timer{std::move(call), interval, paused, App::current().frame()}));
  return id;
}

void unschedule(Id id) {
  auto& timers = engineState<State>().timers;
  const auto found = timers.find(id);
  if (found == timers.end()) return;
  // The callback's captures may stop other timers in their destructors, so it is freed after the erase.
  const auto timer = found->second;
  timer->stopped = true;
  timers.erase(found);
}

void setPaused(Id id, bool paused) {
  auto& timers = engineState<State>().timers;
  if (const auto found = timers.find(id); found != timers.end()) found->second->paused = paused;
}

bool isScheduled(Id id) { return engineState<State>().timers.contains(id); }
std::size_t size() { return engineState<State>().timers.size(); }

void clear() {
  auto timers = std::move(engineState<State>().timers);
  engineState<State>().timers.clear();
  for (auto& [id, timer] : timers) timer->stopped = true;
}

void tick(double seconds) {
  auto& state = engineState<State>();
  const std::uint64_t frame = App::current().frame();
  state.round.assign(state.timers.begin(), state.timers.end());
  for (std::size_t i = 0; i < state.round.size(); ++i) {
    Timer& timer = *state.round[i].second;
    if (timer.paused || timer.stopped || timer.createdIn == frame) continue;
    timer.passed += seconds;
    if (timer.interval == 0) {
      timer.passed = 0;
      guard(timer.call);
      continue;
    }
    // The tiny allowance lets 60 frames of 1/60 s make up one second.
    while (timer.passed + 1e-9 >= timer.interval && !timer.stopped && !timer.paused) {
      timer.passed -= timer.interval;
      guard(timer.call);
    }
  }
  state.round.clear();
}

}  // namespace pv::Timers
