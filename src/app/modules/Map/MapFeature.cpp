#include "app/export/PimNetEngine.h"
#include "app/gamebase/mvc/Feature.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Map/MapController.h"
#include "app/modules/Map/MapProxy.h"
#include "app/modules/Map/Utils/FlyTextUtil.h"

/// The server takes testers anywhere, to the open tile nearest to this one.
static Features::Action travelTo(std::uint32_t sceneId, int column, int row) {
  return [=] { PimNetEngine::sendProto(Protos::ClientTeleportScene{sceneId, column, row}); };
}

FEATURE(Map) {
  feature.controller<MapController>(ModuleType::MAP);
  feature.proxy<MapProxy>(ModuleType::MAP);
  feature.cache(Cache::mapCache);
  // The view's nodes do not outlast a reconnection or the login, even if the role stays the same.
  const auto leaveScene = [] {
    if (Cache::mapCache().getCurSceneInfo()) Cache::mapCache().clear();
    MapDefines::FlyTextUtil::clear();
  };
  feature.onEntry(leaveScene);
  feature.onReturnToLogin(leaveScene);
  feature.testRow("升级特效", MapDefines::FlyTextUtil::playUpgradeEffect);
  feature.testRow("去回声洞", travelTo(1102001, 24, 18));
  feature.testRow("去旧磨坊", travelTo(1103001, 8, 19));
  feature.testRow("去竹下庄", travelTo(2000, 20, 33));
  feature.testRow("回柳汀村", travelTo(1, 7, 25));
}
