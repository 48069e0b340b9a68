#include "app/modules/Player/PlayerCache.h"

#include "engine/core/Runtime.h"

PlayerCache& Cache::playerCache() { return pv::moduleState<PlayerCache>(); }
