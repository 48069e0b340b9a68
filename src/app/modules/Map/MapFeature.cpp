#include "app/gamebase/mvc/Feature.h"
#include "app/modules/Map/MapController.h"

FEATURE(Map) { feature.controller<MapController>(ModuleType::MAP); }
