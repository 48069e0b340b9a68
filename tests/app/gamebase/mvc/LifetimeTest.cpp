// Views, controllers and controls end without leaving anything behind, and never under their own callback.
#include "GameTest.h"
#include "app/common/Scheduler.h"
#include "app/gamebase/mvc/GameController.h"
#include "app/gamebase/pvui/basic/CheckBox.h"
#include "app/gamebase/pvui/basic/PageTileView.h"
#include "app/gamebase/pvui/basic/TabBar.h"
#include "app/gamebase/pvui/basic/TextArea.h"
#include "app/gamebase/pvui/extends/NumericKeypad.h"
#include "app/gamebase/pvui/extends/SlideSwitch.h"
#include "app/gamebase/pvui/extends/ToggleButton.h"
#include "app/managers/LayerManager.h"
#include "app/managers/ModuleManager.h"
#include "app/managers/Views.h"
#include "engine/core/MainQueue.h"
#include "engine/scene/Scene.h"
#include "engine/widgets/Button.h"

using namespace pv;
using EventDispatcher::dispatchEvent;

FEATURE_EVENT(DOOR_RING, DoorRing);
FEATURE_EVENT(DOOR_KNOCK, DoorKnock);
using EventType::DOOR_KNOCK, EventType::DOOR_RING;

namespace {

// A full-screen button from screenButton is placed at this point, and a tap here lands on it.
constexpr Point middle{375, 667};

// Takes the callback by value and keeps it inside the click handler, so callers may pass a
// temporary lambda.
std::shared_ptr<Button> screenButton(std::function<void()> onClick) {
  const auto button = make<Button>();
  button->setContentSize(winSize());
  button->setPosition(middle);
  button->onClick([onClick](Widget&) { onClick(); });
  return button;
}

// The log that views, controllers and timers write to. It is shared by the whole file, so the
// fixture empties it before each test, and ring() empties it before each ring.
std::string told;

/// A tap anywhere closes it.
class DoorView : public View {
 public:
  DoorView() { setLayer(LayerManager::layers().windowLayer); }

 protected:
  // The view listens from here, when its node is built. The button it returns as its root covers
  // the screen, which is why a tap anywhere reaches it.
  Node::Ptr _initRealView(const std::any&) override {
    listen(DOOR_RING, &DoorView::onRing);
    return screenButton([this] {
      // A weak pointer, because a shared one would itself keep the view alive and hide an early
      // release. It is taken before closeView() and asked afterwards: "closed " means the view
      // still exists while its own callback runs, "freed " means it died under it.
      const std::weak_ptr self = weak_from_this();
      closeView();
      told += self.expired() ? "freed " : "closed ";
    });
  }

 private:
  void onRing() { told += "view "; }
};

class DoorController : public Controller {
 protected:
  std::shared_ptr<View> _initViewClass() override { return make<DoorView>(); }
  void _onShow(const std::any&) override { listen(DOOR_RING, &DoorController::onRing); }
  void onRing() { told += "controller "; }
};

// Starts the game, closes what the start opened and puts DoorView behind SHOP_VIEW, so each test
// begins with no open module. The log is emptied last, after the steps that might write to it.
struct Lifetimes : GameTest {
  Lifetimes() {
    start();
    ModuleManager::closeAll();
    addView(UIMap::SHOP_VIEW, makeAs<View, DoorView>);
    told.clear();
  }
  // Hands a new controller to GameController and returns the one found there under the same type,
  // so the reference is to the registered object.
  template <class T = DoorController>
  static T& add(ModuleType moduleType) {
    GameController::add(moduleType, make<T>());
    return *GameController::getCtrl<T>(moduleType);
  }
  // Returns who is listening at this moment, in the order they are called. An empty string means
  // that nobody hears the bell.
  static std::string ring() {
    told.clear();
    dispatchEvent(DOOR_RING);
    return told;
  }
};

}  // namespace

// Both halves matter: the view must live until the callback is through, and must be gone once the
// tap is over.
TEST_F(Lifetimes, AViewOutlivesTheCallbackThatClosesIt) {
  const std::weak_ptr view = ModuleManager::showView(UIMap::SHOP_VIEW);
  tap(middle);
  EXPECT_EQ(told, "closed ");
  EXPECT_TRUE(view.expired());
}

// The same key can have two showings at once. closeView() with the key ends one of them, and the
// tap ends the one that is left.
TEST_F(Lifetimes, AViewOpenedTwiceStandsTwice) {
  ModuleManager::showView(UIMap::SHOP_VIEW);
  ModuleManager::showView(UIMap::SHOP_VIEW);
  EXPECT_EQ(ring(), "view view ");
  ModuleManager::closeView(UIMap::SHOP_VIEW);
  EXPECT_EQ(ring(), "view ");
  tap(middle);
  EXPECT_EQ(ring(), "");
}

// The button on the map layer tells whether a tap gets through. Had the view left its mask behind
// when its root was removed, the tap would stop there and "map" would be missing. The manager must
// also have forgotten the view, and its root must be cleaned up once, not twice.
TEST_F(Lifetimes, AViewWhoseRootIsRemovedTakesItsMaskAlong) {
  LayerManager::add2MapLayer(screenButton([] { told += "map"; }));
  const auto root = ModuleManager::showView(UIMap::SHOP_VIEW)->getRealView();
  int cleanUps = 0;
  root->on(Node::Cleanup, [&] { ++cleanUps; });
  root->removeFromParent();
  tap(middle);
  EXPECT_EQ(told, "map");
  EXPECT_EQ(cleanUps, 1);
  EXPECT_EQ(ModuleManager::getView(UIMap::SHOP_VIEW), nullptr);
}

// The rounds close the module through the manager, by the view's own tap, and through the manager
// again. The later rounds show that either way of closing leaves the module fit to open once more,
// with one listener each and no doubles.
TEST_F(Lifetimes, AClosedModuleHearsNothing) {
  add(ModuleType::SHOP);
  for (const bool closesItself : {false, true, false}) {
    ModuleManager::open(ModuleType::SHOP);
    EXPECT_EQ(ring(), "view controller ");
    if (closesItself)
      tap(middle);
    else
      ModuleManager::close(ModuleType::SHOP);
    EXPECT_EQ(ring(), "");
  }
}

TEST_F(Lifetimes, AModuleReopenedInOneFrameKeepsItsNewShowing) {
  struct Returning : DoorView {
    void _onRealViewDestroy() override {
      // The flag is cleared before open() runs, so one view object reopens the module at most
      // once, even if the call leads back here.
      if (std::exchange(returns, false)) ModuleManager::open(ModuleType::SHOP);
    }
    bool returns = true;
  };
  struct ReturningController : DoorController {
    std::shared_ptr<View> _initViewClass() override { return make<Returning>(); }
  };
  add<ReturningController>(ModuleType::SHOP);
  ModuleManager::open(ModuleType::SHOP);
  ModuleManager::close(ModuleType::SHOP);
  EXPECT_EQ(ring(), "view controller ") << "reopened while it closed";
  ModuleManager::close(ModuleType::SHOP);
  ModuleManager::open(ModuleType::SHOP);
  // Lets some frames pass, so that anything the close had put off gets its chance to hit the new
  // showing.
  run(0.1);
  EXPECT_EQ(ring(), "view controller ") << "reopened after it closed";
}

// A timer belongs to the code that starts it. What the handler from _onInit starts survives a
// close, while what _onShow or a handler registered there starts ends with the showing.
TEST_F(Lifetimes, WhatAControllerStartsLastsAsLongAsTheCodeThatStartsIt) {
  struct Waiter : DoorController {
    void _onInit() override { listen(DOOR_KNOCK, &Waiter::always); }
    void _onShow(const std::any&) override {
      listen(DOOR_RING, &Waiter::whileShown);
      // Calls always() from inside _onShow. Its timer must still outlast the showing, because the
      // handler that starts it was registered in _onInit, not because of who raised the event.
      dispatchEvent(DOOR_KNOCK);
      scheduleOnce(1, [] { told += "onShow "; });
    }
    void always() {
      scheduleOnce(1, [] { told += "always "; });
    }
    void whileShown() {
      // Two steps away from the handler: the frame callback starts the timer. The timer must still
      // count as started by whileShown() and end with the showing.
      onNextFrame([this] { scheduleOnce(1, [] { told += "whileShown "; }); });
    }
  };
  add<Waiter>(ModuleType::SHOP);
  for (const bool closed : {true, false}) {
    ModuleManager::open(ModuleType::SHOP);
    dispatchEvent(DOOR_KNOCK);
    ring();
    run(0.5);
    // Drops the "view " that the ring wrote. The timers of one second are all still waiting, since
    // half a second has passed.
    told.clear();
    if (closed) ModuleManager::close(ModuleType::SHOP);
    run(1);
    // always() ran twice, once from _onShow and once from the test, so two of its timers survive
    // the close. Without a close all four fire, in the order they were started.
    EXPECT_EQ(told, closed ? "always always " : "always onShow always whileShown ");
  }
}

// Three kinds of owner end in three ways: by destruction, by leaving the scene and by the closing
// of a module. The same timers and callbacks must fall silent each time.
TEST_F(Lifetimes, TimersAndCallbacksEndWithTheirOwner) {
  const auto plain = [](std::shared_ptr<Owner>& owner) {
    owner = std::make_shared<Listener>();
    // Holds the test's pointer by reference, because letting go of it is what destroys this owner.
    return std::function([&owner] { owner = nullptr; });
  };
  const auto node = [](std::shared_ptr<Owner>& owner) {
    const auto made = make<Node>();
    LayerManager::add2TopLayer(made);
    owner = made;
    // The node is still held here and by the test, so it stays in memory. Its timers have to stop
    // because it left its parent, not because it was destroyed.
    return std::function([made] { made->removeFromParent(); });
  };
  const auto moduleView = [](std::shared_ptr<Owner>& owner) {
    const auto& controller = add(ModuleType::SHOP);
    ModuleManager::open(ModuleType::SHOP);
    // This shared pointer keeps the view object beyond the close, so again silence cannot come
    // from destruction.
    owner = controller.getView();
    return std::function([] { ModuleManager::close(ModuleType::SHOP); });
  };
  using Begin = std::function<void()> (*)(std::shared_ptr<Owner>&);
  // The plus turns each lambda into a plain function pointer, which gives the three one common
  // type for the list.
  for (const Begin begin : {+plain, +node, +moduleView}) {
    told.clear();
    std::shared_ptr<Owner> owner;
    const auto end = begin(owner);
    const auto tell = [](const char* word) { return [word] { told += word; }; };
    owner->schedule(tell("every "), 0.75);
    Timer timeout = owner->scheduleOnce(0.1, tell("replaced "));
    // Assigning a new timer to the handle cancels the one it held, so "replaced " never appears.
    // The calls around it drop their handles, and those timers run all the same.
    timeout = owner->scheduleOnce(0.5, tell("once "));
    owner->scheduleOnce(2, tell("late "));
    owner->countDown(
        2, [](std::int64_t left) { told += std::to_string(left) + " "; }, tell("over "));
    // owned() wraps a callback so that it does nothing once the owner has ended. It is called once
    // before the end and once after, and "answer " must appear a single time.
    const auto answer = owner->owned(tell("answer "));
    answer();
    run(1.6);
    owner->onNextFrame(tell("next "));
    end();
    answer();
    run(2);
    // Within 1.6 seconds "once " comes at 0.5, "every " at 0.75 and 1.5, and the countdown tells 1
    // left at 1. "late " and "over " are due at 2, after the end, and "next " was asked for just
    // before it.
    EXPECT_EQ(told, "answer once every 1 every ");
  }
}

// Closing through the manager must go through the virtual hide() of the controller first and of
// its view after that, so that what a subclass adds there is not passed over.
TEST_F(Lifetimes, ClosingAModuleReachesOverriddenHides) {
  struct Tidy : DoorView {
    void hide() override {
      told += "view";
      View::hide();
    }
  };
  struct TidyController : Controller {
    std::shared_ptr<View> _initViewClass() override { return make<Tidy>(); }
    void hide() override {
      told += "controller ";
      Controller::hide();
    }
  };
  add<TidyController>(ModuleType::SHOP);
  ModuleManager::open(ModuleType::SHOP);
  ModuleManager::close(ModuleType::SHOP);
  EXPECT_EQ(told, "controller view");
}

TEST_F(Lifetimes, AModuleOpenedWhileAllCloseIsClosedToo) {
  struct Opener : DoorController {
    // Runs while closeAll() is still at work. Leaving the others open keeps this call from closing
    // modules itself, so the closing seen here is that of closeAll().
    void _onHide() override { ModuleManager::open(ModuleType::MAILBOX, {.closeOthers = false}); }
  };
  add<Opener>(ModuleType::SHOP);
  const auto& mail = add(ModuleType::MAILBOX);
  ModuleManager::open(ModuleType::SHOP);
  ModuleManager::closeAll();
  EXPECT_FALSE(mail.isShow());

  // One that opens itself again stays open, and the manager knows it.
  add<Opener>(ModuleType::MAILBOX);
  ModuleManager::open(ModuleType::MAILBOX);
  ModuleManager::closeAll();
  EXPECT_TRUE(ModuleManager::isOpened(ModuleType::MAILBOX));
}

// Each case sets at most one switch. CLOSE_TRADE and inStoreReview each keep RECHARGE shut, while
// IN_AUDITING keeps MARKET shut and lets RECHARGE open.
TEST_F(Lifetimes, TradeStaysClosedDuringAStoreReview) {
  add(ModuleType::RECHARGE);
  add(ModuleType::MARKET);
  struct Case {
    bool closeTrade, inStoreReview, inAuditing, recharge, market;
  };
  for (const Case c : {Case{false, false, false, true, true}, Case{true, false, false, false, true},
                       Case{false, true, false, false, true}, Case{false, false, true, true, false}}) {
    settings().CLOSE_TRADE = c.closeTrade;
    settings().IN_AUDITING = c.inAuditing;
    agentConfig().inStoreReview = c.inStoreReview;
    ModuleManager::open(ModuleType::RECHARGE);
    // The others stay open, or opening the market would close the RECHARGE module before it is
    // looked at.
    ModuleManager::open(ModuleType::MARKET, {.closeOthers = false});
    EXPECT_EQ(ModuleManager::isOpened(ModuleType::RECHARGE), c.recharge);
    EXPECT_EQ(ModuleManager::isOpened(ModuleType::MARKET), c.market);
    ModuleManager::closeAll();
  }
}

// One handler listens on the global bus and on a bus of its own. Unlistening without naming a bus
// ends the global one, so of the two events sent one is counted.
TEST_F(Lifetimes, UnlistenLeavesTheOtherBusAlone) {
  struct Counter : Listener {
    void count() { ++calls; }
    int calls = 0;
  } counter;
  Dispatcher bus;
  counter.listen(DOOR_KNOCK, &Counter::count);
  counter.listen(bus, DOOR_KNOCK, &Counter::count);
  counter.unlisten(DOOR_KNOCK, &Counter::count);
  dispatchEvent(DOOR_KNOCK);
  // A bare Dispatcher takes the key of an event rather than the event itself, hence keyOf().
  bus.dispatch(EventDispatcher::keyOf(DOOR_KNOCK), nullptr);
  EXPECT_EQ(counter.calls, 1);
}

TEST_F(Lifetimes, TheNextFrameIsNeverThisOne) {
  std::vector<std::uint64_t> waited;
  // Notes how many frames lie between asking and running. The frame number is copied at the moment
  // of asking, so the callback compares with that one and not with its own.
  const auto wait = [&] {
    Scheduler::scheduleNextFrame(
        [&, asked = App::current().frame()] { waited.push_back(App::current().frame() - asked); });
  };
  MainQueue::Reply().last(wait);  // as a message or an answer arrives
  run(0.1);

  std::uint64_t timerFrame = 0;
  // With an interval of 0 it runs in each frame and leaves that frame's number behind. The tap can
  // so tell whether the timers of its own frame have already run.
  Scheduler::schedule([&] { timerFrame = App::current().frame(); }, 0);
  LayerManager::add2TopLayer(screenButton([&] {
    EXPECT_LT(timerFrame, App::current().frame()) << "a tap arrives inside a frame, before its timers";
    wait();
  }));
  run(0.4);
  tap(middle);
  // One entry for the call from the queue and one for the tap. A 0 would mean that a callback
  // still ran in the frame that asked for it.
  EXPECT_EQ(waited, (std::vector<std::uint64_t>{1, 1}));
}

// Weak pointers keep the memory of a freed node from the sanitiser, so the callback asks one.
TEST_F(Lifetimes, AControlOutlivesTheCallbackThatClosesItsWindow) {
  const Node::Ptr window = LayerManager::layers().windowLayer;
  // The trailing pack lets one callback serve controls that pass different arguments after
  // themselves.
  const auto close = [&](Node& control, const auto&...) {
    // A control may report before it stands in the scene, for instance while it is being made.
    // There is no window to close then.
    if (!control.isRunning()) return;
    // Looks the control up by the name the loop gives it, whichever node the callback passes. The
    // pointer is weak so that it does not keep the control alive itself.
    const std::weak_ptr whole = window->getChildByName("control");
    window->removeAllChildren();
    told = whole.expired() ? "freed" : "closed";
  };
  const auto closeAtTyping = [&](Node& control, TextField::Event event) {
    // A text area reports other events as well. Closing waits for the typed character, so the
    // window goes in the middle of the input.
    if (event == TextField::Insert) close(control);
  };
  const auto tapIt = [&] { tap(middle); };
  const auto tile = [&] {
    struct Closing : Node {
      void setState(const int&) { onState(); }
      std::function<void()> onState;
    };
    const auto node = make<Closing>();
    node->setContentSize({50, 50});
    node->onState = [&] {
      // Tiles may get their state before the page view is named and added to the window. The
      // lookup then finds nothing and the tile does not close anything. The later
      // setDataProvider() in the case is what triggers it.
      if (const auto pages = window->getChildByName("control")) close(*pages);
    };
    return node;
  };
  struct Case {
    const char* name;
    std::function<Node::Ptr()> make;
    std::function<void()> use;
  };
  // Each case makes a control and then uses it in the way that fires its callback. The long click
  // is a drag from a point to itself, held for two seconds.
  const Case cases[] = {
      {"long click",
       [&] { return PVUI::newControlButton({.width = 90, .height = 90, .onLongClick = close}); },
       [&] { drag(middle, middle, 2); }},
      {"tabs",
       [&] {
         return PVUI::newTabBar({.dataProvider = {"甲", "乙"}, .onChange = close});
       },
       [&] { tap("乙"); }},
      {"check box", [&] { return PVUI::newCheckBox({.onChange = close}); }, tapIt},
      {"toggle", [&] { return PVUI::newToggleButton({.onClick = close}); }, tapIt},
      {"keypad", [&] { return PVUI::newKeypad({.enableInput = true, .onClick = close}); }, [&] { tap("5"); }},
      {"switch", [&] { return PVUI::newSlideSwitch({.onChange = close}); }, tapIt},
      {"text area", [&] { return PVUI::newTextArea({.onChange = closeAtTyping}); },
       [&] {
         tapIt();
         type("字");
       }},
      {"pages",
       [&] {
         return PVUI::newPageTileView<int>({.itemTemplate = tile, .dataProvider = {1, 2, 3}});
       },
       [&] {
         // The control was added to the window last, so the last child is the page view, and the
         // cast holds for this case alone.
         static_cast<PVUI::PageTileView<int>&>(*window->rawChildren().back()).setDataProvider({4, 5, 6});
       }},
  };
  step();
  // Counted after a frame has passed and before the first control is made. Each case must come
  // back to this number.
  const std::size_t nodes = Node::live();
  for (const Case& c : cases) {
    told.clear();
    {
      // The inner block ends this pointer before the control is used. Otherwise the test itself
      // would keep the control alive, and neither check below would mean anything.
      const Node::Ptr control = c.make();
      control->setName("control");
      control->setAnchorPoint(PVUI::POINT_CENTER);
      control->setPosition(middle);
      window->addChild(control);
    }
    run(0.4);
    c.use();
    run(0.3);
    EXPECT_EQ(told, "closed") << c.name;
    // The control survived its callback, and now it must be gone with all its parts.
    EXPECT_EQ(Node::live(), nodes) << c.name;
  }
}
