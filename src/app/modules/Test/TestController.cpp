#include "app/modules/Test/TestController.h"

#include "app/managers/ModuleManager.h"
#include "app/modules/Test/TestModule.h"
#include "engine/draw/Stats.h"

std::shared_ptr<View> TestController::_initViewClass() { return std::make_shared<TestModule>(); }

void TestController::_onInit() {
  pv::Keyboard::listen([this, alive = std::weak_ptr(alive_)](pv::Key key, bool down) {
    if (!down && !alive.expired()) onKey(key);
  });
}

void TestController::onKey(pv::Key key) {
  if (key == pv::Key::F1) return pv::showStats(!pv::statsShown());
  if (key != pv::Key::F4) return;
  if (ModuleManager::isOpened(ModuleType::TEST)) return ModuleManager::close(ModuleType::TEST);
  ModuleManager::open(ModuleType::TEST, {.closeOthers = false});
}
