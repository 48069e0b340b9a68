#include "ActivityTest.h"
#include "schema/remote/player.h"

using Proto::Game::IPlayerProxy;

namespace {

constexpr int BY_RECHARGE = 2009, BY_SPENDING = 2010, CELLS = 20, RAFT = 28131, HAIRPIN = 28175;

struct FindTreasure : ActivityTest {
  std::int64_t digs(int code) { return standin::progressOf(role(), activity(code))["drawNum"].toInteger(); }
  std::size_t claims() { return server().received.all<IPlayerProxy::getActiveReward>().size(); }
};
using FindTreasureScreens = FindTreasure;

}  // namespace

TEST_F(FindTreasure, TheLightStopsOnEachPrizeAndClaimsIt) {
  enterGame();
  openActivity(BY_RECHARGE);
  int drawn = 0;
  // The handler reads drawn by reference, so each round of the loop below changes the answer
  // without replacing the handler again.
  server().replace([&](standin::Role&, const IPlayerProxy::findTreasure&) {
    return IPlayerProxy::findTreasure::Results{.index = drawn};
  });
  server().replace([](standin::Role&, const IPlayerProxy::getActiveReward&) {});
  for (drawn = 0; drawn < CELLS; ++drawn) {
    if (drawn % 3 == 0) {  // a new showing, since the fourth press would dig for all
      tap("单笔好礼");
      wait();
      tap("湖底寻宝");
      wait();
    }
    tap("开始寻宝");
    wait(0.7);
    // Results count from 0 and the nodes from 1: index 0 must stop the light on prize_1, index 19
    // on prize_20.
    const pv::Point prize = middleOf("prize_" + std::to_string(drawn + 1)), light = middleOf("light");
    EXPECT_NEAR(light.x, prize.x, 1) << drawn;
    EXPECT_NEAR(light.y, prize.y, 1) << drawn;
    EXPECT_EQ(claims(), drawn + 1);
  }
  EXPECT_EQ(server().last<IPlayerProxy::getActiveReward>().jsonStr, R"({"code":2009})");
}

TEST_F(FindTreasure, DigsAreCountedAndTheirPrizesPaid) {
  server().dice.alwaysHigh();  // the last prize
  enterGame();
  openActivity(BY_RECHARGE);
  for (int press = 0; press < 3; ++press) {
    tap("开始寻宝");
    wait(1);
  }
  // The number counts digs made, not digs left: 6 and the 20 of the batch make 26, and the 4 left
  // at the end make 30.
  EXPECT_EQ(digs(BY_RECHARGE), 6);
  EXPECT_EQ(standin::bagOf(role()).count(HAIRPIN), 3);
  tap("一键寻宝");
  // The second tap comes before the first is answered and must not send another batch. One batch
  // of 20 on top of three single digs gives 23 hairpins.
  tap("一键寻宝");
  wait(1);
  EXPECT_EQ(server().received.all<IPlayerProxy::batchFindTreasure>().size(), 1);
  EXPECT_EQ(server().last<IPlayerProxy::batchFindTreasure>().num, 20);
  EXPECT_EQ(standin::bagOf(role()).count(HAIRPIN), 23);
  EXPECT_TRUE(has("还能寻宝4次"));
}

TEST_F(FindTreasure, WhoLeavesBeforeTheLightStopsLosesNothing) {
  server().dice.alwaysLow();  // the first prize
  enterGame();
  openActivity(BY_RECHARGE);
  tap("开始寻宝");
  wait(0.1);
  tap("单笔好礼");
  wait(1);
  EXPECT_EQ(claims(), 0);
  tap("湖底寻宝");
  wait();
  EXPECT_EQ(standin::bagOf(role()).count(RAFT), 1);
}

TEST_F(FindTreasure, WhatTheBagCantTakeIsKept) {
  server().dice.alwaysLow();
  const auto cells = static_cast<std::size_t>(standin::capacityOf(role()));
  // A single free cell would take the prize, so the bag is filled to its last one.
  while (standin::bagOf(role()).stacks.size() < cells)
    putStack(role(), standin::newStack(server().world, 21001));
  enterGame();
  openActivity(BY_RECHARGE);
  tap("开始寻宝");
  waitFor("背包放不下了，宝物先替你留着");
  removeStack(role(), standin::bagOf(role()).stacks.back().baseData.guid);
  tap("单笔好礼");
  wait();
  tap("湖底寻宝");
  wait();
  EXPECT_EQ(standin::bagOf(role()).count(RAFT), 1);
}

TEST_F(FindTreasure, SpendingEarnsDigs) {
  standin::give(role(), {standin::ingots(300)});
  enterGame();
  openActivity(BY_SPENDING);
  EXPECT_TRUE(has("前往消费"));
  // Only the 250 taken count as spent, not the 300 given beforehand.
  standin::take(role(), {standin::ingots(250)});
  wait();
  EXPECT_TRUE(has("已消费：250"));
  EXPECT_TRUE(has("还能寻宝2次"));
}

TEST_F(FindTreasure, BadResultsAndAShortListHarmNobody) {
  // Three entries for a ring of twenty cells: a string that is too short, a number, and one
  // complete prize.
  activity(BY_RECHARGE)
      .showContent.set("viewData", *pv::jsonDecode(R"({"data": ["3,20049", 5, "3,20049,2,0,0,0,1"]})"));
  enterGame();
  openActivity(BY_RECHARGE);
  EXPECT_TRUE(has("奖品配置有误"));
  // The first three lie outside 0 to 19 and must not lead to a claim. 7 is a cell of the ring,
  // though the list has no prize for it, and is claimed.
  for (const int index : {-1, CELLS, INT32_MAX, 7}) {
    server().replace([=](standin::Role&, const IPlayerProxy::findTreasure&) {
      return IPlayerProxy::findTreasure::Results{.index = index};
    });
    tap("开始寻宝");
    wait(1);
  }
  EXPECT_EQ(claims(), 1) << "only for the empty cell";
}

TEST_F(FindTreasureScreens, TheLightRuns) {
  enterGame(demoRole());
  openActivity(BY_RECHARGE);
  tap("开始寻宝");
  wait(0.2);
  shoot("activity/treasure_ring_running");
}
