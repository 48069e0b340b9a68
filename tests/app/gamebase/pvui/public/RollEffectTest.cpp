/*
 * Checks four effects that run over time: a circular cool-down, a carousel, an expanding mask and
 * a rolling column. The tests advance the clock by frames or seconds, take nodes off the stage and
 * put them back, and count the reports of the end. The effects differ in what happens off stage:
 * the cool-down and the expansion go on, while the carousel and the column wait. The fixture
 * gathers reports, rolled items and stop keys in members, which the helpers and callbacks share.
 */
#include "Toolkit.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/pvui/public/CoolDown.h"
#include "app/gamebase/pvui/public/ExpansionEffect.h"
#include "app/gamebase/pvui/public/RollEffect.h"
#include "app/gamebase/pvui/public/ScrollActionNode.h"

using namespace pv;
using namespace UIPublic;

namespace {

struct Turning : Toolkit {
  void frames(int count) {
    while (count-- > 0) app.step();
  }

  /// Of the letters from "a" to "i".
  std::shared_ptr<RollEffect> carousel(RollEffectParams params) {
    params.callback = countEnd;
    const std::string letters = "abcdefghi";
    return put(createRollEffect(params, std::vector(letters.begin(), letters.end()), [](char letter) {
      auto node = make<Node>();
      node->setName({letter});
      return node;
    }));
  }
  /// Those out of sight in brackets.
  static std::string letters(const RollEffect& roll) {
    std::string all;
    for (const auto& item : roll.getElements())
      all += item->isVisible() ? item->getName() : "(" + item->getName() + ")";
    return all;
  }

  /// Items of 40 × 50 that are named by their keys.
  std::shared_ptr<ScrollActionNode> column(ScrollActionParams params) {
    // Every item the column makes is kept in `items`, and its key is stored as its tag, so keyAt
    // can find out what stands where.
    params.itemTemplate = [this] {
      items.push_back(PVUI::newWidget({.width = 40, .height = 50}));
      return PVUI::Tile<int>(items.back(), [item = items.back()](int key) { item->setTag(key); });
    };
    params.onEnd = [this](ScrollActionNode&, int key) { stops.push_back(key); };
    // Cleared before the new column is built, since building it already appends items.
    items.clear();
    stops.clear();
    return put(newScrollActionNode(params));
  }
  /// The key of the item that is exactly so far above the window; 0 for none.
  std::int64_t keyAt(const Node& window, double above) const {
    for (const auto& item : items)
      if (std::abs(item->screenRect().y - window.screenRect().y - above) < 1e-6) return item->getTag();
    return 0;
  }

  // The cause is checked at the moment of the call, and `ends` then tells how often it came.
  OwnedCallback<Ending::Cause> expectEnd(Ending::Cause expected) {
    return scene->owned([this, expected](Ending::Cause cause) {
      EXPECT_EQ(cause, expected);
      ++ends;
    });
  }

  int ends = 0;
  OwnedCallback<> countEnd = scene->owned([this] { ++ends; });
  std::vector<Node::Ptr> items;
  std::vector<int> stops;
};

}  // namespace

TEST_F(Turning, ACoolDownEffectRunsOutAndABarStandsStill) {
  const CoolDownParams params{.opacity = 0.5,
                              .percentage = 40,
                              .duration = 1.2,
                              .fromPercentage = 40,
                              .callBackFunc = expectEnd(Ending::TimeOver)};
  // Both get the same callback, so a single end in total shows that the bar does not report.
  const auto effect = put(newCircleCoolDownEffect(params)), bar = put(newCircleCoolDownBar(params));
  EXPECT_EQ(effect->getPercentage(), 40);
  EXPECT_EQ(effect->getOpacity(), 127.5);
  EXPECT_TRUE(effect->isReverseDirection());
  app.run(0.6);
  EXPECT_NEAR(effect->getPercentage(), 20, 1);
  effect->removeFromParent(false);  // on a page that is turned away
  app.run(0.3);
  put(effect);
  frames(1);
  // Time went on off stage: 0.9 of 1.2 seconds are gone, which leaves 40 × 0.25 = 10.
  EXPECT_NEAR(effect->getPercentage(), 10, 1);
  app.run(3);
  EXPECT_EQ(effect->getPercentage(), 0);
  EXPECT_TRUE(effect->isRunning());
  EXPECT_EQ(bar->getPercentage(), 40);
  EXPECT_EQ(ends, 1);
}

TEST_F(Turning, ACarouselTurnsWithFiveNodesWaitsOffStageAndReportsOnce) {
  const auto roll = carousel({.curIndex = 3, .toIndex = 5});
  // Two letters on either side of the third: five nodes serve nine letters.
  EXPECT_EQ(letters(*roll), "abcde");
  const auto first = roll->getChildByTag(1001), front = roll->getChildByTag(1003);
  EXPECT_NEAR(first->getPositionX(), 132.5, 1e-6);
  EXPECT_NEAR(first->getOpacity(), 0.7 * 255, 1e-6);
  EXPECT_EQ(front->getScale(), 1);
  EXPECT_EQ(front->getLocalZOrder(), 300);
  frames(1);
  // As the turn begins, "a" has given up its place to "f", which is still out of sight.
  EXPECT_EQ(letters(*roll), "bcde(f)");
  frames(16);
  // Between two positions nothing is in the middle; the first turn is complete after 18 frames.
  EXPECT_EQ(roll->getMiddleElement(), nullptr);
  frames(1);
  EXPECT_EQ(roll->getMiddleElement()->getName(), "d");

  roll->removeFromParent(false);
  frames(100);
  put(roll);
  // The 100 frames off stage do not count: 18 before and 42 after make 60, when the end is
  // reported.
  frames(41);
  EXPECT_EQ(ends, 0);
  frames(1);
  EXPECT_EQ(ends, 1);
  roll->removeFromParent();
  put(roll);
  // A carousel that has ended neither starts again nor reports again when it returns.
  frames(5);
  EXPECT_EQ(ends, 1);
  EXPECT_EQ(letters(*roll), "cdefg");
  EXPECT_EQ(roll->getChildrenCount(), 5u);
}

TEST_F(Turning, ACarouselEndsOnItsTargetAtAnyTiltAndSpeed) {
  const struct {
    RollEffectParams params;
    const char *first, *last, *middle;
  } cases[] = {{{.curIndex = 1, .toIndex = 3}, "abc(d)(e)", "abcde", "c"},
               {{.curIndex = 2, .toIndex = 6}, "abcd(e)", "defgh", "f"},
               {{.curIndex = 5, .toIndex = 99}, "cdefg", "ghi", "i"},
               {{.xRollAngle = 0, .curIndex = 3, .toIndex = 7}, "abcde", "efghi", "g"},
               {{.xRollAngle = -180, .curIndex = 3, .toIndex = 7}, "abcde", "efghi", "g"},
               {{.curIndex = 3, .toIndex = 7, .duration = 0}, "abcde", "efghi", "g"},
               {{.curIndex = 3, .toIndex = 7, .duration = 0.04}, "abcde", "efghi", "g"}};
  for (const auto& [params, first, last, middle] : cases) {
    SCOPED_TRACE(testing::Message() << params.curIndex << ", " << params.xRollAngle << ", "
                                    << params.duration);
    ends = 0;
    const auto roll = carousel(params);
    EXPECT_EQ(letters(*roll), first);
    frames(70);
    EXPECT_EQ(letters(*roll), last);
    EXPECT_EQ(ends, 1);
    ASSERT_TRUE(roll->getMiddleElement());
    EXPECT_EQ(roll->getMiddleElement()->getName(), middle);
    EXPECT_NEAR(roll->getMiddleElement()->getPositionX(), 432.5, 1e-6);
    EXPECT_NEAR(roll->getMiddleElement()->getScale(), 1, 1e-6);
  }
}

TEST_F(Turning, ACarouselWithoutAWayForwardsStandsStill) {
  // A target behind the start and an empty list both mean no movement and no report.
  const auto back = carousel({.curIndex = 9, .toIndex = 2});
  const auto empty = put(createRollEffect({.toIndex = 3, .callback = countEnd}, std::vector<int>{}));
  frames(70);
  EXPECT_EQ(letters(*back), "ghi");
  EXPECT_EQ(letters(*empty), "");
  EXPECT_EQ(ends, 0);
}

TEST_F(Turning, AnExpansionUncoversItsChildrenFromTheLeftAndReportsOnce) {
  const auto effect = put(createExpansionEffectNode({.width = 600, .height = 1334, .callback = countEnd}));
  effect->addChild(PVUI::newLayerColor({.color = PVUI::COLOR_RED}));
  const auto uncovered = [&] {
    // At a tenth of the size the screen is 75 pixels wide, so every red pixel in the row stands
    // for 10 units.
    const Pixels screen = app.pixels(0.1);
    int red = 0;
    for (std::size_t x = 0; x < 75; ++x) red += screen.rgba[4 * (75 * 50 + x)] == 255;
    return red * 10;
  };
  EXPECT_EQ(uncovered(), 0);
  frames(15);
  // 600 units in 60 frames are 10 a frame, hence 150 after 15.
  EXPECT_EQ(uncovered(), 150);
  effect->removeFromParent(false);
  frames(44);
  EXPECT_EQ(ends, 0);
  frames(1);
  EXPECT_EQ(ends, 1) << "it needs no stage";
  put(effect)->resume();
  // The end has been reported already, so neither resuming nor completing may report it again.
  effect->expancomplete();
  frames(70);
  EXPECT_EQ(uncovered(), 600);
  EXPECT_EQ(ends, 1);
}

TEST_F(Turning, AnExpansionCanWaitBeCutShortOrGoAway) {
  const auto effect =
      createExpansionEffectNode({.fromPercent = 20, .toPercent = 50, .pause = true, .callback = countEnd});
  const auto width = [&] { return effect->getStencil()->getContentSize().width; };
  frames(10);
  EXPECT_EQ(width(), 20);
  effect->resume();
  // Resuming twice must not double the pace: 20 of 60 frames cover a third of the way from 20 to
  // 50, which gives 30.
  effect->resume();
  frames(20);
  EXPECT_EQ(width(), 30);
  effect->expancomplete();
  frames(70);
  // Cutting it short opens the whole width and does not stop at toPercent.
  EXPECT_EQ(width(), 100);
  EXPECT_EQ(ends, 1);

  const std::size_t timers = Timers::size();
  put(createExpansionEffectNode({}));
  put(createExpansionEffectNode(
      {.duration = 0, .callback = scene->owned([&] { scene->removeAllChildren(); })}));
  frames(5);
  EXPECT_EQ(Timers::size(), timers);
}

TEST_F(Turning, EffectsThatAreRemovedOnTheirWayReportOnceAllTheSame) {
  for (const bool comeBack : {false, true}) {
    ends = 0;
    std::vector<Node::Ptr> effects = {
        put(newCircleCoolDownEffect({.callBackFunc = expectEnd(Ending::Removed)})), carousel({.toIndex = 4}),
        put(createExpansionEffectNode({.callback = countEnd}))};
    frames(10);
    // Unlike removeFromParent(false) above, this removal ends the effects for good. The reports
    // wait for the next frame, and must arrive even when the nodes have been released by then.
    scene->removeAllChildren();
    EXPECT_EQ(ends, 0) << "never inside the removal";
    if (!comeBack) effects.clear();
    frames(1);
    EXPECT_EQ(ends, 3);
    // Putting ended effects back must not start or report them a second time.
    for (const auto& effect : effects) put(effect);
    app.run(6);
    EXPECT_EQ(ends, 3);
  }
}

TEST_F(Turning, AColumnStopsOnItsKeyHoweverLongTheFramesAre) {
  const struct {
    int asked, key, itemsRolled;
  } cases[] = {{8, 8, 7}, {2, 2, 1}, {1, 1, 10}, {13, 3, 2}, {10, 10, 9}};
  for (const double frame : {1.0 / 64, 0.25}) {
    for (const auto& [asked, key, itemsRolled] : cases) {
      const auto wheel = column({.itemNum = 10});
      wheel->stopActionTo(asked);
      double time = 0;
      for (; wheel->isAction() && time < 5; time += frame) app.step(frame);
      // It rolls 8 items a second and stops on a whole frame: 7 items take 0.875 seconds, which
      // frames of 0.25 stretch to 1. Both frame lengths are exact in binary, so the sums compare
      // equal.
      EXPECT_EQ(time, std::ceil(itemsRolled / 8.0 / frame) * frame) << asked;
      app.step(frame);
      EXPECT_EQ(stops, std::vector{key});
      EXPECT_EQ(keyAt(*wheel, 0), key);
      EXPECT_EQ(keyAt(*wheel, 50), key % 10 + 1);
    }
  }
}

TEST_F(Turning, AColumnRollsOnStageOnlyAndFreezesWithoutAReport) {
  const auto wheel = column({.itemNum = 10, .speed = 80, .curKey = 9});
  EXPECT_EQ(wheel->getContentSize(), (Size{40, 50}));
  // Nothing is rolling yet, so a stop must not set it going.
  wheel->stopActionTo(0);
  EXPECT_FALSE(wheel->isAction());
  wheel->startAction();
  app.step(0.25);
  wheel->removeFromParent();
  app.run(1);
  put(wheel);
  app.step(0.25);
  app.step(0.25);
  // Three quarter seconds on stage at 80 a second make 60 units, one item of 50 and 10 more. Key
  // 10 is thus 10 past the edge, and 1 follows it.
  EXPECT_EQ(keyAt(*wheel, -10), 10);
  EXPECT_EQ(keyAt(*wheel, 40), 1);
  wheel->stopActionTo(5);
  // Stopping outright cancels the way to 5, settles on the item at hand and reports nothing.
  wheel->stopAction();
  app.run(5);
  EXPECT_EQ(keyAt(*wheel, 0), 10);
  EXPECT_TRUE(stops.empty());

  // Without a number of items keys grow, and it stops where it is.
  const auto endless = column({.isStart = true});
  // 1.5 seconds at 8 items a second pass 12 items, from key 1 to 13; the key asked for afterwards
  // plays no part.
  for (int i = 0; i < 6; ++i) app.step(0.25);
  endless->stopActionTo(2);
  app.step();
  EXPECT_EQ(stops, std::vector{13});
  EXPECT_EQ(keyAt(*endless, 0), 13);
}
