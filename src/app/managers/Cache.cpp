/*
 * Resets per-role state: the clearers run while what `ofRole` holds still exists.
 */
#include "app/managers/Cache.h"

#include "app/gamebase/mvc/Feature.h"

void Cache::clear() {
  for (const auto& clearOne : Features::all().cacheClearers) clearOne();
  roleRuntime().clear();
}

pv::Runtime& Cache::roleRuntime() { return pv::moduleState<pv::Runtime>(); }
