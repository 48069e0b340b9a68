// Opens all that a feature has registered, for the demo role. A new screen is covered from its first day.
#include "GameTest.h"
#include "app/gamebase/mvc/Feature.h"
#include "app/gamebase/mvc/GameController.h"
#include "app/managers/ModuleManager.h"

namespace {

bool openIfItHasAView(ModuleType moduleType) {
  try {
    ModuleManager::open(moduleType);
    return true;
  } catch (const pv::Error& error) {
    if (!std::string_view(error.what()).ends_with("you must set the View Class!")) throw;
    return false;
  }
}

struct FeatureScreens : GameTest, testing::WithParamInterface<std::string> {
  /// Without opening values, as a table or a guide may open it.
  void openView(UIMap viewPath) {
    SCOPED_TRACE(viewName(viewPath));
    ASSERT_TRUE(ModuleManager::showView(viewPath));
    wait();
    ModuleManager::closeView(viewPath);
    wait();
    EXPECT_FALSE(ModuleManager::getView(viewPath));
  }

  /// Twice, since the controller reuses its view.
  void openModule(ModuleType moduleType) {
    SCOPED_TRACE(moduleName(moduleType));
    Controller& controller = *GameController::getCtrl(moduleType);
    if (controller.isShow()) return;
    for (int showing = 0; showing < 2; ++showing) {
      if (!openIfItHasAView(moduleType)) return;
      wait();
      ModuleManager::close(moduleType);
      wait();
      EXPECT_FALSE(controller.isShow());
    }
  }
};

}  // namespace

TEST_P(FeatureScreens, OpensAndClosesItsViews) {
  enterGame(demoRole());
  const auto feature = Features::describe(GetParam());
  for (const auto& [viewPath, make] : feature.views) openView(viewPath);
  for (const auto& [moduleType, make] : feature.controllers) openModule(moduleType);
}

TEST_P(FeatureScreens, ShowsItsRowsOfTheTestWindow) {
  start();
  for (const auto& row : Features::describe(GetParam()).testRows) {
    enterGame(demoRole());
    row.open();
    wait(1);
    shoot("screens/" + GetParam() + "_" + row.caption);
    start();  // a row may open anything, so the next one gets a fresh client
  }
}

INSTANTIATE_TEST_SUITE_P(Every, FeatureScreens, testing::ValuesIn(Features::names()),
                         [](const auto& test) { return test.param; });
