// The caches hold what the server has sent. Each feature declares its accessor beside its class, as
// `Cache::playerCache()`, and registers it with `Feature::cache`.
#pragma once

namespace Cache {

/// Clears every cache that belongs to a role. The login cache and the server clock stay.
void clear();

}  // namespace Cache
