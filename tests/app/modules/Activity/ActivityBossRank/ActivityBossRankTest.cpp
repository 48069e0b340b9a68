/*
 * Checks the boss-kill page: the player's own count and rank from saved progress, and a total that
 * follows a win by another role.
 */
#include "ActivityTest.h"
#include "rules/fight/Fights.h"

using BossToplists = ActivityTest;

static constexpr int KILLS = 2016;

TEST_F(BossToplists, ShowWhereThePlayerStands) {
  saveProgress(role(), activity(KILLS), pv::Json().set("num", 30));
  enterGame();
  openActivity(KILLS);
  EXPECT_TRUE(has("已击杀30个"));
  EXPECT_TRUE(has("我的名次：1"));
  EXPECT_TRUE(has("我的击杀：30个"));
  tap("前往");
  EXPECT_TRUE(has("达到20级才能前往"));
}

TEST_F(BossToplists, FollowWhatOthersHaveBeatenMeanwhile) {
  constexpr int RHINO = 401020009;
  enterGame();
  standin::Role& stone = join("石头").role();
  saveProgress(stone, activity(KILLS), pv::Json().set("num", 98));
  // 98 saved kills plus this one make the 99 expected on the page.
  stone.notify(standin::FightWon{.monsterIds = {RHINO}});
  wait();
  openActivity(KILLS);
  EXPECT_TRUE(has("已击杀99个"));
}
