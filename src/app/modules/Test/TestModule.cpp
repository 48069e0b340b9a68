#include "app/modules/Test/TestModule.h"

#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/LayerManager.h"
#include "app/managers/ModuleManager.h"
#include "app/managers/ResManager.h"
#include "app/modules/Test/TestPages.h"
#include "engine/widgets/Button.h"

using namespace pv;

TestModule::TestModule() { setLayer(LayerManager::layers().windowLayer); }

Node::Ptr TestModule::_initRealView(const std::any&) {
  const Size screen = winSize();
  const auto window = make<pv::Widget>();
  window->setAnchorPoint({0, 0});
  window->setContentSize(screen);
  window->setTouchEnabled(true);
  window->addChild(
      PVUI::newScale9Sprite({.width = screen.width,
                             .height = screen.height,
                             .anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                             .style = {.src = ResManager::getUIRes(UIType::WINDOW, "bg_no_title"),
                                       .scale9Rect = {40, 40, 40, 40}}}));
  window->addChild(newTestPages(), 1);

  const auto close = make<pv::Button>(ResManager::getUIRes(UIType::BUTTON, "close_normal"));
  close->setName("close");
  close->setPosition(screen.width - 30, screen.height - 32);
  close->onClick([this](pv::Widget&) { onClose(); });
  window->addChild(close, 3);
  return window;
}

void TestModule::onClose() {
  // In the login scene nobody else brings the login back.
  if (!ModuleManager::isOpened(ModuleType::MAIN_UI)) ModuleManager::open(ModuleType::LOGIN);
  ModuleManager::close(ModuleType::TEST);
}
