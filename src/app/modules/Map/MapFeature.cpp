#include "app/gamebase/mvc/Feature.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Map/MapController.h"

FEATURE(Map) {
  feature.controller<MapController>(ModuleType::MAP);
  feature.cache(Cache::mapCache, CacheOrder::mapCache);
  // The view's nodes do not outlast a reconnection or the login, even if the role stays the same.
  const auto leaveScene = [] {
    if (Cache::mapCache().getCurSceneInfo()) Cache::mapCache().clear();
  };
  feature.onEntry(leaveScene);
  feature.onReturnToLogin(leaveScene);
}
