// What features remember of the server's words. Each declares its own, as `Cache::playerCache()`, beside its
// class.
#pragma once

namespace Cache {

/// Forgets all that belongs to one role. The login and the clock stay.
void clear();

}  // namespace Cache
