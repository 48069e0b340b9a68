// The caches hold what the server has sent. Each feature declares its accessor beside its class, as
// `Cache::packCache()`. A cache that lives in `ofRole` begins anew with each role; one that has more to do
// then is registered with `Feature::cache`.
#pragma once

#include "engine/core/Runtime.h"

namespace Cache {

/// Forgets all that belongs to a role: clears the registered caches, then drops what `ofRole` holds. The
/// login cache and the server clock stay.
void clear();

pv::Runtime& roleRuntime();

/// A module's variables that belong to a role. It is used like `pv::moduleState`, but another role gets them
/// anew.
template <class State>
State& ofRole() {
  return roleRuntime().get<State>();
}

}  // namespace Cache
