#include "engine/core/Runtime.h"

#include "engine/core/App.h"

namespace pv {

std::size_t Runtime::newSlot() {
  static std::size_t next = 0;
  return next++;
}

void Runtime::keep(std::size_t slot, void* state, void (*drop)(void*)) {
  if (slot >= slots_.size()) slots_.resize(slot + 1);
  slots_[slot] = state;
  kept_.push_back({slot, state, drop});
}

void Runtime::clear() {
  while (!kept_.empty()) {
    const Kept last = kept_.back();
    kept_.pop_back();
    last.drop(last.state);
    // Still reachable for its own destructor, no longer for those of the older ones.
    slots_[last.slot] = nullptr;
  }
}

Runtime& engineRuntime() { return App::current().engine_; }
Runtime& gameRuntime() { return App::current().game_; }

}  // namespace pv
