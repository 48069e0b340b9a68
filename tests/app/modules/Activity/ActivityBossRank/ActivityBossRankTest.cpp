#include "ActivityTest.h"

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
