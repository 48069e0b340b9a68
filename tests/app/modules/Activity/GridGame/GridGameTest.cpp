/*
 * Plays a road of thirty cells on which spent ingots become steps and the prizes of passed cells
 * are claimed together. The tests write the activity's progress, spend ingots or claim, then read
 * the captions, the bag and the role's ingots. In the progress, data is the position, cost what
 * was spent in this round, and hadGet the cells already paid.
 */
#include "ActivityTest.h"
#include "engine/nodes/Label.h"
#include "schema/remote/player.h"

using Proto::Game::IPlayerProxy;

namespace {

constexpr int ROAD = 2015, JADE = 20049;

struct GridGame : ActivityTest {
  // This only assigns the field, so it belongs before enterGame(). While the window is open the
  // tests use standin::setProgress() instead.
  void setProgress(const char* text) { activity(ROAD).progress = *pv::jsonDecode(text); }
  std::int64_t ingots() { return getProperty(role(), Define::PropActor::P_YB); }
};
using GridGameScreens = GridGame;

}  // namespace

TEST_F(GridGame, SpentIngotsAreStepsUpToTheLimitOfTheDay) {
  setProgress(R"({"data": 5})");
  standin::give(role(), {standin::ingots(2000)});
  enterGame();
  openActivity(ROAD);
  EXPECT_TRUE(has("还差25格"));
  // 350 ingots are three whole steps: from cell 5 to 8, which leaves 22 of 30 cells and 7 of the
  // day's 10 steps.
  standin::take(role(), {standin::ingots(350)});
  wait();
  EXPECT_TRUE(has("还差22格"));
  EXPECT_TRUE(has("今日还能走7步"));
  // 1850 ingots in all would be 18 steps, but the day ends after 10, on cell 15.
  standin::take(role(), {standin::ingots(1500)});
  wait();
  EXPECT_TRUE(has("今日还能走0步"));
  EXPECT_FALSE(has("每消费100元宝走一步"));
  // The new day brings ten new steps. What was spent beyond the limit is not made up for, so 15
  // cells remain.
  skipTime(86400);
  wait();
  EXPECT_TRUE(has("今日还能走10步"));
  EXPECT_TRUE(has("还差15格"));
}

TEST_F(GridGame, AClaimPaysAllCellsThatWerePassedOnce) {
  setProgress(R"({"data": 10, "cost": 850, "hadGet": [3]})");
  enterGame();
  openActivity(ROAD);
  tap("领取奖励");
  wait();
  // The claim names no cell. From position 10, with cell 3 already paid, it covers cells 6 and 9.
  EXPECT_EQ(server().last<IPlayerProxy::getActiveReward>().jsonStr, "{}");
  EXPECT_EQ(standin::bagOf(role()).count(JADE), 3);
  EXPECT_EQ(ingots(), 85) << "a tenth of what was spent";
  EXPECT_FALSE(has("领取奖励"));
  EXPECT_TRUE(has("前往"));
  EXPECT_TRUE(has("本轮消费：0"));
}

TEST_F(GridGame, WhoClaimsLateGetsNoMoreBack) {
  // A tenth comes back in cell 9, and a fifth of what follows in cell 18.
  setProgress(R"({"data": 18, "cost": 1800, "hadGet": [3, 6, 12, 15]})");
  enterGame();
  openActivity(ROAD);
  tap("领取奖励");
  wait();
  // The first 900 ingots lead to cell 9 and give back 90, the next 900 lead to cell 18 and give
  // back 180.
  EXPECT_EQ(ingots(), 90 + 180);
}

TEST_F(GridGame, TellsWhatComesNext) {
  enterGame();
  openActivity(ROAD);
  struct Case {
    const char* progress;
    const char *next, *last;
  };
  // From 29 the next prize is also the last, on cell 30. Positions beyond the end or below zero
  // must show a distance of 0.
  for (const auto& [progress, next, last] :
       {Case{R"({"data": 0})", "还差3格", "还差30格"}, Case{R"({"data": 29})", "还差1格", "还差1格"},
        Case{R"({"data": 45})", "还差0格", "还差0格"}, Case{R"({"data": -7})", "还差0格", "还差0格"}}) {
    standin::setProgress(role(), activity(ROAD), *pv::jsonDecode(progress));
    wait();
    EXPECT_EQ(find<pv::Label>("nextDistance")->getString(), next) << progress;
    EXPECT_EQ(find<pv::Label>("finalDistance")->getString(), last) << progress;
  }
}

TEST_F(GridGameScreens, AtTheEndAndBeforeARebate) {
  setProgress(R"({"data": 31, "cost": 40, "hadGet": [3, 6, 9, 12, 15, 18, 20, 22, 25, 27, 30]})");
  enterGame(demoRole());
  openActivity(ROAD);
  shoot("activity/road_of_prizes_end");
  standin::setProgress(role(), activity(ROAD),
                       *pv::jsonDecode(R"({"data": 7, "cost": 40, "num": 10, "hadGet": [3, 6]})"));
  wait();
  shoot("activity/road_of_prizes_rebate");
}
