/*
 * Keeps one factory per slot in module state, and builds a component by running its slot's factory
 * afresh.
 */
#include "app/modules/MainUI/MainUISlots.h"

#include <map>

#include "engine/core/Runtime.h"

namespace MainUISlots {
namespace {

struct State {
  std::map<MainUISlot, Factory> factories;
};

State& state() { return pv::moduleState<State>(); }

}  // namespace

// A second call for the same slot replaces the first factory.
void provide(MainUISlot slot, Factory factory) { state().factories[slot] = std::move(factory); }

pv::Node::Ptr create(MainUISlot slot) {
  const auto found = state().factories.find(slot);
  return found != state().factories.end() && found->second ? found->second() : nullptr;
}

}  // namespace MainUISlots
