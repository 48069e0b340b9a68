/*
 * Drives scroll views, lists, page views and boxes with simulated touches, wheel turns and clock
 * steps, then checks where their content stands. The y axis points up: an inner container of
 * height h in a view of height v shows its top at y = v - h and its bottom at y = 0. The fixture
 * owns the app and a running scene, and its items append what happens to them to one shared string
 * that a test reads and empties. Movement goes on after a finger lifts, so a test must let time
 * pass before it checks a resting place.
 */
#include <gtest/gtest.h>

#include "Headless.h"
#include "engine/scene/Scene.h"
#include "engine/widgets/Box.h"
#include "engine/widgets/ListView.h"
#include "engine/widgets/PageView.h"

using namespace pv;

namespace {

class Scrolling : public testing::Test {
 protected:
  Scrolling() { Scene::run(scene); }

  // The new view goes into `parent` if one is given, otherwise into the scene. The returned
  // pointer is a further owner, so a view taken off the scene lives on until the test lets go of
  // it.
  template <class View>
  std::shared_ptr<View> add(Rect place, const Node::Ptr& parent = nullptr) {
    auto view = make<View>();
    view->setPosition(place.x, place.y);
    view->setContentSize({place.width, place.height});
    (parent ? parent : scene)->addChild(view);
    return view;
  }
  // Its touches leave a trace: "e" for an end, "x" for a cancel, "click" for a click. A plain tap
  // reads "eclick", since the end is told before the click; a press that a scrolling parent takes
  // over reads "x".
  std::shared_ptr<Widget> item(double width, double height) {
    auto widget = make<Widget>();
    widget->setContentSize({width, height});
    widget->setTouchEnabled(true);
    widget->onTouch([this](Widget&, TouchPhase phase) {
      if (phase == TouchPhase::Ended) told += "e";
      if (phase == TouchPhase::Cancelled) told += "x";
    });
    widget->onClick([this](Widget&) { told += "click"; });
    return widget;
  }
  // Empties the record as it reads it, so the next check sees only what came later.
  std::string take() { return std::exchange(told, {}); }

  // Must stay above `scene`: members are built in this order, so `make<Scene>()` runs with the app
  // already up.
  Headless app;
  std::shared_ptr<Scene> scene = make<Scene>();
  std::string told;
};

}  // namespace

TEST_F(Scrolling, ADragMovesTheListAndNeverClicks) {
  auto list = add<ListView>({100, 100, 200, 300});
  for (int i = 0; i < 10; ++i) list->pushBackCustomItem(item(200, 100));
  // Ten items of 100 make 1000; with 300 in view the top shows at 300 - 1000 = -700.
  EXPECT_EQ(list->getInnerContainerPosition(), (Point{0, -700}));

  // The first 10 of the 30 are spent on telling a drag from a tap, so the list moves 20, from -700
  // to -680.
  app.drag({200, 250}, {200, 280});
  EXPECT_EQ(take(), "x");
  EXPECT_NEAR(list->getInnerContainerPosition().y, -680, 1e-6);
  // 5 stays within those 10: the list keeps still and the item gets its click.
  app.drag({200, 250}, {200, 255});
  EXPECT_EQ(take(), "eclick");
  EXPECT_NEAR(list->getInnerContainerPosition().y, -680, 1e-6);

  // Thrown, caught and held: the catch is no click.
  TouchDispatch::down(0, {200, 150});
  for (int i = 1; i <= 5; ++i) {
    app.step();
    TouchDispatch::move(0, {200, 150 + 20.0 * i});
  }
  TouchDispatch::up(0, {200, 250});
  EXPECT_TRUE(list->isScrolling());
  take();
  app.run(0.1);
  const double caught = list->getInnerContainerPosition().y;
  // The finger brought the list to -680 + 100 - 10 = -590. Passing -580 shows that it ran on after
  // the release.
  EXPECT_GT(caught, -580);
  app.tap(Point{200, 200});
  EXPECT_EQ(take(), "x");
  app.run(1);
  EXPECT_NEAR(list->getInnerContainerPosition().y, caught, 20);
  app.tap(Point{200, 200});
  EXPECT_EQ(take(), "eclick");

  // The item under the finger goes; the list still follows.
  TouchDispatch::down(0, {200, 250});
  TouchDispatch::move(0, {200, 200});
  // Taken once the drag is under way, so the next 50 of finger travel count in full, with no 10
  // taken off again.
  const double before = list->getInnerContainerPosition().y;
  for (const auto& each : list->getItems()) each->setVisible(false);
  app.step();
  TouchDispatch::move(0, {200, 150});
  EXPECT_NEAR(list->getInnerContainerPosition().y, before - 50, 1e-6);
}

TEST_F(Scrolling, ResizingKeepsTheTopInPlace) {
  auto view = add<ScrollView>({0, 0, 200, 200});
  // Smaller than the view, so the inner container is widened to the view's own 200 × 200.
  view->setInnerContainerSize({100, 100});
  EXPECT_EQ(view->getInnerContainerSize(), (Size{200, 200}));
  view->setInnerContainerSize({200, 500});
  EXPECT_EQ(view->getInnerContainerPosition().y, -300);
  view->setInnerContainerSize({200, 800});
  EXPECT_EQ(view->getInnerContainerPosition().y, -600);
  // Percentages count from the top: 0 is at -600, 100 at 0, and 50 lies halfway at -300.
  view->jumpToPercentVertical(50);
  EXPECT_EQ(view->getInnerContainerPosition().y, -300);
  // At -300 the content's top edge is at 500, 300 above the view's 200. With a view of 300 the
  // same 300 stay hidden at 500 + 300 - 800 = 0 for the bottom percentage's end and -200 for the
  // position.
  view->setContentSize({200, 300});
  EXPECT_EQ(view->getInnerContainerPosition().y, -200) << "300 still lie above";
  // A percentage that is not a number ends at the top instead of spreading into the position.
  view->jumpToPercentVertical(std::nan(""));
  EXPECT_EQ(view->getScrolledPercentVertical(), 0);
  view->scrollToBottom(0.2);
  app.run(0.1);
  EXPECT_NEAR(view->getScrolledPercentVertical(), 50, 1e-6);
  app.run(0.1);
  EXPECT_EQ(view->getScrolledPercentVertical(), 100);
}

TEST_F(Scrolling, StacksByZAndFollowsTheWheelUnlessCovered) {
  auto view = add<ScrollView>({0, 0, 200, 200});
  view->setStacked(true);
  auto below = item(100, 300), above = item(100, 100);
  above->setLayoutParameter(LayoutParameter{.gravity = Gravity::Right});
  // Added first but with the higher z, so it is stacked second. `above` takes the top 100 of 400,
  // centre 350, and sits at the right edge; `below` fills the next 300, centre 150.
  view->addChild(below, 2);
  view->addChild(above, 1);
  view->setInnerContainerSize({200, 400});
  view->forceDoLayout();
  EXPECT_EQ(above->getPosition(), (Point{150, 350}));
  EXPECT_EQ(below->getPosition(), (Point{50, 150}));

  TouchDispatch::wheel({50, 50}, {0, -1});
  const double moved = view->getInnerContainerPosition().y;
  EXPECT_GT(moved, -200);
  // Lies over (50, 50) but not over (150, 50), so the first wheel turn below is swallowed and the
  // second reaches the view.
  auto window = add<Panel>({0, 0, 100, 100});
  window->setTouchEnabled(true);
  TouchDispatch::wheel({50, 50}, {0, -1});
  EXPECT_EQ(view->getInnerContainerPosition().y, moved);
  // More than enough to reach the end; the wheel stops at exactly 0 and does not overshoot.
  TouchDispatch::wheel({150, 50}, {0, -5});
  EXPECT_EQ(view->getInnerContainerPosition().y, 0);
}

TEST_F(Scrolling, SpringsBackAndTellsSo) {
  auto view = add<ScrollView>({0, 0, 200, 200});
  view->setInnerContainerSize({200, 500});
  std::vector<int> events;
  // Keeps the first occurrence of each event number, so the order is tested and not how often a
  // move repeats it.
  view->onScroll([&](ScrollView&, ScrollEvent event) {
    const int number = static_cast<int>(event);
    if (std::find(events.begin(), events.end(), number) == events.end()) events.push_back(number);
  });
  TouchDispatch::down(0, {100, 150});
  // A stiff drag would give -300 - (100 - 10) = -390; the result must lie short of that.
  TouchDispatch::move(0, {100, 50});
  EXPECT_LT(view->getInnerContainerPosition().y, -330);
  EXPECT_GT(view->getInnerContainerPosition().y, -390) << "it resists";
  // The finger is now 10 from where it went down, just the distance that starts a drag, so no
  // overshoot is left.
  TouchDispatch::move(0, {100, 140});
  EXPECT_NEAR(view->getInnerContainerPosition().y, -300, 1e-6) << "and comes back with the finger";
  TouchDispatch::move(0, {100, 50});
  TouchDispatch::up(0, {100, 50});
  EXPECT_EQ(events, (std::vector<int>{9, 4, 0}));
  app.run(1);
  EXPECT_EQ(view->getInnerContainerPosition().y, -300);
  // 5 arrives only while the view springs back, after the finger has gone.
  EXPECT_EQ(events, (std::vector<int>{9, 4, 0, 5}));
  EXPECT_FALSE(view->isScrolling());

  view->setBounceEnabled(false);
  app.drag({100, 150}, {100, 50});
  EXPECT_EQ(view->getInnerContainerPosition().y, -300);

  // A listener may close the window in the middle of it all.
  view->addChild(item(200, 500));
  view->onScroll([&](ScrollView& v, ScrollEvent) { v.removeFromParent(); });
  // Gives up the test's own pointer, so the listener's `removeFromParent` takes away the scene's
  // hold while the view is still handling the drag.
  view.reset();
  app.drag({100, 50}, {100, 80});
  EXPECT_EQ(take(), "");
  EXPECT_TRUE(scene->getChildren().empty());
}

TEST_F(Scrolling, OfNestedViewsTheInnermostThatFitsTheWayScrolls) {
  auto pages = add<PageView>({0, 0, 400, 400});
  std::vector<std::shared_ptr<ListView>> lists;
  for (int i = 0; i < 3; ++i) {
    auto page = make<Panel>();
    pages->addPage(page);
    lists.push_back(add<ListView>({0, 0, 400, 400}, page));
    for (int k = 0; k < 8; ++k) lists[i]->pushBackCustomItem(item(400, 100));
  }
  int turns = 0;
  pages->onPageTurn([&](PageView&) { ++turns; });
  const double top = lists[0]->getInnerContainerPosition().y;

  app.drag({200, 200}, {210, 300});
  EXPECT_EQ(pages->getInnerContainerPosition().x, 0);
  EXPECT_NEAR(lists[0]->getInnerContainerPosition().y, top + 90, 1e-9);

  // 240 sideways against 10 down: the pages take the drag and the list inside keeps its place. The
  // index changes at release, the position only after the run that follows.
  app.drag({300, 200}, {60, 190});
  EXPECT_EQ(pages->getCurPageIndex(), 1);
  EXPECT_NEAR(lists[0]->getInnerContainerPosition().y, top + 90, 1e-9);
  app.run(0.3);
  EXPECT_EQ(pages->getInnerContainerPosition().x, -400);
  app.drag({300, 200}, {180, 200});
  EXPECT_EQ(pages->getCurPageIndex(), 1) << "not half the width";
  pages->setCustomScrollThreshold(100);
  app.run(0.3);
  // The same 120 as before, less the 10 that start a drag, now beats the threshold of 100.
  app.drag({300, 200}, {180, 200});
  EXPECT_EQ(pages->getCurPageIndex(), 2);
  // The drag that fell back to page 1 is not counted as a turn.
  EXPECT_EQ(turns, 2);
  EXPECT_EQ(take().find("click"), std::string::npos);

  lists[2]->setPropagateTouchEvents(false);
  app.run(0.3);
  app.drag({100, 200}, {300, 200});
  EXPECT_EQ(pages->getCurPageIndex(), 2) << "a view that keeps its touches";
  // Removing the last page while it is current steps back to page 1 and moves there at once, with
  // no run needed.
  pages->removePageAtIndex(2);
  EXPECT_EQ(pages->getCurPageIndex(), 1);
  EXPECT_EQ(pages->getInnerContainerPosition().x, -400);
}

TEST_F(Scrolling, WhatLeavesTheStageInMotionHasArrivedWhenItComesBack) {
  // Cuts a motion off after 0.1 seconds, leaves the view off the scene for a second and then puts
  // it back. The caller's pointer keeps it alive meanwhile.
  const auto comesBack = [&](const Node::Ptr& view) {
    app.run(0.1);
    view->removeFromParent(false);
    app.run(1);
    scene->addChild(view);
    app.run(1);
  };
  auto pages = add<PageView>({0, 0, 400, 400});
  for (int i = 0; i < 3; ++i) pages->addPage(make<Panel>());
  pages->scrollToPage(1);
  comesBack(pages);
  EXPECT_EQ(pages->getInnerContainerPosition().x, -400);
  // No release follows: the touch is still open when the view leaves.
  TouchDispatch::down(0, {300, 200});
  TouchDispatch::move(0, {200, 200});
  comesBack(pages);
  EXPECT_EQ(pages->getInnerContainerPosition().x, -400) << "a page that was being dragged";

  auto list = add<ScrollView>({0, 500, 200, 200});
  list->setInnerContainerSize({200, 500});
  list->scrollToBottom(0.3);
  comesBack(list);
  EXPECT_EQ(list->getInnerContainerPosition().y, 0);
}

TEST_F(Scrolling, AnEmptyPageViewSpringsBackToWhereItsFirstPageWillBe) {
  auto pages = add<PageView>({0, 0, 400, 400});
  app.drag({300, 200}, {200, 200});
  app.run(0.3);
  pages->addPage(make<Panel>());
  EXPECT_EQ(pages->getInnerContainerPosition().x, 0);
}

TEST_F(Scrolling, AWidgetMayKeepTheFingerAfterALongPress) {
  auto list = add<ListView>({0, 0, 200, 300});
  for (int i = 0; i < 10; ++i) list->pushBackCustomItem(item(200, 100));
  // Items fill the view of 300 from the top, so the second covers 100 to 200 and lies under the
  // finger at 150.
  const auto held = std::static_pointer_cast<Widget>(list->getItem(1));
  TouchDispatch::down(0, {100, 150});
  held->setHighlighted(false);
  // Set while the finger is already down: the 90 of travel that follow no longer reach the list.
  held->setPropagateTouchEvents(false);
  for (int i = 1; i < 10; ++i) {
    app.step();
    TouchDispatch::move(0, {100, 150 + 10.0 * i});
  }
  TouchDispatch::up(0, {100, 240});
  EXPECT_EQ(list->getInnerContainerPosition().y, -700);
  EXPECT_FALSE(list->isPressed());
  EXPECT_EQ(take(), "x");
}

TEST(Boxes, PlaceWidgetsInTheOrderInWhichTheyCame) {
  Headless app;
  const auto widget = [](double width, double height, LayoutParameter room) {
    auto w = make<Widget>();
    w->setContentSize({width, height});
    w->setLayoutParameter(room);
    return w;
  };
  auto row = make<Box>(Box::Row);
  row->setContentSize({300, 50});
  auto a = widget(40, 20, {.right = 8}), b = widget(50, 30, {.gravity = Gravity::CenterVertical, .right = 8});
  auto loose = make<Node>();
  loose->setPosition(7, 7);
  // Only a `Node`, not a `Widget`: the row leaves it where it was put and gives it no room.
  row->addChild(a, 5);
  row->addChild(loose);
  // Z is 5 for `a` and 1 for `b`, yet `a` stays in front: a box goes by the order of adding.
  row->addChild(b, 1);
  row->forceDoLayout();
  EXPECT_EQ(a->getPosition(), (Point{20, 40}));
  // 40 for `a`, 8 for its margin and half of 50 make 73.
  EXPECT_EQ(b->getPosition(), (Point{73, 25}));
  EXPECT_EQ(loose->getPosition(), (Point{7, 7}));
  // A new size is enough to have the row laid out at the next step: 60 + 8 + 25 = 93.
  a->setContentSize({60, 20});
  app.step();
  EXPECT_EQ(b->getPosition(), (Point{93, 25}));

  auto column = make<Box>(Box::Column);
  auto c = widget(40, 20, {.gravity = Gravity::Right, .bottom = 5}), d = widget(50, 30, {});
  column->addChild(c);
  column->addChild(d);
  // With no height the top edge is at 0 and the children hang below it: `d` has its centre at -(20
  // + 5 + 15) = -40.
  column->setContentSize({100, 0});
  column->forceDoLayout();
  EXPECT_EQ(c->getPosition(), (Point{80, -10}));
  EXPECT_EQ(d->getPosition(), (Point{25, -40}));
}
