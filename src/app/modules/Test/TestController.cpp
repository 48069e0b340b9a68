/*
 * Turns function keys into debugging switches: statistics, map grid, obstacle layer and the test
 * window. The listener set up in _onInit() passes key releases to onKey(), so holding a key down
 * triggers nothing until it is let go.
 */
#include "app/modules/Test/TestController.h"

#include "app/gamebase/map/SceneInfo.h"
#include "app/gamebase/map/TmxTileMap.h"
#include "app/globalvar/Settings.h"
#include "app/managers/ModuleManager.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Test/TestModule.h"
#include "engine/draw/Stats.h"

std::shared_ptr<View> TestController::_initViewClass() { return std::make_shared<TestModule>(); }

void TestController::_onInit() {
  pv::Keyboard::listen(owned([this](pv::Key key, bool down) {
    if (!down) onKey(key);
  }));
}

void TestController::onKey(pv::Key key) {
  const auto flip = [](bool& flag) { return flag = !flag; };
  switch (key) {
    case pv::Key::F1:
      return pv::showStats(!pv::statsShown());
    case pv::Key::F2:
      flip(settings().SHOW_MAP_GRID);
      break;
    case pv::Key::F3: {
      const bool shown = flip(settings().SHOW_MAP_OBSTACLE);
      // Without a scene the setting still flips, but there is no layer to update.
      if (const SceneInfo* scene = Cache::mapCache().getCurSceneInfo())
        scene->getTmxMap()->showObstacleLayer(shown);
      break;
    }
    case pv::Key::F4:
      if (ModuleManager::isOpened(ModuleType::TEST)) return ModuleManager::close(ModuleType::TEST);
      return ModuleManager::open(ModuleType::TEST, {.closeOthers = false});
    default:
      break;
  }
}
