/*
 * Checks who is told about a finger when widgets and listeners lie over each other in a running
 * scene. Fingers come from Headless (tap, drag) or straight from TouchDispatch (down, up), and the
 * fixture's widgets write what they hear into one shared list, told. take() hands that list out
 * and empties it, so a test calls it before the step it wants to see alone. Some guards lapse
 * after fractions of a second, which app.run() lets pass.
 */
#include <gtest/gtest.h>

#include "Headless.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Touch.h"
#include "engine/widgets/ScrollView.h"

using namespace pv;

namespace {

// The phase is the index, so the strings must stand in the order of TouchPhase.
const char* name(TouchPhase phase) {
  static const char* const names[] = {"began", "moved", "ended", "cancelled"};
  return names[static_cast<int>(phase)];
}

class Touches : public testing::Test {
 protected:
  Touches() { Scene::run(scene); }

  // The anchor goes to the corner, so that place reads as left, bottom, width and height within
  // the parent. Without a parent the widget goes into the scene, above those added before it.
  std::shared_ptr<Widget> widget(const std::string& called, Rect place, const Node::Ptr& parent = nullptr) {
    auto node = make<Widget>();
    node->setName(called);
    node->setAnchorPoint({0, 0});
    node->setPosition(place.x, place.y);
    node->setContentSize({place.width, place.height});
    node->setTouchEnabled(true);
    // The name is captured by value because the handler outlives this call.
    node->onTouch([this, called](Widget&, TouchPhase phase) { told.push_back(called + " " + name(phase)); });
    node->onClick([this, called](Widget&) { told.push_back(called + " click"); });
    (parent ? parent : scene)->addChild(node);
    return node;
  }
  std::vector<std::string> take() { return std::exchange(told, {}); }

  Headless app;
  std::shared_ptr<Scene> scene = make<Scene>();
  std::vector<std::string> told;
};
using Told = std::vector<std::string>;

}  // namespace

TEST_F(Touches, GoToTheFrontAndClickWhereTheyBegan) {
  widget("back", {0, 0, 400, 400});
  auto front = widget("front", {100, 100, 200, 200});
  app.tap("front");
  EXPECT_EQ(take(), (Told{"front began", "front ended", "front click"}));
  EXPECT_THROW(app.tap("back"), Error);  // its centre is covered
  // The front widget ends at x = 300, so the finger leaves it on the way to 350. That costs it
  // both the end and the click.
  app.drag({150, 150}, {350, 150}, 0.02);
  EXPECT_EQ(take(), (Told{"front began", "front moved", "front cancelled"}));
  // Without swallowing, one touch reaches both widgets, and the front one hears of each phase
  // first.
  front->setSwallowTouches(false);
  app.tap("back");
  EXPECT_EQ(take(),
            (Told{"front began", "back began", "front ended", "front click", "back ended", "back click"}));
  front->setEnabled(false);
  app.tap("back");
  EXPECT_EQ(take(), (Told{"back began", "back ended", "back click"}));
  // Lifted above the whole tree, from below a hidden neighbour's place.
  front->setEnabled(true);
  // Both are children of the scene, so -1 puts the front one behind its neighbour, which swallows
  // the touch.
  front->setLocalZOrder(-1);
  app.tap(Point{150, 150});
  EXPECT_EQ(take(), (Told{"back began", "back ended", "back click"}));
  // Only the first entry is compared, since the front one still lets touches through to the back.
  front->setGlobalZ(99);
  app.tap("front");
  EXPECT_EQ(take().front(), "front began");
}

// The button removes itself on its click, which lays bare a widget in the same place. The next tap
// there is dropped, while one at x = 250 gets through at once; 0.3 seconds later the first place
// answers again.
TEST_F(Touches, TheSecondHalfOfADoubleTapCanBeIgnored) {
  widget("beneath", {0, 0, 100, 100});
  widget("beside", {200, 0, 100, 100});
  widget("buy", {0, 0, 100, 100})->onClick([](Widget& button) {
    TouchDispatch::guardTap();
    button.removeFromParent();
  });
  app.tap("buy");
  take();
  app.tap("beneath");
  EXPECT_EQ(take(), Told{});
  app.tap("beside");
  EXPECT_EQ(take().back(), "beside click");
  app.run(0.3);
  app.tap("beneath");
  EXPECT_EQ(take().back(), "beneath click");
}

TEST_F(Touches, WhatHasChangedByItselfTakesNoHastyTouch) {
  const auto list = make<ScrollView>();
  list->setContentSize({400, 400});
  list->setInnerContainerSize({400, 800});
  scene->addChild(list);
  const auto row = widget("row", {0, 700, 400, 50}, list), next = widget("next", {0, 600, 400, 50}, list);
  widget("beneath", {0, 500, 400, 400});
  const auto question = widget("question", {0, 600, 100, 100});
  app.run(0.1);
  TouchDispatch::noteChange(*row);
  TouchDispatch::noteChange(*question);
  // Moved after the change was noted: it now covers 100 to 200 across, so a tap at 150 meets its
  // new place and not its old one.
  question->setPosition(100, 600);
  // With the top of the container in view, the row lies at 700 - 400 = 300 to 350, and 325 is its
  // middle. The second point is the middle of the question. The widget beneath must stay silent
  // too: a refused touch is not passed down.
  for (const Point place : {Point{200, 325}, {150, 650}}) app.tap(place);
  EXPECT_EQ(take(), Told{});
  app.tap("next");
  EXPECT_EQ(take().back(), "next click");
  const double before = list->getInnerContainerPosition().y;
  // The drag begins on the row that refuses taps, and the list has to move all the same.
  app.drag({200, 320}, {200, 380}, 0.05);
  EXPECT_GT(list->getInnerContainerPosition().y, before) << "it still scrolls";
  app.run(0.4);
  for (const char* name : {"row", "question"}) app.tap(name);
  EXPECT_EQ(take().back(), "question click");
}

// A change soon after a tap counts as the player's own, and its widget may be tapped without
// delay. With the answer at 0.1, a change at 0.18 is still own and one at 0.25 is not; an answer
// only 0.8 after the tap no longer helps, even if the change comes with it.
TEST_F(Touches, WhatATapHasChangedCanBeTappedAtOnce) {
  const auto row = widget("row", {0, 0, 400, 50});
  const auto ask = widget("ask", {0, 600, 100, 100});
  ask->onClick([](Widget&) { TouchDispatch::guardTap(); });
  struct Case {
    double answer, change;  // seconds after the tap
    bool isOwn;
  };
  for (const Case& c : {Case{0.1, 0.1, true}, {0.1, 0.18, true}, {0.1, 0.25, false}, {0.8, 0.8, false}}) {
    // Lets the guards of the case before run out.
    app.run(1);
    app.tap("ask");
    app.run(c.answer);
    TouchDispatch::guardAnswer(/*hadToWait=*/false);
    app.run(c.change - c.answer);
    TouchDispatch::noteChange(*row);
    // Drops what the tap on "ask" has told, so that only the row can fill the list.
    take();
    app.tap(Point{200, 25});
    EXPECT_EQ(!take().empty(), c.isOwn) << c.answer << " " << c.change;
  }
}

TEST_F(Touches, AFingerGoesOnInTheRowThatTakesThePlaceOfItsOwn) {
  for (const char* called : {"buy", ""}) {
    const auto build = [&] {
      const auto row = widget("row", {0, 0, 400, 100});
      // Both halves hold a widget of the same name, so the name alone can't say which one the
      // finger was on. 1.0 * x is there because braces refuse to turn an int variable into a
      // double.
      for (const auto& [half, x] : {std::pair("left", 0), {"right", 200}})
        widget(called, {100, 0, 100, 100}, widget(half, {1.0 * x, 0, 200, 100}, row));
      return row;
    };
    const auto before = build();
    // x = 350 lies in the right half's widget, which covers 300 to 400.
    TouchDispatch::down(0, {350, 50});
    before->removeFromParent();
    const auto now = build();
    // The old row has left the tree by now, but before still owns it, so it can be compared with
    // the new one.
    TouchDispatch::handOver(*before, now);
    app.step();
    take();
    TouchDispatch::up(0, {350, 50});
    EXPECT_EQ(take(), (Told{std::string(called) + " ended", std::string(called) + " click"}));
    now->removeFromParent();
  }
}

// The second finger is told to nobody, neither to the mask that holds the first nor to what lies
// under it, and the first still ends with a click.
TEST_F(Touches, ASecondFingerReachesNothingBeneath) {
  widget("beneath", {0, 0, 400, 400});
  widget("mask", {0, 0, 400, 400});
  TouchDispatch::down(1, {50, 50});
  take();
  TouchDispatch::down(2, {300, 300});
  TouchDispatch::up(2, {300, 300});
  EXPECT_EQ(take(), Told{});
  TouchDispatch::up(1, {50, 50});
  EXPECT_EQ(take(), (Told{"mask ended", "mask click"}));
}

// A path may skip levels, as "list/buy" does with the rows, but must not fit two widgets unless an
// index picks one. Indexes count from 1 with the upper row first, although it was added second.
TEST_F(Touches, ATestFindsNamesThatRepeatByTheirPath) {
  const auto list = widget("list", {0, 0, 400, 400});
  const auto lower = widget("row", {0, 0, 400, 100}, list);
  const auto upper = widget("row", {0, 200, 400, 100}, list);
  // A name may hold a slash itself and is still found whole.
  widget("3/5", {0, 0, 50, 50}, lower);
  widget("jade", {100, 0, 50, 50}, lower);
  const auto lowerBuy = widget("buy", {300, 0, 50, 50}, lower);
  const auto upperBuy = widget("buy", {300, 0, 50, 50}, upper);
  widget("buy", {500, 900, 50, 50});
  EXPECT_THROW(app.find("list/buy"), Error);
  EXPECT_EQ(app.find("list/buy[1]"), upperBuy);
  EXPECT_EQ(app.find("row[2]/buy"), lowerBuy);
  EXPECT_EQ(app.find("jade/../buy"), lowerBuy);
  EXPECT_TRUE(app.has("3/5"));
  EXPECT_FALSE(app.has("row[1]/jade"));
  EXPECT_FALSE(app.has("row[3]"));
}

TEST_F(Touches, ALayerOverTheMapMayKeepTheEndToItself) {
  const auto layer = [&](const std::string& called, bool stops) {
    auto node = make<Node>();
    auto listener = std::make_shared<TouchListener>();
    listener->swallow = false;
    listener->began = [&, called](Touch&) {
      told.push_back(called + " began");
      return true;
    };
    // The layer's name and flag are copied, as the listener lives on after this call.
    listener->ended = [&, called, stops](Touch& touch) {
      told.push_back(called + " ended");
      if (stops) touch.stopPropagation();
    };
    listener->cancelled = [&, called](Touch&) { told.push_back(called + " cancelled"); };
    node->setTouchListener(listener);
    scene->addChild(node);
  };
  layer("map", false);
  layer("joystick", true);
  app.tap(Point{10, 10});
  // The joystick was added last and so hears first. Stopping the touch at its end turns the map's
  // end into a cancel.
  EXPECT_EQ(take(), (Told{"joystick began", "map began", "joystick ended", "map cancelled"}));
}

// A held touch is cancelled if its widget is hidden through its parent, disabled, or all touches
// are called off. A removed widget hears nothing more. In no case may the later lift count as an
// end or a click.
TEST_F(Touches, EndWithWhatHeldThem) {
  struct Case {
    const char* what;
    std::function<void(Widget&)> change;
    Told rest;
  };
  const Case cases[] = {
      {"hidden", [](Widget& w) { w.getParent()->setVisible(false); }, {"w cancelled"}},
      {"disabled", [](Widget& w) { w.setEnabled(false); }, {"w cancelled"}},
      {"removed", [](Widget& w) { w.removeFromParent(); }, {}},
      {"window lost the focus", [](Widget&) { TouchDispatch::cancelAll(); }, {"w cancelled"}},
  };
  for (const Case& c : cases) {
    auto holder = make<Node>();
    scene->addChild(holder);
    auto w = widget("w", {0, 0, 100, 100}, holder);
    TouchDispatch::down(0, {50, 50});
    take();
    c.change(*w);
    app.step();
    TouchDispatch::up(0, {50, 50});
    EXPECT_EQ(take(), c.rest) << c.what;
    EXPECT_FALSE(w->isHighlighted()) << c.what;
    holder->removeFromParent();
  }
}

// Plain TEST, because a fixture's app and scene would outlive the body and spoil the count of live
// nodes at its end.
TEST(Touch, AClickMayTearDownEverything) {
  const std::size_t before = Node::live();
  {
    Headless app;
    auto scene = make<Scene>();
    Scene::run(scene);
    int clicks = 0, ticks = 0, exits = 0;
    const auto window = [&](const char* name, double x) {
      auto panel = make<Node>();
      // Removing the left panel empties the scene from within its exit, which sends the right one
      // out as well: two exits, and a timer from each.
      panel->on(Node::Exit, [&] {
        ++exits;
        scene->removeAllChildren();
        Timers::schedule([&] { ++ticks; }, 0);
      });
      auto button = make<Widget>();
      button->setName(name);
      button->setContentSize({100, 100});
      button->setPosition(x, 300);
      button->setTouchEnabled(true);
      // A raw pointer, since the panel owns the button and the button its handler; a shared one
      // would close the circle and keep all three alive.
      button->onClick([&, panel = panel.get()](Widget&) {
        ++clicks;
        panel->removeFromParent();
      });
      panel->addChild(button);
      scene->addChild(panel);
    };
    window("left", 100);
    window("right", 300);
    // Lets go of the scene and fetches it back from the engine, which must have kept it. The
    // handlers hold the variable by reference and so see the new value.
    scene.reset();
    scene = Scene::running();
    app.tap("left");
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(exits, 2);
    EXPECT_EQ(ticks, 2);
    EXPECT_TRUE(scene->getChildren().empty());
    EXPECT_TRUE(app.errors().empty());
  }
  EXPECT_EQ(Node::live(), before);
}
