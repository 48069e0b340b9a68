/*
 * Opens the test pages in a window of the screen's size. Closing it returns to the game if the
 * main UI is open, and otherwise to the login.
 */
#include "app/modules/Test/TestModule.h"

#include "app/gamebase/pvui/basic/Window.h"
#include "app/managers/LayerManager.h"
#include "app/managers/ModuleManager.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/Test/TestPages.h"
#include "engine/scene/Scene.h"

using namespace pv;

TestModule::TestModule() { setLayer(LayerManager::layers().windowLayer); }

Node::Ptr TestModule::_initRealView(const std::any&) {
  const Size screen = winSize();
  auto window =
      PVUI::newWindow({.width = screen.width, .height = screen.height, .onClose = [this] { onClose(); }});
  window->addChild(newTestPages(), 1);
  return window;
}

void TestModule::onClose() {
  if (ModuleManager::isOpened(ModuleType::MAIN_UI)) return closeModule(ModuleType::TEST);
  // Outside the game, closing the window must not leave an empty screen.
  ModuleManager::open(ModuleType::LOGIN);
  // Closed after the login has been opened, so that one of the two is there throughout.
  ModuleManager::close(ModuleType::TEST);
}
