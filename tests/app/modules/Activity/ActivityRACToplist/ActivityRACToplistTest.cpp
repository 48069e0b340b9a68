/*
 * Sends two states of a recharge toplist in a row and checks that the page ends up with the
 * second, even if it was still building rows for the first.
 */
#include "ActivityTest.h"
#include "app/modules/Player/PlayerCache.h"
#include "schema/remote/command.h"
#include "schema/remote/gamemsgex.h"

using AmountToplists = ActivityTest;
using Proto::Game::SSeqRACToplistData;

static constexpr int RECHARGE = 4057;

TEST_F(AmountToplists, TheLastPushCountsWhileTheListStillFills) {
  activity(RECHARGE).showContent.set(
      "viewData",
      *pv::jsonDecode(
          R"({"rewards": [{"condt": 1000}, {"condt": 500}, {"condt": 500}, {"condt": 100}, {"condt": 100},
                                      {"condt": 100}, {"condt": 100}, {}], "exRewards": [{"condt": 3000, "rewards": "3,20049,1"}]})"));
  enterGame();
  openActivity(RECHARGE);
  const auto send = [&](int first, int mine) {
    const auto me = Cache::playerCache().getEntityId();
    role().push(Proto::Command::EGateCommand::ECmdGatePushRACToplistData,
                SSeqRACToplistData{.activeCode = RECHARGE,
                                   .entityId = me,
                                   .toplistDatas = {{1, {.id = 5}, "甲", first}, {2, me, "我", mine}},
                                   .myToplistData = {0, me, "我", mine}});
  };
  send(1500, 1400);
  // No wait in between: the second push has to meet a list that is not finished.
  send(2000, 400);
  wait(0.5);
  EXPECT_TRUE(has("充值2000"));
  EXPECT_FALSE(has("充值1500"));
  EXPECT_TRUE(has("需3000"));
  // The row says place 2, but 400 is below the 500 for it, so the player counts as unranked while
  // the own amount still shows.
  EXPECT_FALSE(has("充值400")) << "too little for the second place";
  EXPECT_TRUE(has("我的名次：未上榜"));
  EXPECT_TRUE(has("我已充值：400元宝"));
}
