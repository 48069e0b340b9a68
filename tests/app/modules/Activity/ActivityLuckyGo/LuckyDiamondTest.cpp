/*
 * Checks a wheel whose result comes as pushed progress and not as an answer to the request. A tap
 * sets a running flag in the activity cache, the progress with a higher draw count turns the
 * pointer, and the tip with the amount ends the run. Because that flag lives outside the page, the
 * cases also check that refusals, unknown amounts and leaving the tab clear it.
 */
#include "ActivityTest.h"
#include "schema/remote/active.h"

using Proto::Game::IActiveProxy;
using pv::Json;

namespace {

constexpr int LUCKY_DIAMOND = 2019, LUCKY_COIN = 3210;

struct LuckyDiamond : ActivityTest {
  static Json progressWith(int points, int draws, int won) {
    return Json().set("condt", points).set("maxCondt", 400).set("drawNum", draws).set("num", won);
  }
  void show(int points, int draws, int won) {
    standin::setProgress(role(), activity(LUCKY_DIAMOND), progressWith(points, draws, won));
    wait();
  }
  // Folds full turns away, so that -30 and 690 both read as 330; adding 360 first keeps a turn to
  // the left from giving a negative angle.
  double angle() const { return std::fmod(find("wheel/pointer")->getRotation() + 360, 360); }
  static bool isRunning() { return Cache::activityCache().drawActionRunning; }
};
using LuckyDiamondScreens = LuckyDiamond;

}  // namespace

TEST_F(LuckyDiamond, StopsOnTheSlotThatWasWonAndNamesItsAmount) {
  activity(LUCKY_DIAMOND)
      .showContent.set("viewData", *jsonDecode(R"({"data": {"rate": ["100,1#200#300#200#500#1000#9"]}})"));
  enterGame();
  openActivity(LUCKY_DIAMOND);
  const struct {
    int amount;
    double angle;
  } cases[] = {{100, 330}, {300, 90}, {200, 150}, {500, 210}, {1000, 270}};  // of two slots the later counts
  int draws = 0;
  for (const auto& [amount, expected] : cases) {
    // The draw count has to rise with each result, or the page would not take the progress for the
    // answer to its tap.
    const Json progress = progressWith(400, draws + 1, amount);
    server().replace([&](standin::Role& player, const IActiveProxy::luckyDiamondGo&) {
      standin::setProgress(player, activity(LUCKY_DIAMOND), progress);
    });
    tap("area/button");
    wait(2);
    ++draws;
    const std::string tip = "获得" + std::to_string(amount) + "绑定元宝";
    EXPECT_TRUE(isRunning());
    // Two seconds into the spin the amount must still be hidden.
    EXPECT_FALSE(has(tip));
    waitFor(tip);
    EXPECT_DOUBLE_EQ(angle(), expected);
    EXPECT_FALSE(isRunning());
  }
}

TEST_F(LuckyDiamond, ADoubleTapSpinsOnceAndOnlyItsOwnResultTurnsTheWheel) {
  enterGame();
  openActivity(LUCKY_DIAMOND);
  EXPECT_TRUE(has("可转4次"));
  // The request is recorded but gets no answer, so the first spin stays pending during the second
  // tap.
  server().ignore<IActiveProxy::luckyDiamondGo>();
  tap("area/button");
  wait();
  tap("area/button");
  wait();
  EXPECT_EQ(server().received.all<IActiveProxy::luckyDiamondGo>().size(), 1u);
  standin::pushProgress(role(), activity(LUCKY_COIN));
  // Same activity, but the draw count is still 0: this is no result, and the pointer must not
  // move.
  show(200, 0, 50);
  wait(1);
  EXPECT_EQ(angle(), 0);
  show(200, 1, 77);  // no slot has it
  EXPECT_TRUE(has("获得77绑定元宝"));
  EXPECT_FALSE(isRunning());
}

TEST_F(LuckyDiamond, TakesPointsUntilTheyAreUsedUp) {
  activity(LUCKY_DIAMOND).progress.set("condt", 100).set("maxCondt", 100);
  enterGame();
  openActivity(LUCKY_DIAMOND);
  tap("跳过动画");
  // A spin takes 50 points, so 100 points give two.
  for (const char* left : {"可转1次", "可转0次"}) {
    tap("area/button");
    waitFor(left);
    wait();
  }
  EXPECT_TRUE(has("今日次数已用完"));
  EXPECT_GT(standin::getProperty(role(), Define::PropertyIndex::P_BIND_YB), 0);
  // Both spins for 100 points are used, but up to 400 points can be earned, so the day is not
  // over.
  show(100, 2, 0);  // more points can still be had
  EXPECT_FALSE(has("今日次数已用完"));
}

TEST_F(LuckyDiamond, NothingKeepsItRunning) {
  enterGame();
  openActivity(LUCKY_DIAMOND);
  // Emptied after the page has opened, so the tap is refused for lack of points.
  standin::saveProgress(role(), activity(LUCKY_DIAMOND), Json());
  tap("area/button");
  waitFor("活跃度不够");
  EXPECT_FALSE(isRunning());
  show(200, 0, 0);
  tap("area/button");
  wait(1);
  EXPECT_TRUE(isRunning());
  tap("荒庭寻宝");
  EXPECT_FALSE(isRunning());
}

TEST_F(LuckyDiamondScreens, SpinningAndUsedUp) {
  enterGame(demoRole());
  openActivity(LUCKY_DIAMOND);
  tap("area/button");
  wait(2.2);
  shoot("activity/lucky_diamond_spinning");
  wait(6);
  // Eight spins of 50 points use up the maximum of 400.
  show(400, 8, 0);
  shoot("activity/lucky_diamond_used_up");
  show(100, 2, 0);
  shoot("activity/lucky_diamond_no_points");
}
