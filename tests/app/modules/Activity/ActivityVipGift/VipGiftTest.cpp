/*
 * Buys the gifts of activity 3109, which are offered by VIP level and a limited number of times.
 * The page shows a purchase button for levels the player has reached and an invitation for others.
 * It has to follow a new level or new progress while it is open.
 */
#include "ActivityTest.h"
#include "rules/dungeon/Dungeons.h"
#include "schema/remote/player.h"

using namespace standin;
using VipGifts = ActivityTest;
using Proto::Game::IPlayerProxy;

namespace {

constexpr int GIFTS = 3109;

}  // namespace

TEST_F(VipGifts, AreBoughtUntilNoneIsLeft) {
  setVipLevel(role(), 3);
  give(role(), {ingots(300)});
  enterGame();
  openActivity(GIFTS);
  EXPECT_TRUE(has("贵宾3级礼包（还可购买2次）"));
  tap("购买[3]");
  waitFor("花128元宝，买下贵宾3级礼包吗？");
  // Ticked before the yes, so that the second purchase goes through without a question.
  tap("今日不再提示");
  tap("yes");
  wait();
  EXPECT_EQ(server().last<IPlayerProxy::getActiveReward>().jsonStr, R"({"num":1,"vip_level":3})");
  EXPECT_TRUE(has("贵宾3级礼包（还可购买1次）"));
  tap("购买[3]");
  wait();
  EXPECT_TRUE(has("贵宾3级礼包（还可购买0次）")) << "it asks once a day";
  // Two purchases: 300 - 2 × 128 = 44.
  EXPECT_EQ(getProperty(role(), PropActor::P_YB), 44);
}

TEST_F(VipGifts, FollowTheLevelOfThePlayer) {
  enterGame();
  openActivity(GIFTS);
  EXPECT_FALSE(has("购买[1]"));
  setVipLevel(role(), 1);
  wait();
  EXPECT_TRUE(has("购买[1]"));
}

/// Which rows there are is settled by the first progress that comes while the page is shown.
TEST_F(VipGifts, WaitForTheirFirstProgress) {
  const pv::Json gifts = activity(GIFTS).progress;
  activity(GIFTS).progress = {};
  enterGame();
  openActivity(GIFTS);
  // To another tab and back, still without progress: the page is built a second time and has no
  // rows to show.
  tap("贵宾特惠");
  tap("贵宾礼包");
  EXPECT_FALSE(has("成为贵宾"));
  setProgress(role(), activity(GIFTS), gifts);
  wait();
  EXPECT_TRUE(has("贵宾3级礼包（还可购买2次）"));
  EXPECT_TRUE(has("成为贵宾[3]"));
}
