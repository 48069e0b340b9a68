// Opens all that a feature has registered, for the demo role. A new screen is covered from its first day.
#include "FeatureTest.h"
#include "ScreenCheck.h"
#include "Strain.h"
#include "Tampering.h"
#include "Windows.h"
#include "app/gamebase/mvc/Dispatcher.h"
#include "app/gamebase/mvc/GameController.h"
#include "app/gamebase/pvui/basic/AutoHideNode.h"
#include "app/gamebase/pvui/basic/TileListData.h"
#include "engine/core/Timers.h"
#include "engine/net/RecordType.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Touch.h"
#include "schema/binary/chat.h"
#include "schema/binary/common.h"
#include "schema/binary/default.h"
#include "schema/binary/move.h"

namespace {

bool openIfItHasAView(ModuleType moduleType) {
  if (!GameController::getCtrl(moduleType)->hasView()) return false;
  ModuleManager::open(moduleType);
  return true;
}

struct RowsThatMove : FeatureTest {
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
struct FeatureTaps : RowsThatMove {
  ~FeatureTaps() override { expectMissingPictures(); }

  void openAnew(const Features::TestRow& screen) {
    returnToTheMap();
    screen.open();
    wait(UNTIL_TOUCHABLE);
  }

  void tapThrough(const Features::TestRow& screen) {
    openAnew(screen);
    const auto targets = pv::ScreenCheck::targets(screen.caption == MAIN_UI);
    const std::size_t stride = strain() > 0 ? 1 : targets.size() / 4 + 1;
    for (std::size_t i = 0; i < targets.size(); i += stride) {
      const auto& [name, place] = targets[i];
      SCOPED_TRACE(name);
      openAnew(screen);
      tap(place);
      wait(0.1);
    }
    holdRowsThatMove([&] { openAnew(screen); });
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
      return isNews_ ? 0 : delay_;
    };
  }
  ~ImpatientTaps() override { server().transient<standin::Tampering>() = {}; }

  /// Also what a tap opens, such as the question whether to pay.
  void tapThrough(const Features::TestRow& screen) {
    const Targets targets = openAgain(screen, {});
    for (const auto& [name, place] : chosen(targets)) {
      SCOPED_TRACE(name);
      Targets opened = openAgain(screen, place);
      std::erase_if(opened, [&](const auto& target) { return std::ranges::count(targets, target) > 0; });
      if (strain() > 0 || opened.empty()) tapImpatiently(screen, {}, place);
      for (const auto& further : chosen(opened)) {
        SCOPED_TRACE(further.first);
        tapImpatiently(screen, place, further.second);
      }
    }
    returnToTheMap();
  }

 private:
  using Targets = std::vector<std::pair<std::string, pv::Point>>;

  /// A sample is the first that sounds like consent, or the one in the middle.
  static Targets chosen(const Targets& targets) {
    if (strain() > 0 || targets.empty()) return targets;
    const auto isConsent = [](const auto& target) {
      return std::ranges::any_of(std::array{"buy", "confirm", "ok", "sure", "yes"}, [&](const char* word) {
        return target.first.find(word) != std::string::npos;
      });
    };
    const auto consent = std::ranges::find_if(targets, isConsent);
    return {consent == targets.end() ? targets[targets.size() / 2] : *consent};
  }

  /// Both a quick and a slow line; a sample takes turns.
  std::vector<double> delays() {
    if (strain() > 0) return {0, 1};
    isSlow_ = !isSlow_;
    return {isSlow_ ? 1.0 : 0.0};
  }

  Targets openAgain(const Features::TestRow& screen, std::optional<pv::Point> further) {
    standin::give(demoRole(), {standin::coins(100'000), standin::ingots(1000)});
    openAnew(screen);
    if (further) {
      tap(*further);
      wait(0.5);
    }
    Targets targets = pv::ScreenCheck::targets(screen.caption == MAIN_UI);
    std::erase_if(targets, [this](const auto& target) { return isGoldHand(target.second); });
    return targets;
  }

  /// There each tap may cost ingots.
  bool isGoldHand(pv::Point place) { return has("点一点") && find("点一点")->hitTest(place); }

  void tapImpatiently(const Features::TestRow& screen, std::optional<pv::Point> further, pv::Point place) {
    for (const double delay : delays()) {
      openAgain(screen, further);
      server().received.clear();
      delay_ = delay;
      payments_ = 0;
      tap(place);
      run(0.1);
      const std::set<std::string> sent = takeRequests();
      const int paid = payments_;
      tap(place);
      if (delay > 0) {
        hearNews();
        run(0.4);
        tap(place);
      }
      run(0.1);
      for (const std::string& request : takeRequests())
        EXPECT_FALSE(sent.contains(request)) << request << " after a delay of " << delay;
      run(delay);
      delay_ = 0;
      wait(0.3);
      EXPECT_LE(payments_, delay > 0 ? 1 : paid);
    }
  }

  /// The map is tapped in quick succession. A remote call is known by its arguments, which follow it. The
  /// time is asked to learn whether an answer is still to come.
  static bool mayRepeat(pv::RecordRef request) {
    return request.get<Protos::ClientStartMove>() || request.get<Protos::ClientSetTargetEntity>() ||
           request.get<Protos::ClientNpcTalk>() || request.get<Protos::ClientRemoteCall>() ||
           request.get<Protos::ClientGetServerTime>();
  }
  std::set<std::string> takeRequests() {
    std::set<std::string> texts;
    for (const pv::AnyRecord& request : std::exchange(server().received, {}))
      if (!mayRepeat(*request)) texts.insert(pv::Record::text(*request));
    return texts;
  }

  /// A message about something else, which overtakes the answers. In a busy world the line is never silent.
  void hearNews() {
    if (!server().hasClient()) return;
    isNews_ = true;
    server().push(Protos::ServerSendTipMsg{.type = -1});
    isNews_ = false;
  }

  void countPayments() {
    const auto& purse = demoRole().actor;
    const std::int64_t money = std::int64_t{purse.coin} + purse.YB + purse.bindYB;
    if (money < money_) ++payments_;
    money_ = money;
  }

  double delay_ = 0;  // of the server's messages, in seconds
  bool isSlow_ = false, isNews_ = false;
  int payments_ = 0;
  std::int64_t money_ = 0;
};

/// Taps what a screen shows before the answers to its questions come.
struct HastyTaps : FeatureTaps {
  HastyTaps() {
    server().transient<standin::Tampering>().delayOf = [this](pv::RecordRef) { return delay_; };
  }
  ~HastyTaps() override { server().transient<standin::Tampering>() = {}; }

  void tapThrough(const Features::TestRow& screen) {
    openAnew(screen);
    const auto targets = pv::ScreenCheck::targets();
    const std::size_t stride = strain() > 0 ? 1 : targets.size() / 2 + 1;
    for (std::size_t i = targets.size() / 2 % stride; i < targets.size(); i += stride) {
      SCOPED_TRACE(targets[i].first);
      // Twice before, since some taps switch something on and off.
      const auto first = tapAfterOpening(screen, targets[i], 0),
                 second = tapAfterOpening(screen, targets[i], 0),
                 hasty = tapAfterOpening(screen, targets[i], 1),
                 last = tapAfterOpening(screen, targets[i], 0);
      if (!first || !second || !hasty || !last) continue;  // it is used up, or needs an answer to appear
      for (const std::string& text : *first)
        EXPECT_TRUE(hasty->contains(text) || !second->contains(text) || !last->contains(text)) << text;
      // A list that the server draws anew each time gives each tap some texts of its own.
      const auto ownTexts = [&](const Texts& tap) {
        Texts own = tap;
        for (const Texts* other : {&*first, &*second, &*hasty, &*last})
          if (other != &tap)
            std::erase_if(own, [&](const std::string& text) { return other->contains(text); });
        return own;
      };
      EXPECT_LE(ownTexts(*hasty).size(), ownTexts(*second).size() + ownTexts(*last).size())
          << testing::PrintToString(ownTexts(*hasty));
    }
    returnToTheMap();
  }

 private:
  using Texts = std::set<std::string>;

  /// What the windows say in the end; nothing if the target is not there yet.
  std::optional<Texts> tapAfterOpening(const Features::TestRow& screen,
                                       const std::pair<std::string, pv::Point>& target, double delay) {
    returnToTheMap();
    delay_ = delay;
    screen.open();
    run(UNTIL_TOUCHABLE);
    const bool isThere = std::ranges::count(pv::ScreenCheck::targets(), target) > 0;
    if (isThere) tap(target.second);
    run(1.5);
    delay_ = 0;
    wait(1);
    if (!isThere) return std::nullopt;
    Texts texts;
    read(*LayerManager::layers().windowLayer, texts);
    return texts;
  }
  /// Without numbers, which go on.
  static void read(const pv::Node& node, Texts& texts) {
    if (!node.isVisible()) return;
    std::string text = node.caption();
    std::erase_if(text, [](char c) { return (c >= '0' && c <= '9') || c == '.'; });
    texts.insert(text);
    for (const auto& child : node.branch()) read(*child, texts);
  }

  double delay_ = 0;  // of the server's messages, in seconds
};

struct FeatureScreens : RowsThatMove {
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
    EXPECT_EQ(pv::ScreenCheck::smallTexts(), std::vector<std::string>{}) << row.caption;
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
  expectTapsToArrive();
}

TEST_P(ImpatientTaps, SendAndPayOnce) {
  enterGame(demoRole());
  forSomeOf(screensAndViews(), [this](const auto& screen) { tapThrough(screen); });
  expectTapsToArrive();
}

TEST_P(HastyTaps, EndWherePatientOnesDo) {
  enterGame(demoRole());
  forSomeOf(screensAndViews(), [this](const auto& screen) { tapThrough(screen); });
  expectTapsToArrive();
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

INSTANTIATE_TEST_SUITE_P(Every, FeatureTaps, testing::ValuesIn(featureCases()), FeatureCase::nameOf);
INSTANTIATE_TEST_SUITE_P(Every, ImpatientTaps, testing::ValuesIn(featureCases()), FeatureCase::nameOf);
INSTANTIATE_TEST_SUITE_P(Every, HastyTaps, testing::ValuesIn(featureCases()), FeatureCase::nameOf);
INSTANTIATE_TEST_SUITE_P(Every, FeatureScreens, testing::ValuesIn(featureCases()), FeatureCase::nameOf);
