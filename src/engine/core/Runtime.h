// Owns the variables of modules. A module keeps them in one `struct State` in its .cpp and reaches them
// through `moduleState<State>()`. Destroying the runtime resets every module.
#pragma once

#include <memory>
#include <vector>

namespace pv {

class Runtime {
 public:
  Runtime() = default;
  Runtime(const Runtime&) = delete;
  Runtime& operator=(const Runtime&) = delete;
  /// Destroys the states, newest first. A state requested meanwhile is created again and destroyed last.
  ~Runtime() { clear(); }
  void clear();

  template <class State>
  State& get() {
    static const std::size_t slot = newSlot();
    if (slot < slots_.size() && slots_[slot]) return *static_cast<State*>(slots_[slot]);
    auto* state = new State();
    keep(slot, state, [](void* p) { delete static_cast<State*>(p); });
    return *state;
  }

 private:
  struct Kept {
    std::size_t slot;
    void* state;
    void (*drop)(void*);
  };
  static std::size_t newSlot();
  void keep(std::size_t slot, void* state, void (*drop)(void*));

  std::vector<void*> slots_;
  std::vector<Kept> kept_;
};

/// The engine's own states live as long as the `App`, those of the game until it restarts.
Runtime& engineRuntime();
Runtime& gameRuntime();

template <class State>
State& engineState() {
  return engineRuntime().get<State>();
}

template <class State>
State& moduleState() {
  return gameRuntime().get<State>();
}

}  // namespace pv
