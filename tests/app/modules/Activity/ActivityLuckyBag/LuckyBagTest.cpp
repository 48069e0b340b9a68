/*
 * Pays back a percentage of each day's spent ingots, rounded up, once the day is over. condt_arry
 * holds the amounts by day and data the rates, and tests move the clock to make days end.
 */
#include "ActivityTest.h"
#include "rules/Mails.h"

using namespace standin;
using LuckyBag = ActivityTest;

namespace {

constexpr int BAGS = 3136;

}  // namespace

TEST_F(LuckyBag, ReturnsAShareOfWhatEachDaySpends) {
  activity(BAGS).showContent.set(
      "viewData", *pv::jsonDecode(R"({"data": [{"rate": 7}, {"rate": 12}, {"rate": 10}, {"rate": "x"}]})"));
  activity(BAGS).progress = *pv::jsonDecode(R"({"condt_arry": [150]})");
  give(role(), {ingots(500)});
  enterGame();
  openActivity(BAGS);
  EXPECT_TRUE(has("11")) << "10.5 rounded up";
  // At the second rate, 211 x 12 % = 25.32, rounded up to 26.
  take(role(), {ingots(211)});
  wait();
  EXPECT_TRUE(has("已消费211"));
  EXPECT_TRUE(has("26"));
  EXPECT_TRUE(has("第二天/../today"));

  skipTime(8 * 3600);  // midnight in UTC+8
  wait(1);
  EXPECT_TRUE(has("第三天/../today"));
  EXPECT_FALSE(has("第二天/../today"));
  take(role(), {ingots(100)});
  tap("以物易物");
  tap("福袋返利");
  wait();
  // 500 + 11 for the first day - 211 - 100 = 200.
  EXPECT_EQ(getProperty(role(), PropActor::P_YB), 200) << "it is still the same evening";
  skipTime(8 * 3600);  // and here
  wait(1);
  // The second day pays 26 and the third 100 x 10 % = 10, together 36.
  EXPECT_EQ(getProperty(role(), PropActor::P_YB), 236);
}

TEST_F(LuckyBag, OpensAtTodaysBag) {
  enterGame();
  skipTime(5 * 86400);
  wait(1);
  openActivity(BAGS);
  EXPECT_TRUE(has("第七天/../today"));
}

/// Nobody sees a tip while the world is still loading.
TEST_F(LuckyBag, WhoComesBackIsToldOfTheShare) {
  activity(BAGS).progress = *pv::jsonDecode(R"({"condt_arry": [1000]})");
  enterGame();
  waitFor("先前花的元宝，福袋返还100");
  EXPECT_EQ(mailsOf(role()).front().title, "返还100元宝");
  EXPECT_EQ(getProperty(role(), PropActor::P_YB), 100);
}

TEST_F(LuckyBag, WhatAnOlderSaveHasPaidDoesNotComeBackAgain) {
  // paidDays 1 settles the 1000, so just the 200 pays: 12 percent is 24.
  activity(BAGS).progress = *pv::jsonDecode(R"({"condt_arry": [1000, 200], "paidDays": 1})");
  enterGame();
  waitFor("先前花的元宝，福袋返还24");
}
