// Opens all that a feature has registered, for the demo role. A new screen is covered from its first day.
#include "GameTest.h"
#include "ScreenCheck.h"
#include "Strain.h"
#include "Tampering.h"
#include "Windows.h"
#include "app/gamebase/mvc/Dispatcher.h"
#include "app/gamebase/mvc/Feature.h"
#include "app/gamebase/mvc/GameController.h"
#include "app/gamebase/pvui/basic/AutoHideNode.h"
#include "app/gamebase/pvui/basic/TileListData.h"
#include "engine/core/Timers.h"
#include "engine/net/RecordType.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Touch.h"

namespace {

bool openIfItHasAView(ModuleType moduleType) {
  if (!GameController::getCtrl(moduleType)->hasView()) return false;
  ModuleManager::open(moduleType);
  return true;
}

struct Case {
  std::string feature;
  int height;
};

/// Every feature at both heights of a screen; in a quick run each at one of them.
std::vector<Case> cases() {
  std::vector<Case> all;
  for (const std::string& feature : Features::names())
    for (const int height : {1334, 1624})
      if (strain() > 0 || std::getenv("PICTURES") || (feature.size() % 2 == 0) == (height == 1334))
        all.push_back({feature, height});
  return all;
}

struct FeatureTest : GameTest, testing::WithParamInterface<Case> {
  FeatureTest() { pv::setWinSize({750, static_cast<double>(GetParam().height)}); }
  static Features::Catalogue feature() { return Features::describe(GetParam().feature); }

  struct RowTarget {
    std::shared_ptr<PVUI::AutoHideNode> list;
    std::string name;
    pv::Point place;
  };
  /// What can be tapped in the first visible row of each list on the screen, if the list has another row.
  static std::vector<RowTarget> firstRowTargets() {
    std::vector<RowTarget> found;
    const auto targets = pv::ScreenCheck::targets();
    const std::function<void(const pv::Node::Ptr&)> visit = [&](const pv::Node::Ptr& node) {
      if (!node->isVisible()) return;
      const auto list = std::dynamic_pointer_cast<PVUI::AutoHideNode>(node);
      if (const auto row = list && list->getTileNum() > 1 ? list->getNode(list->getMinViewPos()) : nullptr)
        for (const auto& [name, place] : targets)
          if (row->hitTest(place)) found.push_back({list, name, place});
      for (const auto& child : node->branch()) visit(child);
    };
    visit(pv::Scene::running());
    return found;
  }
  static bool isPressed(const pv::Node::Ptr& node) {
    const auto* const widget = dynamic_cast<const pv::Widget*>(node.get());
    return (widget && widget->isHighlighted()) || std::ranges::any_of(node->branch(), isPressed);
  }
  /// The finger rests on a row of each list. That one leaves the list, and the next comes to lie under the
  /// finger, which must not act on it. `open` shows the screen anew each time.
  void holdRowsThatMove(const std::function<void()>& open) {
    for (std::size_t i = 0, count = 1; i < count; ++i) {
      open();
      const auto rows = firstRowTargets();
      count = rows.size();
      if (i >= count) return;
      const auto& [list, name, place] = rows[i];
      SCOPED_TRACE(name);
      input([&] { pv::TouchDispatch::down(0, place); });
      list->getData()->remove(list->getMinViewPos());
      list->reset();
      EXPECT_FALSE(isPressed(list));
      input([&] { pv::TouchDispatch::up(0, place); });
    }
  }
};

/// `STRAIN=1 ./test FeatureTaps` taps everything, and not just a few things of each screen.
struct FeatureTaps : FeatureTest {
  /// A tap may ask for pictures and models that only exist on a real server.
  ~FeatureTaps() override { expectedErrors = errors(); }

  static std::vector<Features::TestRow> screens() {
    const auto described = feature();
    auto rows = described.testRows;
    for (const auto& makeRows : described.liveTestRows)
      std::ranges::move(makeRows(), std::back_inserter(rows));
    for (const auto& [moduleType, make] : described.controllers) {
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
    const std::size_t stride = strain() > 0 ? 1 : targets.size() / 4 + 1;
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
    holdRowsThatMove([&] {
      returnToTheMap();
      screen.open();
      wait(0.3);
    });
    returnToTheMap();
  }

  /// Nodes, timers and listeners, once tips have gone.
  std::array<std::size_t, 3> leftovers() {
    wait(4);
    return {pv::Node::live(), pv::Timers::size(), Dispatcher::live()};
  }
};

/// Taps everything three times, as players do when nothing seems to happen.
struct ImpatientTaps : FeatureTaps {
  ImpatientTaps() {
    server().transient<standin::Tampering>().delayOf = [this](pv::RecordRef) {
      countPayments();
      return delay_;
    };
  }
  ~ImpatientTaps() override { server().transient<standin::Tampering>() = {}; }

  void tapThrough(const Features::TestRow& screen) {
    screen.open();
    wait(0.3);
    const auto targets = pv::ScreenCheck::targets();
    const std::size_t stride = strain() > 0 ? 1 : targets.size() / 2 + 1;
    for (std::size_t i = 0; i < targets.size(); i += stride)
      for (const double delay : {0.0, 1.0}) {
        if (strain() == 0 && (i % 2 == 0) == (delay == 0)) continue;
        SCOPED_TRACE(targets[i].first + (delay == 0 ? "" : " on a slow line"));
        returnToTheMap();
        screen.open();
        wait(0.5);
        tapImpatiently(targets[i].second, delay);
      }
    returnToTheMap();
  }

 private:
  void tapImpatiently(pv::Point place, double delay) {
    server().received.clear();
    delay_ = delay;
    payments_ = 0;
    tap(place);
    run(0.1);
    const std::set<std::string> sent = takeRequests();
    tap(place);
    if (delay > 0) {
      run(0.4);
      tap(place);
    }
    run(0.1);
    for (const std::string& request : takeRequests()) EXPECT_FALSE(sent.contains(request)) << request;
    run(delay);
    delay_ = 0;
    wait(0.3);
    EXPECT_LE(payments_, 1);
  }

  std::set<std::string> takeRequests() {
    std::set<std::string> texts;
    for (const pv::AnyRecord& request : std::exchange(server().received, {}))
      if (!request.get<Protos::ClientRemoteCall>()) texts.insert(pv::Record::text(*request));
    return texts;
  }

  void countPayments() {
    const auto& purse = demoRole().actor;
    const std::int64_t money = std::int64_t{purse.coin} + purse.YB + purse.bindYB;
    if (money < money_) ++payments_;
    money_ = money;
  }

  double delay_ = 0;  // of the server's messages, in seconds
  int payments_ = 0;
  std::int64_t money_ = 0;
};

struct FeatureScreens : FeatureTest {
  /// Without opening values, as a table or a guide may open it.
  void openView(UIMap viewPath) {
    SCOPED_TRACE(viewName(viewPath));
    ASSERT_TRUE(ModuleManager::showView(viewPath));
    wait();
    holdRowsThatMove([&] {
      ModuleManager::closeView(viewPath);
      ModuleManager::showView(viewPath);
      wait();
    });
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
  const auto described = feature();
  for (const auto& [viewPath, make] : described.views) openView(viewPath);
  for (const auto& [moduleType, make] : described.controllers) openModule(moduleType);
}

TEST_P(FeatureScreens, ShowsItsRowsOfTheTestWindow) {
  start();
  const auto& [name, height] = GetParam();
  for (const auto& row : feature().testRows) {
    enterGame(demoRole());
    row.open();
    wait(1);
    shoot("screens/" + name + "_" + row.caption + (height == 1334 ? "" : "_" + std::to_string(height)));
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

TEST_P(ImpatientTaps, SendAndPayOnce) {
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

static std::string nameOf(const testing::TestParamInfo<Case>& test) {
  return test.param.feature + "_" + std::to_string(test.param.height);
}

INSTANTIATE_TEST_SUITE_P(Every, FeatureTaps, testing::ValuesIn(cases()), nameOf);
INSTANTIATE_TEST_SUITE_P(Every, ImpatientTaps, testing::ValuesIn(cases()), nameOf);
INSTANTIATE_TEST_SUITE_P(Every, FeatureScreens, testing::ValuesIn(cases()), nameOf);
