/*
 * Opens the two package pages, for time online and for spending, and follows them between
 * claimable and waiting. A test changes progress either before enterGame(), as a saved state, or
 * during play through setProgress(), which the open page must follow.
 */
#include "ActivityTest.h"
#include "app/managers/ModuleManager.h"

using Packages = ActivityTest;
using PackageScreens = ActivityTest;

static constexpr int ONLINE = 3130, SPENDING = 2012, SNACKS = 28181;

TEST_F(Packages, EachClaimPaysOneAndThenTheProgressShows) {
  enterGame();
  openActivity(ONLINE);
  EXPECT_TRUE(has("可领取礼包：2"));
  tap("领取奖励");
  wait();
  EXPECT_EQ(standin::bagOf(role()).count(SNACKS), 1);
  EXPECT_FALSE(has("可领取礼包：1")) << "a single one needs no count";
  tap("领取奖励");
  wait();
  EXPECT_EQ(standin::bagOf(role()).count(SNACKS), 2);
  EXPECT_FALSE(has("领取奖励"));
  EXPECT_TRUE(has("已在线：125分钟"));

  // 60 seconds add one minute to the 125, with no new visit to the page.
  wait(60);
  EXPECT_TRUE(has("已在线：126分钟")) << "while the page is open, too";

  pv::Json progress = standin::progressOf(role(), activity(ONLINE));
  // Once hide is set, the progress text has to go from the open page.
  standin::setProgress(role(), activity(ONLINE), progress.set("hide", 1));
  wait();
  EXPECT_FALSE(has("已在线：126分钟")) << "all are taken";
}

TEST_F(Packages, WhoHasSpentTooLittleIsLedToTheShop) {
  enterGame();
  openActivity(SPENDING);
  EXPECT_TRUE(has("去消费"));
  EXPECT_TRUE(has("60"));
  pv::Json progress = standin::progressOf(role(), activity(SPENDING));
  standin::setProgress(role(), activity(SPENDING), progress.set("num", 1));
  wait();
  EXPECT_FALSE(has("去消费"));
  EXPECT_TRUE(has("可领取礼包：1"));
}

TEST_F(PackageScreens, NothingToClaim) {
  activity(ONLINE).progress.set("num", 0);
  activity(SPENDING).progress.set("num", 3);
  enterGame(demoRole());
  openActivity(ONLINE);
  shoot("activity/online_gift_waiting");
  // Closed first so that the second picture starts from a fresh page.
  ModuleManager::close(ModuleType::ACTIVITY);
  openActivity(SPENDING);
  shoot("activity/spending_gift_claimable");
}
