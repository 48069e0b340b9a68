/*
 * Registers the small map's controller and a test row under the same module type.
 */
#include "app/gamebase/mvc/Feature.h"
#include "app/modules/SmallMap/SmallMapController.h"

FEATURE(SmallMap) {
  feature.controller<SmallMapController>(ModuleType::SMALL_MAP);
  feature.testRow("小地图", ModuleType::SMALL_MAP);
}
