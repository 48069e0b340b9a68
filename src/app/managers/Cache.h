// The caches hold what the server has sent. Each feature declares its accessor beside its class, as
// `Cache::playerCache()`, and registers it with `Feature::cache`.
#pragma once

#include "engine/core/Runtime.h"

namespace Cache {

/// Forgets all that belongs to a role: the caches and what `ofRole` holds. The login cache and the server
/// clock stay.
void clear();

pv::Runtime& roleRuntime();

/// A module's variables that belong to a role. It is used like `pv::moduleState`, but another role gets them
/// anew.
template <class State>
State& ofRole() {
  return roleRuntime().get<State>();
}

}  // namespace Cache
