/*
 * Registers the hang-up's classes under the ids by which the rest of the program reaches them:
 * controller and proxy share the module's id, while each of the three windows has its own.
 */
#include "app/gamebase/mvc/Feature.h"
#include "app/modules/AutoFight/AutoFightController.h"
#include "app/modules/AutoFight/AutoFightProxy.h"
#include "app/modules/AutoFight/Components/AutoFightBreakHang.h"
#include "app/modules/AutoFight/Components/AutoFightLoginHang.h"
#include "app/modules/AutoFight/Components/AutoFightWarehouse.h"

FEATURE(AutoFight) {
  feature.controller<AutoFightController>(ModuleType::AUTO_FIGHT);
  feature.proxy<AutoFightProxy>(ModuleType::AUTO_FIGHT);
  feature.view<AutoFightBreakHang>(UIMap::BREAD_HANG);
  feature.view<AutoFightLoginHang>(UIMap::LOGIN_HANG);
  feature.view<AutoFightWarehouse>(UIMap::WARE_HOUSE);
}
