/*
 * Runs actions on a node of a running scene and checks where the node is and which calls were made
 * after exact amounts of time. Time passes only when a test steps the app, so every expected
 * number can be worked out by hand. Calls made by actions leave their letters in one shared
 * string, whose order shows the order of the calls.
 */
#include <gtest/gtest.h>

#include "Headless.h"
#include "engine/core/MainQueue.h"
#include "engine/scene/Action.h"
#include "engine/scene/Scene.h"

using namespace pv;

namespace {

class Actions : public testing::Test {
 protected:
  Actions() {
    // The scene runs and holds the node before a test begins, because actions of a node off stage
    // stand still.
    Scene::run(scene);
    scene->addChild(node);
  }
  // The action holds a pointer to the fixture, so it must not outlive the test.
  Action::Ptr tell(std::string text) {
    return Act::call([this, text = std::move(text)] { told += text; });
  }

  // Members are built in this order and destroyed in reverse, so the app is there before the scene
  // and node are made and still there when they go.
  Headless app;
  std::shared_ptr<Scene> scene = make<Scene>();
  Node::Ptr node = make<Node>();
  std::string told;
};

}  // namespace

TEST_F(Actions, WhatBeginsAfterAPauseIsStillSeen) {
  // The action starts from the queue during a frame of 5 seconds. If that frame counted for it,
  // the delay of 1 second would be over before anything was seen, so its time starts with the next
  // frame.
  MainQueue::later([this] { node->runAction(Act::sequence({Act::delay(1), tell("over")})); });
  App::current().advance(5);
  EXPECT_EQ(told, "");
  App::current().advance(1);
  EXPECT_EQ(told, "over");
}

TEST_F(Actions, EndExactlyWhereTheyShould) {
  struct Case {
    const char* what;
    Action::Ptr action;
    std::function<double(const Node&)> value;
    // These are the values after 0.5 and after 1 second, counted from the reset to x 100 below.
    double half, end;
  };
  const auto x = [](const Node& n) { return n.getPositionX(); };
  const auto angle = [](const Node& n) { return n.getRotation(); };
  // For expoOut, half the time gives 1 - 2^-5 of the way, so 1024 becomes 992; the bare formula
  // would end at 1023, yet the end must be 1124. backOut is past its mark of 200 at half time.
  // easeIn(2) turns 0.5 into 0.25, a quarter of the sequence and so half of its first move: 150.
  const Case cases[] = {
      {"moveTo", Act::moveTo(1, {300, 0}), x, 200, 300},
      {"moveBy", Act::moveBy(1, {300, 0}), x, 250, 400},
      {"two at once add up", Act::spawn({Act::moveBy(1, {300, 0}), Act::moveBy(0.5, {-20, 0})}), x, 230, 380},
      {"bezierTo", Act::bezierTo(1, {100, 0}, {300, 0}, {300, 0}), x, 200, 300},
      {"the long way round", Act::rotateTo(1, 350), angle, 175, 350},
      {"scaleBy", Act::scaleBy(1, 3), [](const Node& n) { return n.getScaleY(); }, 2, 3},
      {"fadeOut", Act::fadeOut(1), [](const Node& n) { return n.getOpacity(); }, 127.5, 0},
      {"expoOut", Act::ease(Act::moveBy(1, {1024, 0}), Ease::expoOut), x, 100 + 992, 1124},
      {"back over the mark", Act::ease(Act::moveBy(1, {100, 0}), Ease::backOut), x, 208.7698, 200},
      {"a whole sequence eased",
       Act::ease(Act::sequence({Act::moveBy(0.5, {100, 0}), Act::moveBy(0.5, {0, 9})}), Ease::easeIn(2)), x,
       150, 200},
      {"repeated", Act::repeat(Act::moveBy(0.25, {10, 0}), 4), x, 120, 140},
  };
  for (const Case& c : cases) {
    // All cases share one node, and the relative ones build on what they find, so it is put back
    // each time.
    node->setPosition(100, 0);
    node->setRotation(0);
    node->setScale(1);
    node->setOpacity(255);
    node->runAction(c.action);
    app.run(0.5);
    EXPECT_NEAR(c.value(*node), c.half, 1e-3) << c.what;
    app.run(0.5);
    // Halfway a rounding error is allowed, but the end has to be hit exactly, or errors would add
    // up over many actions.
    EXPECT_EQ(c.value(*node), c.end) << c.what;
    EXPECT_EQ(node->runningActions(), 0) << c.what;
  }
}

TEST_F(Actions, HandWhatALongFrameLeavesToTheNextMember) {
  node->runAction(Act::sequence({Act::delay(0.1), tell("a"), Act::moveBy(0.1, {10, 0}), tell("b"),
                                 Act::moveBy(1, {100, 0}), tell("c")}));
  // Of the 0.7 seconds the delay and the first move take 0.1 each. The remaining 0.5 go to the
  // long move, which makes 10 + 50 = 60. The next frame has 0.1 more than it needs.
  app.step(0.7);
  EXPECT_EQ(told, "ab");
  EXPECT_NEAR(node->getPositionX(), 60, 1e-9);
  app.step(0.6);
  EXPECT_EQ(told, "abc");
  EXPECT_EQ(node->getPositionX(), 110);

  int rounds = 0, frames = 0;
  // The long frame fits five rounds of 0.1 and leaves 0.05, which the short frame completes to a
  // sixth. A repeated action without length must not use up the rest in this way, as it would
  // never come to an end.
  node->runAction(Act::repeatForever(Act::sequence({Act::delay(0.1), Act::call([&] { ++rounds; })})));
  node->runAction(Act::repeatForever(Act::call([&] { ++frames; })));
  app.step(0.55);
  app.step(0.05);
  EXPECT_EQ(rounds, 6);
  EXPECT_EQ(frames, 2) << "without a length of its own it runs once a frame";
}

TEST_F(Actions, StopWithTheirNodeInTheMiddleOfAFrame) {
  node->runAction(Act::sequence({tell("a"), Act::removeSelf(), tell("never")}));
  app.step(1);
  EXPECT_EQ(told, "a");

  // removeSelf() took the node off the stage, so it has to go back for the next part.
  scene->addChild(node);
  node->runAction(Act::sequence({Act::delay(0.5), tell("b")}), 7);
  app.step(0.4);
  // With false the actions are kept. Of the delay 0.4 seconds are done, the 5 off stage don't
  // count, and 0.2 more finish it.
  node->removeFromParent(false);
  app.step(5);
  EXPECT_EQ(told, "a") << "paused off stage";
  scene->addChild(node);
  app.step(0.2);
  EXPECT_EQ(told, "ab");

  node->runAction(Act::sequence({Act::delay(0.5), tell("never")}), 7);
  // It has the same tag as the one before and replaces it, so only "c" is told.
  node->runAction(Act::sequence({Act::delay(0.5), tell("c")}), 7);
  app.step(1);
  EXPECT_EQ(told, "abc");

  // The error is kept in the app's list, and the sequence still goes on to its next member.
  node->runAction(Act::sequence({Act::call([] { throw Error("lost"); }), tell("d")}));
  app.step();
  app.step();
  EXPECT_EQ(told, "abcd") << "an error ends its own call only";
  EXPECT_EQ(app.errors().size(), 1);
}
