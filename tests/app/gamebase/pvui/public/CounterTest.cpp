/*
 * Runs clocks, rolling numbers, countdowns, growing dots and footprints, and reads what they show
 * or report after set times. Callbacks append to a string or raise a count, so a missing, doubled
 * or misplaced call changes the result. Several tests take a node off stage midway, because
 * counting stops there and does not resume by itself.
 */
#include "Toolkit.h"
#include "app/gamebase/pvui/public/Counters.h"
#include "app/gamebase/pvui/public/LiveLabels.h"
#include "engine/core/Clock.h"

using namespace pv;
using namespace UIPublic;

static long visible(const std::vector<Node::Ptr>& nodes) {
  return std::ranges::count_if(nodes, &Node::isVisible);
}

TEST_F(Toolkit, ATimeRunsDownLikeAClockAndKeepsItsDays) {
  const auto hour = put(newTimeRollNode({}, {.fromTime = 3725, .baseText = "%d:%d:%d"}));
  const auto days = put(newTimeRollNode({}, {.fromTime = 50 * 3600, .baseText = "%d:%d:%d"}));
  const auto none = put(newTimeRollNode({.value = "永久"}, {}));
  const auto jump =
      put(newTimeRollNode({}, {.toTime = 9, .format = [](std::int64_t s) { return numberText(s) + "秒"; }}));
  // 3725 seconds are 1:2:5, so five seconds later 1:2:0 is left. The 50 hours are not folded into
  // days and read 49:59:55.
  app.run(5);
  EXPECT_EQ(hour->valueLabel().getText(), "1:2:0");
  EXPECT_EQ(days->valueLabel().getText(), "49:59:55");
  EXPECT_EQ(none->valueLabel().getText(), "永久");
  EXPECT_EQ(jump->valueLabel().getText(), "9秒");
  Clock::advance(3600);  // the device slept
  // One step after the jump has to make up the whole hour, so the time left follows the clock and
  // not the number of steps.
  app.step();
  EXPECT_EQ(hour->valueLabel().getText(), "0:2:0");
}

TEST_F(Toolkit, ARollingNumberGoesOnFromWhereItIs) {
  const auto label = put(createRollLabel({}, 1, "×%d"));
  label->setText(100);
  app.run(0.5);
  label->setText("0");
  // Text that is no number leaves the roll towards 0 as it is.
  label->setText("many");
  app.run(0.5);
  // The label had reached about 50 when it was sent to 0, so half of the one-second roll leaves
  // about 25. The "×" takes two bytes in UTF-8, which substr skips.
  EXPECT_NEAR(std::stoi(label->getText().substr(2)), 25, 2);
  app.run(0.6);
  EXPECT_EQ(label->getText(), "×0");
}

TEST_F(Toolkit, ACountDownEndsOnceFromWhereverItStarts) {
  std::string told;
  const auto clock =
      put(createGeneralDownTime({.timeOperate = [&](std::int64_t left) { told += std::to_string(left); },
                                 .callFun = [&] { told += "!"; }}));
  // Neither the starting value nor zero is told: from 3 come 2, 1 and then the end. A start at or
  // below zero ends without telling a number.
  for (const auto& [from, expected] : {std::pair{3.0, "21!"}, {1.5, "1!"}, {0, "!"}, {-2, "!"}}) {
    told.clear();
    clock->startTime(from);
    app.run(5);
    EXPECT_EQ(told, expected) << from;
  }
  told.clear();
  clock->startTime(3);
  app.run(1.5);
  clock->removeFromParent(false);
  put(clock);
  app.run(5);
  // The 2 was told before the clock left the stage; back on it, neither a number nor the end
  // follows.
  EXPECT_EQ(told, "2");
}

TEST_F(Toolkit, ACountDownLabelStopsOffStageAndStartsAnewWhenTold) {
  int ends = 0;
  // Its end would add 100 and so stand out in the count below.
  newCountDownLabel({}, {.seconds = 1, .onEnd = [&] { ends += 100; }});  // never shown
  const auto label = put(newCountDownLabel({.text = "剩余%s"}, {.onEnd = [&] { ++ends; }}));
  EXPECT_EQ(label->getText(), "剩余10秒");
  app.run(2.1);
  label->removeFromParent(false);
  put(label);
  app.run(10);
  EXPECT_EQ(label->getText(), "剩余8秒");
  // An update starts a new count, here upwards to 2, and its end is the single one reported.
  label->updateLabel({.seconds = 2, .isUp = true});
  app.run(3);
  EXPECT_EQ(label->getText(), "剩余2秒");
  EXPECT_EQ(ends, 1);
}

TEST_F(Toolkit, DotsGrowAndBeginAgain) {
  const auto label = put(newDotActionLabel({.text = "等"}, 2, "."));
  const auto row = put(newDotNode({.num = 2}));
  label->startAction("候");
  // Moves the samples a little past each change, which falls on a multiple of half a second.
  app.run(0.1);
  std::string seen;
  for (int i = 0; i < 7; ++i, app.run(0.5))
    seen += label->getText() + std::to_string(visible(row->getChildren())) + " ";
  // The label changes every half second and begins again after three states; the row changes once
  // a second, so it begins again after three seconds.
  EXPECT_EQ(seen, "候0 候.0 候..1 候1 候.2 候..2 候0 ");
  label->stopAction();
  app.run(1);
  EXPECT_EQ(label->getText(), "候");
  EXPECT_FALSE(label->isVisible());
}

TEST_F(Toolkit, FootprintsAppearInTurnAndTellBothWhoAsked) {
  std::string told;
  const auto trail =
      put(newFootPrintNode({.data = std::vector<Point>(5), .isHide = true, .onEnd = [&](FootPrintNode& self) {
                              told += "made ";
                              self.removeFromParent();
                            }}));
  EXPECT_EQ(visible(trail->protectedChildren()), 0);
  // This callback is heard after the onEnd given at creation, even though onEnd has already
  // removed the node from its parent.
  trail->startAction([&] { told += "started "; });
  app.run(0.3);
  EXPECT_EQ(visible(trail->protectedChildren()), 3);
  app.run(1);
  EXPECT_EQ(visible(trail->protectedChildren()), 5);
  // Without any points there is nothing to make: onEnd stays silent, and the callback of
  // startAction comes at once.
  newFootPrintNode({.onEnd = [&] { told += "never"; }})->startAction([&] { told += "at once"; });
  EXPECT_EQ(told, "made started at once");
}
