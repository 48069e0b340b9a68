/*
 * Wraps `pv::Timers` with a repeat count and a record of the live timers, kept in the module's
 * state. Each entry says whether `unscheduleAll` ends that timer.
 */
#include "app/common/Scheduler.h"

#include <map>

#include "engine/core/Runtime.h"

namespace Scheduler {
namespace {

struct State {
  std::map<Id, bool> cleanup;  // of the live timers

  // Ends the timers that are left, marked for cleanup or not.
  ~State() {
    for (const auto& [id, marked] : cleanup) pv::Timers::unschedule(id);
  }
};

}  // namespace

Id schedule(Listener listener, double interval, int repeatCount, bool isPaused, bool cleanup) {
  // The callback needs its own id, which exists only once `schedule` has returned, so both share
  // it through a pointer.
  const auto own = std::make_shared<Id>();
  *own = pv::Timers::schedule(
      [own, listener = std::move(listener), repeatCount, calls = 0]() mutable {
        // During its last call the timer has already ended.
        if (repeatCount > 0 && ++calls == repeatCount) unschedule(*own);
        if (listener) listener();
      },
      interval, isPaused);
  pv::moduleState<State>().cleanup[*own] = cleanup;
  return *own;
}

void unschedule(Id id) {
  pv::moduleState<State>().cleanup.erase(id);
  pv::Timers::unschedule(id);
}

void unscheduleAll() {
  auto& timers = pv::moduleState<State>().cleanup;
  // Calls `pv::Timers` directly, because `unschedule` above would erase from the map while it is
  // being walked.
  std::erase_if(timers, [](const auto& timer) {
    if (timer.second) pv::Timers::unschedule(timer.first);
    return timer.second;
  });
}

Id scheduleOnce(double time, Listener listener) { return schedule(std::move(listener), time, 1); }
Id scheduleNextFrame(Listener listener) { return schedule(std::move(listener), 0, 1); }
std::size_t size() { return pv::moduleState<State>().cleanup.size(); }

}  // namespace Scheduler
