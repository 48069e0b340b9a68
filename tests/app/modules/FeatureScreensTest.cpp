// Opens all that a feature has registered, for the demo role. A new screen is covered from its first day.
#include "GameTest.h"
#include "ScreenCheck.h"
#include "Windows.h"
#include "app/gamebase/mvc/Dispatcher.h"
#include "app/gamebase/mvc/Feature.h"
#include "app/gamebase/mvc/GameController.h"
#include "engine/core/Timers.h"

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

/// `STRAIN=1 ./test FeatureTaps` taps everything, and not just a few things of each screen.
bool isThorough() { return std::getenv("STRAIN") != nullptr; }

struct FeatureTaps : GameTest, testing::WithParamInterface<std::string> {
  /// A tap may ask for pictures and models that only exist on a real server.
  ~FeatureTaps() override { expectedErrors = errors(); }

  static std::vector<Features::TestRow> screens() {
    const auto feature = Features::describe(GetParam());
    auto rows = feature.testRows;
    for (const auto& makeRows : feature.liveTestRows) std::ranges::move(makeRows(), std::back_inserter(rows));
    for (const auto& [moduleType, make] : feature.controllers) {
      if (ModuleManager::isOpened(moduleType) || !openIfItHasAView(moduleType)) continue;
      ModuleManager::close(moduleType);
      rows.push_back({"the module", [type = moduleType] { ModuleManager::open(type); }});
    }
    return rows;
  }

  /// Whatever the last tap has done: a fight, another map, the way back to the login.
  void returnToTheMap() {
    if (!ModuleManager::isOpened(ModuleType::MAIN_UI) || has("combat")) return enterGame(demoRole());
    closeWindows();
    wait(0.2);
  }

  void tapThrough(const Features::TestRow& screen) {
    screen.open();
    wait(0.3);
    const auto targets = pv::ScreenCheck::targets();
    const std::size_t stride = isThorough() ? 1 : targets.size() / 4 + 1;
    for (std::size_t i = 0; i < targets.size(); i += stride) {
      const auto& [name, place] = targets[i];
      SCOPED_TRACE(name);
      returnToTheMap();
      screen.open();
      wait(0.1);
      tap(place);
      wait(0.1);
    }
    returnToTheMap();
  }

  /// Nodes, timers and listeners, once tips have gone.
  std::array<std::size_t, 3> leftovers() {
    wait(4);
    return {pv::Node::live(), pv::Timers::size(), Dispatcher::live()};
  }
};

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

TEST_P(FeatureTaps, HarmNothing) {
  enterGame(demoRole());
  for (const auto& screen : screens()) {
    SCOPED_TRACE(screen.caption);
    tapThrough(screen);
  }
}

TEST_P(FeatureTaps, LeaveNothingBehind) {
  enterGame(demoRole());
  for (const auto& screen : screens()) {
    SCOPED_TRACE(screen.caption);
    const auto visit = [&] {
      screen.open();
      wait(0.5);
      returnToTheMap();
    };
    visit();
    const auto before = leftovers();
    visit();
    const auto after = leftovers();
    constexpr std::size_t SLACK = 10;  // the villagers and the main interface don't stand still
    for (std::size_t i = 0; i < before.size(); ++i) EXPECT_LE(after[i], before[i] + SLACK) << i;
  }
}

INSTANTIATE_TEST_SUITE_P(Every, FeatureTaps, testing::ValuesIn(Features::names()),
                         [](const auto& test) { return test.param; });

INSTANTIATE_TEST_SUITE_P(Every, FeatureScreens, testing::ValuesIn(Features::names()),
                         [](const auto& test) { return test.param; });
