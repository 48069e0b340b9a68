/*
 * Plays a ticket lottery from two sides: through the page, where buttons are tapped and captions
 * read, and through the server's state, where ingots, bag and clock are checked or moved. Most
 * cases let the simulated server run the round; one pushes hand-made states to see how the page
 * draws them. Money or tickets have to be set up before entering, and the clock is skipped to get
 * past breaks and waiting hours.
 */
#include "ActivityTest.h"
#include "app/managers/ModuleManager.h"
#include "rules/Mails.h"
#include "schema/remote/command.h"
#include "schema/remote/gamemsgex.h"
#include "schema/remote/player.h"

using namespace standin;
using Proto::Game::IPlayerProxy;
using Proto::Game::SLuckyDrawInfo;

namespace {

constexpr int LUCKY_DRAW = 3237, JADE = 20049;

struct LuckyDraw : ActivityTest {
  void push(const SLuckyDrawInfo& info) {
    role().push(Proto::Command::EGateCommand::ECmdGateLuckyDrawInfo, info);
    wait();
  }
  std::int64_t ingotsLeft() { return getProperty(role(), Define::PropertyIndex::P_YB); }
};
using LuckyDrawScreens = LuckyDraw;

}  // namespace

TEST_F(LuckyDraw, TicketsArePaidAndTheLastOneEndsTheRound) {
  give(role(), {ingots(150)});
  enterGame();
  openActivity(LUCKY_DRAW);
  EXPECT_TRUE(has("本轮还剩15张号牌"));
  tap("抽十次");
  waitFor("本轮还剩5张号牌");
  wait();
  // Ten tickets cost 90 together: 150 - 90 = 60. A single one costs 10, as the five below take 60
  // down to 10.
  EXPECT_EQ(ingotsLeft(), 60);
  EXPECT_EQ(bagOf(role()).count(JADE), 10);
  tap("抽十次");
  waitFor("剩下的号牌不够了");
  EXPECT_EQ(ingotsLeft(), 60);

  // Five tickets are left, so five single draws sell out the round and start the break.
  server().dice.alwaysLow();
  for (int left = 4; left >= 0; --left) {
    tap("抽一次");
    wait();
  }
  EXPECT_EQ(ingotsLeft(), 10);
  // The countdown may have ticked once, or not yet, when it is read.
  EXPECT_TRUE(has("下一轮：00:59") || has("下一轮：00:58") || has("下一轮：01:00"));
  skipTime(60);
  wait(2);
  EXPECT_TRUE(has("本轮还剩15张号牌"));
}

TEST_F(LuckyDraw, TheNumberIsRevealedAlsoIfThePlayerBuysNoMore) {
  constexpr double HOUR = 3600;
  give(role(), {ingots(10)});
  enterGame();
  openActivity(LUCKY_DRAW);
  tap("抽一次");
  waitFor("本轮还剩14张号牌");
  const auto comeBackAfter = [this](double seconds) {
    ModuleManager::close(ModuleType::ACTIVITY);
    skipTime(seconds);
    openActivity(LUCKY_DRAW);
  };
  // Four more tickets are gone after 4.5 hours without a purchase here, so the round moves on
  // without this player.
  comeBackAfter(4.5 * HOUR);
  EXPECT_TRUE(has("本轮还剩10张号牌"));
  comeBackAfter(10 * HOUR);
  EXPECT_FALSE(has("本轮得主：尚未揭晓"));
  comeBackAfter(60);
  EXPECT_TRUE(has("本轮还剩15张号牌"));
}

TEST_F(LuckyDraw, TheTicketsOfADeletedRoleAreOnSaleAgain) {
  Role& gone = newRole("石头");
  give(gone, {ingots(90)});
  OtherPlayer& player = join(gone);
  player.call(IPlayerProxy::getActiveReward{.activeCode = LUCKY_DRAW, .jsonStr = R"({"num": 10})"});
  EXPECT_EQ(bagOf(gone).count(JADE), 10);
  player.leave();
  server().world.deleteRole(gone);
  enterGame();
  openActivity(LUCKY_DRAW);
  EXPECT_TRUE(has("本轮还剩15张号牌"));
}

TEST_F(LuckyDraw, ShowsTheStateOfTheRound) {
  enterGame();
  openActivity(LUCKY_DRAW);
  // No leftNum is sent, yet the page must announce the next round by itself when the 90 seconds
  // are over.
  push({.luckyNum = 12,
        .lastOwerName = "石头",
        .lastLuckyNum = 8,
        .records = {{7, "<b>", 3}},
        .coldTime = 90});
  EXPECT_TRUE(has("plate/12"));
  EXPECT_TRUE(has("下一轮：01:30") || has("下一轮：01:29"));
  EXPECT_TRUE(has("石头"));
  EXPECT_TRUE(has("<b>抽到3号"));
  skipTime(90);
  wait(1);
  EXPECT_TRUE(has("本轮还剩30张号牌"));
  EXPECT_TRUE(has("plate/12"));

  push({.leftNum = 7});
  EXPECT_TRUE(has("本轮还剩7张号牌"));
  EXPECT_TRUE(has("本轮得主：尚未揭晓"));
  // Without a lucky number the shown one keeps changing; twenty samples must give more than five
  // different captions.
  std::set<std::string> numbers;
  for (int i = 0; i < 20; ++i) {
    wait(0.3);
    numbers.insert(find("number")->getChildren().front()->caption());
  }
  EXPECT_GT(numbers.size(), 5u);
}

TEST_F(LuckyDrawScreens, BreakBetweenRounds) {
  give(demoRole(), {ingots(200)});
  enterGame(demoRole());
  openActivity(LUCKY_DRAW);
  tap("抽十次");
  wait(0.8);
  shoot("activity/lucky_draw_flights");
  // Ten and five draws empty the round of 15, which brings up the break for the second picture.
  for (int i = 0; i < 5; ++i) {
    tap("抽一次");
    wait(1);
  }
  wait(3);
  shoot("activity/lucky_draw_break");
}
