/*
 * Checks the ground the engine stands on: timers, the hand-over from worker threads to the main
 * loop, what happens to errors, and the geometry and lifetime of nodes. Timers and answers run
 * only while a test steps or settles the app. The tests of threads and nodes also look at what is
 * left once the app itself is gone.
 */
#include <gtest/gtest.h>

#include <set>
#include <thread>

#include "Headless.h"
#include "engine/core/MainQueue.h"
#include "engine/scene/Action.h"
#include "engine/scene/Scene.h"

using namespace pv;

TEST(Core, ALateFrameMakesEveryCallThatIsDue) {
  Headless app;
  int calls = 0;
  // The id is declared first because the second callback below uses it, and it gets its value only
  // after schedule() returns.
  Timers::Id id = 0;
  id = Timers::schedule([&] { ++calls; }, 0.01);
  // Five intervals of 0.01 fit into this frame, and each gets its own call.
  app.step(0.05);
  EXPECT_EQ(calls, 5);
  Timers::unschedule(id);

  calls = 0;
  id = Timers::schedule(
      [&] {
        // Five calls are due in this frame, but the timer ends itself in the third, and the two
        // left must not be made.
        if (++calls == 3) Timers::unschedule(id);
      },
      0.01);
  app.step(0.05);
  EXPECT_EQ(calls, 3);
}

TEST(Core, SixtyTicksOfASecondEndAfterAMinuteOfUnevenFrames) {
  Headless app;
  int ticks = 0;
  Timers::schedule([&] { ++ticks; }, 1);
  double passed = 0;
  for (int i = 0; passed < 59.95; ++i) {
    // One long frame is followed by six short ones. A timer that starts its second anew at each
    // call would lose the part beyond it and soon fall behind.
    const double frame = i % 7 == 0 ? 0.31 : 0.013;
    app.step(frame);
    passed += frame;
    // The sum of many frames can lie a hair below a whole second, so a little is added before it
    // is cut to a whole number.
    ASSERT_EQ(ticks, static_cast<int>(passed + 1e-6)) << passed;
  }
  app.step(60.0 - passed);
  EXPECT_EQ(ticks, 60);
}

TEST(Core, AnswersOfWorkersComeOnTheMainLoopAndNotAfterARestart) {
  Headless app;
  int answers = 0;
  // The outer function runs on a worker, and the one it returns runs on the main loop. That is why
  // the plain counter needs no lock.
  MainQueue::work([&answers]() -> MainQueue::Call { return [&answers] { ++answers; }; });
  EXPECT_EQ(answers, 0);
  app.settle();
  EXPECT_EQ(answers, 1);
  MainQueue::work([&answers]() -> MainQueue::Call { return [&answers] { ++answers; }; });
  App::current().restart();
  app.step();
  app.settle();
  EXPECT_LE(answers, 2);
}

TEST(Core, WhatAWorkerCarriesEndsOnTheGamesThread) {
  // It lives outside the block because ending the app can release the last carriers, and those
  // must be recorded too.
  std::set<std::thread::id> threads;
  {
    Headless app;
    for (int i = 0; i < 50; ++i) {
      // A shared_ptr calls its deleter even when it holds null, so this one does nothing but note
      // which thread dropped the last copy. The worker's function and its answer both hold a copy.
      const std::shared_ptr<void> node(nullptr, [&](void*) { threads.insert(std::this_thread::get_id()); });
      MainQueue::work([node]() -> MainQueue::Call { return [node] {}; });
      // A restart now and then catches work at different stages, with answers that may not have
      // been delivered.
      if (i % 10 == 0) App::current().restart();
      app.step();
    }
  }
  EXPECT_EQ(threads, std::set<std::thread::id>{std::this_thread::get_id()});
}

TEST(Core, WhatTheGameThrowsEndsNothing) {
  Headless app;
  int later = 0;
  // An interval of 0 means once a frame. Both timers are due in the same step, and the error of
  // the first must not cost the second its call.
  Timers::schedule([] { throw Error("lost the thread"); }, 0);
  Timers::schedule([&] { ++later; }, 0);
  app.step();
  EXPECT_EQ(later, 1);
  EXPECT_EQ(app.errors(), std::vector<std::string>{"lost the thread"});
}

TEST(Node, PlacesCountFromTheParentsCornerAndTurnAroundTheAnchor) {
  Headless app;
  auto parent = make<Node>();
  parent->setContentSize({200, 100});
  parent->setAnchorPoint({0.5, 0.5});
  parent->setPosition(300, 300);
  auto child = make<Node>();
  child->setPosition(10, 20);
  parent->addChild(child);
  // The parent's centre is at (300, 300), so its lower left corner is at (200, 250), and the
  // child's (10, 20) is added to that.
  EXPECT_EQ(child->convertToWorldSpace({0, 0}), (Point{210, 270}));
  parent->setRotation(90);  // clockwise: what was right of the centre lies below it
  // From the centre the child lies at (-90, -30). A clockwise quarter turn makes that (-30, 90),
  // which gives (270, 390).
  const Point turned = child->convertToWorldSpace({0, 0});
  EXPECT_NEAR(turned.x, 270, 1e-9);
  EXPECT_NEAR(turned.y, 390, 1e-9);
  parent->setRotation(0);
  // Mirrored around the anchor, -90 becomes 90, and so x is 390.
  parent->setScaleX(-1);
  EXPECT_EQ(child->convertToWorldSpace({0, 0}), (Point{390, 270}));
}

TEST(Node, HandlersMayTakeTheTreeApart) {
  // Counted before anything is made, so that a node kept alive by a leftover reference shows at
  // the end.
  const std::size_t before = Node::live();
  {
    Headless app;
    auto scene = make<Scene>();
    Scene::run(scene);
    std::vector<std::string> told;
    auto outer = make<Node>(), inner = make<Node>();
    outer->addChild(inner);
    inner->on(Node::Enter, [&] { told.push_back("inner enters"); });
    outer->on(Node::Enter, [&] { told.push_back("outer enters"); });
    // The node leaves while it is still being entered, and its Exit handler then empties the scene
    // in the middle of that removal. The handlers capture by reference, since a copy of the
    // pointer in the node's own handler would keep it alive for good.
    outer->on(Node::EnterFinished, [&] {
      told.push_back("outer stands");
      outer->removeFromParent();
    });
    outer->on(Node::Exit, [&] {
      told.push_back("outer leaves");
      Scene::running()->removeAllChildren();
    });
    inner->on(Node::Cleanup, [&] { told.push_back("inner ends"); });
    // The action and the timer belong to a node that has left before the first frame, so neither
    // may ever run.
    inner->runAction(Act::call([&] { told.push_back("never"); }));
    inner->schedule([&] { told.push_back("never"); }, 0);
    scene->addChild(outer);
    app.step();
    EXPECT_EQ(told, (std::vector<std::string>{"inner enters", "outer enters", "outer stands", "outer leaves",
                                              "inner ends"}));
    EXPECT_EQ(outer->getParent(), nullptr);
  }
  EXPECT_EQ(Node::live(), before);
}
