/*
 * Checks the login gifts of activity 3150, whose progress holds two numbers: `num`, the days on
 * which the role has come, and `get_day`, the last day claimed. Whatever lies between them is
 * waiting, and one claim takes it all. The sample stands at three days with one claimed. Days are
 * counted by the server at a login or at midnight, and the page follows the progress it is sent.
 */
#include "ActivityTest.h"
#include "app/modules/Public/ViewEvents.h"
#include "schema/remote/player.h"

using namespace standin;
using Proto::Game::IPlayerProxy;

namespace {

constexpr int LOGIN_GIFTS = 3150, IRON = 28151;

/// The role has come on three days, and has claimed the first.
using SevenDayLogin = ActivityTest;
using SevenDayLoginScreens = ActivityTest;

}  // namespace

TEST_F(SevenDayLogin, PaysAllDaysThatWait) {
  enterGame();
  openActivity(LOGIN_GIFTS);
  EXPECT_TRUE(has("明日登录送高阶武学"));
  tap("day_1");
  EXPECT_FALSE(has("立即领取")) << "it is claimed";
  // Three days are counted, so day 5 is 5 - 3 = 2 logins away. The client answers this by itself
  // and sends no claim.
  tap("day_5");
  tap("立即领取");
  EXPECT_TRUE(has("再登录2天就能领取"));
  EXPECT_TRUE(server().received.all<IPlayerProxy::getActiveReward>().empty());

  tap("day_3");
  tap("立即领取");
  wait();
  EXPECT_EQ(server().last<IPlayerProxy::getActiveReward>().jsonStr, "");
  // Day 3 was chosen, yet day 2 is paid as well.
  EXPECT_EQ(bagOf(role()).count(IRON), 3) << "the gift of the second day";
  EXPECT_FALSE(has("立即领取"));
}

TEST_F(SevenDayLogin, CountsADayForEachLogin) {
  enterGame();
  EXPECT_EQ(progressOf(role(), activity(LOGIN_GIFTS))["num"], pv::Json(3));
  skipTime(86400);
  // Entering on the same day left the count at 3; a new start after a day has passed makes it 4.
  start();
  enterGame();
  EXPECT_EQ(progressOf(role(), activity(LOGIN_GIFTS))["num"], pv::Json(4));
  skipTime(86400);
  wait(2);
  EXPECT_EQ(progressOf(role(), activity(LOGIN_GIFTS))["num"], pv::Json(5)) << "he is online over midnight";
}

TEST_F(SevenDayLogin, IsOverWithTheLastGift) {
  activity(LOGIN_GIFTS).progress = pv::Json().set("num", 7).set("get_day", 6);
  enterGame();
  openActivity(LOGIN_GIFTS);
  tap("立即领取");
  wait();
  EXPECT_EQ(Cache::activityCache().getActivityById(activity(LOGIN_GIFTS).id), nullptr);
  EXPECT_TRUE(has("claimed"));
  // Progress for an activity that the client has already dropped: the open page must bear it.
  setProgress(role(), activity(LOGIN_GIFTS), pv::Json().set("num", 7).set("get_day", 7));
  wait();
  tap("day_7");
  EXPECT_TRUE(has("claimed")) << "the open window stays";
}

TEST_F(SevenDayLoginScreens, FirstAndLastDay) {
  activity(LOGIN_GIFTS).progress = pv::Json().set("num", 1).set("get_day", 1);
  enterGame(demoRole());
  openActivity(LOGIN_GIFTS);
  shoot("activity/seven_day_login_first");
  setProgress(role(), activity(LOGIN_GIFTS), pv::Json().set("num", 7).set("get_day", 5));
  wait();
  // Closed and opened again, so that the page is built from the new progress, with days 6 and 7
  // waiting.
  EventDispatcher::dispatchEvent(EventType::PUBLIC_CLOSE_MODULE, {ModuleType::ACTIVITY});
  wait();
  openActivity(LOGIN_GIFTS);
  shoot("activity/seven_day_login_last");
}
