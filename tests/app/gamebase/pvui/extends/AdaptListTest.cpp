/*
 * Tests a scroll bar by itself, and then a list of items of differing heights that is joined to
 * such a bar. The list's callbacks append to one string: "+n" when the item at position n comes
 * into view, "-n" when it leaves, "!" at the bottom. next() lets one frame pass and takes that
 * string away, so an expectation covers what has happened since the last call. Positions count
 * from 1.
 */
#include "Toolkit.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/extends/AdaptList.h"
#include "engine/widgets/Button.h"

using namespace pv;

TEST_F(Toolkit, AScrollBarMovesByThumbAndButtons) {
  std::vector<std::pair<double, double>> told;
  auto bar = put(PVUI::newScrollBar(
      {.x = 100, .y = 100, .onChange = [&](auto&, double now, double old) { told.emplace_back(now, old); }}));
  const Size size = bar->getContentSize();
  EXPECT_EQ(size.height, 250);
  const double x = 100 + size.width / 2, top = 100 + size.height;
  // Hits the button at the foot, 10 above the bar's lower edge, which moves the bar on by 10.
  app.tap(Point{x, 110});
  EXPECT_EQ(told.back(), std::pair(10.0, 0.0));
  // The thumb is half as long as the track of 210, and travels over the other half.
  app.drag({x, top - 70}, {x + 30, top - 70 - 42});
  // The thumb can travel 210 / 2 = 105, so 42 downwards add 40 percent to the 10 from the tap. The
  // 30 sideways do not count.
  EXPECT_NEAR(bar->getCurPercent(), 50, 1e-6);
  app.drag({x, top - 110}, {x, top - 400});
  EXPECT_EQ(bar->getCurPercent(), 100);
  told.clear();
  // The bar already stands at 100, so the button has nothing to change and nothing is told.
  app.tap(Point{x, 110});
  // Values below 0, above 100 or not a number are refused without a report. The call after this
  // one is silent because of its true.
  for (const double refused : {-1.0, 100.5, std::nan("")}) bar->setCurPercent(refused);
  bar->setCurPercent(50, true);
  EXPECT_TRUE(told.empty());
  // A content of 200 fits into the bar's 250, so there is nothing to scroll.
  bar->setMaxLength(200);
  app.tap(Point{x, 110});
  EXPECT_TRUE(told.empty()) << "hidden";
}

namespace {

struct AdaptLists : Toolkit {
  /// Says when it comes into view (+) and leaves it (-).
  std::shared_ptr<PVUI::AdaptList> list = put(PVUI::newAdaptList(
      {.x = 100,
       .y = 600,
       .width = 200,
       .height = 250,
       .onRollIn = [&](const Node::Ptr&, int position) { told += "+" + std::to_string(position); },
       .onRollOut = [&](const Node::Ptr&, int position) { told += "-" + std::to_string(position); },
       .onBottomCallback = [&] { told += "!"; }}));
  // Declared after list, whose callbacks append to it, so they must not fire while the list is
  // being made.
  std::string told;

  static Node::Ptr item(double height, double width = 50) {
    auto node = make<Node>();
    node->setContentSize({width, height});
    return node;
  }
  std::string next() {
    app.step();
    return std::exchange(told, "");
  }
};

}  // namespace

TEST_F(AdaptLists, ItemsStandBelowOneAnother) {
  const auto left = item(100), right = item(50), wide = item(60, 300), first = item(10);
  list->insertItemToTopLeft(first);
  list->addItemToLeft(left);
  list->addItemToRight(right);
  list->addItemToCenter(wide);
  list->addItemToLeft(left);
  list->insertItemToTopLeft(first);
  // Six calls, but left and first were each given twice; an item that is already in the list is
  // not added again.
  EXPECT_EQ(list->getItemNum(), 4);
  EXPECT_EQ(next(), "+1+2+3+4!");
  // Counted down from the top at 600: first takes 10 and left 100, which puts left's lower edge at
  // 490.
  EXPECT_EQ(left->screenRect(), (Rect{100, 490, 50, 100}));
  EXPECT_EQ(right->screenRect(), (Rect{250, 440, 50, 50}));
  EXPECT_EQ(wide->screenRect(), (Rect{100, 380, 300, 60}));
}

TEST_F(AdaptLists, WhatRollsInAndOutIsTold) {
  std::vector<Node::Ptr> items;
  for (int i = 0; i < 10; ++i) list->addItemToLeft(items.emplace_back(item(50)));
  // Ten items of 50 in a view of 250 show five at a time.
  EXPECT_EQ(next(), "+1+2+3+4+5");
  list->jumpToPos(2);
  EXPECT_EQ(next(), "-1+6");
  list->deletePos(1);
  // Items 2 to 6 were in view and are now 1 to 5. The same nodes stay visible, so the new numbers
  // alone are not told.
  EXPECT_EQ(next(), "");
  EXPECT_EQ(items[1]->screenRect().top(), 600) << "what is being read stays in place";
  list->jumpToBottom();
  EXPECT_EQ(next(), "-1-2-3-4+6+7+8+9!");
  list->addItemToLeft(item(50));
  // The new item stands below the view, and adding it does not scroll.
  EXPECT_EQ(next(), "");
  list->scrollToBottom();
  app.run(0.3);
  EXPECT_EQ(next(), "+10!-5");
  list->jumpToPos(4);
  EXPECT_EQ(next(), "+4+5-9-10") << "from first to last, whichever way it scrolls";
  list->removeAllItem();
  EXPECT_EQ(next(), "");
  EXPECT_EQ(items.back()->getParent(), nullptr);
}

TEST_F(AdaptLists, TheNewestLineStaysInSightWhenTheOldestGoes) {
  Node::Ptr newest;
  for (int i = 0; i < 10; ++i) list->addItemToLeft(newest = item(50));
  list->jumpToBottom();
  next();
  for (int i = 0; i < 3; ++i) {
    list->deletePos(1);
    EXPECT_EQ(next(), "");
    // The view's lower edge, 600 - 250. Nine items remain after the first round, so the offset has
    // to shrink by 50 to keep the newest there.
    EXPECT_EQ(newest->screenRect().y, 350);
  }

  list->addItemToLeft(newest = item(50));
  list->scrollToBottom();
  next();
  // Deletes in the middle of the scrolling, whose target moves up by the height of the lost item.
  list->deletePos(1);
  app.run(0.3);
  EXPECT_EQ(newest->screenRect().y, 350) << "also while the list is still on its way there";
}

TEST_F(AdaptLists, BarAndViewMoveTogether) {
  for (int i = 0; i < 100; ++i) list->addItemToLeft(item(50));
  next();
  // Just right of the list's edge at 300 and 10 above its foot, on the lower button of the bar.
  app.tap(Point{310, 360});
  EXPECT_EQ(next().substr(0, 8), "-1-2-3-4");
  list->jumpToBottom();
  next();
  app.tap(Point{310, 360});
  EXPECT_EQ(next(), "") << "it is at its end";
}

TEST_F(AdaptLists, SomeItemsAreNewUntilRead) {
  struct Line : Node, PVUI::ReadMark {};
  for (int i = 0; i < 3; ++i) list->addItemToLeft(make<Line>());
  list->addItemToLeft(item(50));
  // Three of the four items carry a ReadMark; the plain node does not count.
  EXPECT_EQ(list->getUnReadMsgNum(), 3);
  list->setAllReaded();
  EXPECT_EQ(list->getUnReadMsgNum(), 0);
}

TEST_F(AdaptLists, ALongPullAtTheFirstItemIsToldOnce) {
  int pulls = 0;
  const auto pulled = put(PVUI::newAdaptList({.x = 400, .y = 600, .onBounceBoundary = [&] { ++pulls; }}));
  for (int i = 0; i < 5; ++i) pulled->addItemToLeft(item(100));
  const auto pull = [&](double seconds) {
    // Pulls down by 220 with the first item already at the top. The same way in 0.2 seconds is not
    // told, while a pull of 2 seconds is told once, however long it is held.
    app.drag({450, 580}, {450, 360}, seconds);
    app.run(2);
  };
  pull(0.2);
  EXPECT_EQ(pulls, 0);
  for (int i = 1; i <= 2; ++i) {
    pull(2);
    EXPECT_EQ(pulls, i);
  }
}
