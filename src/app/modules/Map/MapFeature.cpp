#include "app/gamebase/map/MapConfig.h"
#include "app/gamebase/mvc/Feature.h"
#include "app/modules/Map/MapController.h"

FEATURE(Map) {
  feature.controller<MapController>(ModuleType::MAP);
  feature.onReturnToLogin(MapDefines::MapConfig::clear);
}
