/*
 * Opens the test window by key and by ModuleManager and goes through what it shows. Both tests
 * need the managers set up in the same order, resources, layers, controllers, after a Headless
 * exists.
 */
#include "Toolkit.h"
#include "app/gamebase/mvc/GameController.h"
#include "app/managers/LayerManager.h"
#include "app/managers/ModuleManager.h"
#include "engine/scene/Keyboard.h"

using namespace pv;

namespace {

struct TestWindow : testing::Test {
  TestWindow() {
    ResManager::init();
    LayerManager::init();
    GameController::init();
  }
  void press(Key key) {
    Keyboard::key(key, true);
    Keyboard::key(key, false);
    app.run(0.1);
  }
  // Members are built before the constructor's body runs, so the managers find the app already
  // there.
  Headless app;
};

}  // namespace

TEST_F(TestWindow, F4OpensAndClosesIt) {
  press(Key::F4);
  EXPECT_TRUE(ModuleManager::isOpened(ModuleType::TEST));
  // A tab is chosen in between, so F4 must close the window from another state than the one it
  // opened in.
  app.tap("Image");
  press(Key::F4);
  EXPECT_FALSE(ModuleManager::isOpened(ModuleType::TEST));
}

/// Every gallery behind every tab.
TEST(Screens, Galleries) {
  Headless app;
  ResManager::init();
  LayerManager::init();
  GameController::init();
  ModuleManager::open(ModuleType::TEST);
  const auto window = GameController::getCtrl(ModuleType::TEST)->getView()->getRealView();
  const Node::Ptr pages = window->findByName("tabs");
  for (const Node::Ptr& page : pages->getChildren()) {
    app.tap(page->caption());
    // Looks below the page first: the window has a "tabs" of its own, and a search from there
    // would find that one.
    for (const Node::Ptr& gallery : window->findByName(page->caption())->findByName("tabs")->getChildren()) {
      const std::string name = gallery->caption();
      app.tap(name);
      app.run(0.2);
      EXPECT_EQ(app.problems(), std::vector<std::string>{}) << name;
      app.picture("galleries/" + name + ".png");
    }
  }
}
