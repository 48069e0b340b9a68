// The server's side of all activities, at wire level.
#include "ActivityTest.h"
#include "engine/core/Clock.h"
#include "rules/Mails.h"
#include "schema/remote/player.h"

using Proto::Game::IPlayerProxy;

namespace {

constexpr int SPENDING = 2001, JADE = 20049, A_DAY = 86400;
const char* const EARNED = R"({"condt":500})";

struct ActivityClaims : ActivityTest {
  static bool claim(OtherPlayer& player, const std::string& what) {
    try {
      player.call(IPlayerProxy::getActiveReward{.activeCode = SPENDING, .jsonStr = what});
      return true;
    } catch (const standin::Refusal&) {
      return false;
    }
  }
};

}  // namespace

TEST_F(ActivityClaims, PayEachRoleOnceWhatItHasEarned) {
  OtherPlayer& stone = join("石头");
  for (const char* what : {"", "x", "500", "[500]", R"({"condt":1000})", R"({"condt":"500"})",
                           R"({"condt":100})", R"({"condt":null})"})
    EXPECT_FALSE(claim(stone, what)) << what;
  for (OtherPlayer* each : {&stone, &join("木头")}) {
    EXPECT_TRUE(claim(*each, EARNED));
    EXPECT_FALSE(claim(*each, EARNED));
    EXPECT_EQ(standin::bagOf(each->role()).count(JADE), 5);
  }
  activity(SPENDING).endDt = pv::Clock::now();
  EXPECT_FALSE(claim(join("来迟"), EARNED));
}

TEST_F(ActivityClaims, CountWhatIsSpent) {
  constexpr int PACKAGES = 2012, TOPLIST = 4058;
  standin::Role& stone = join("石头").role();
  give(stone, {standin::ingots(400)});
  take(stone, {standin::ingots(400)});
  const pv::Json tiers = progressOf(stone, activity(SPENDING)),
                 packages = progressOf(stone, activity(PACKAGES));
  EXPECT_EQ(tiers["num"], pv::Json(1020));
  EXPECT_EQ(tiers["canGet"], pv::Json(pv::Json::List({500, 1000})));
  EXPECT_EQ(packages["data"].at(0)["num"], pv::Json(460));
  EXPECT_EQ(packages["num"], pv::Json(4)) << "one for each 100";
  const pv::Json toplist = progressOf(stone, activity(TOPLIST));
  EXPECT_EQ(toplist["num"], pv::Json(1600));
  EXPECT_TRUE(toplist["hrc_get"].isNull()) << "it pays at its end";
}

TEST_F(ActivityClaims, AToplistPaysItsPlacesOnceAtItsEnd) {
  constexpr int SPENDERS = 4058, POWER = 4006, KILLS = 2016;
  standin::Role& stone = join("石头").role();
  standin::Role& wood = newRole("木头");
  const auto letters = [](standin::Role& role, const std::string& title) {
    return std::ranges::count(standin::mailsOf(role), title, &standin::Mail::title);
  };
  for (const int code : {SPENDERS, POWER, KILLS}) activity(code).endDt = pv::Clock::now() + 60;
  wait(2);
  saveProgress(stone, activity(SPENDERS), pv::Json().set("num", 99999));
  saveProgress(wood, activity(KILLS), pv::Json().set("num", 99));
  saveProgress(demoRole(), activity(SPENDERS), pv::Json().set("num", 88888));
  EXPECT_EQ(letters(stone, "消费榜奖励"), 0);
  skipTime(60);
  wait(2);
  EXPECT_EQ(letters(stone, "消费榜奖励"), 1);
  EXPECT_EQ(letters(wood, "消费榜奖励"), 0) << "he has spent too little";
  const auto second = std::ranges::find(standin::mailsOf(demoRole()), "消费榜奖励", &standin::Mail::title);
  EXPECT_EQ(second->text, "你在消费榜上名列第2，奖励随信送到。");
  EXPECT_EQ(letters(wood, "首领榜奖励"), 1) << "though he is offline";
  EXPECT_EQ(letters(demoRole(), "修为榜奖励"), 1);
  skipTime(A_DAY);
  wait(2);
  EXPECT_EQ(letters(stone, "消费榜奖励"), 1);
}

TEST_F(ActivityClaims, ANewDayBeginsOnce) {
  join("石头");
  int days = 0;
  server().listen([&](standin::Role&, const standin::DayBegun&) { ++days; });
  skipTime(A_DAY);
  wait(5);
  EXPECT_EQ(days, 1);
}

/// A restart moves the times on.
TEST_F(ActivityClaims, CountUntilTheActivityHasEnded) {
  OtherPlayer& stone = join("石头");
  standin::Activity& spending = activity(SPENDING);
  spending.endDt = pv::Clock::now() + 60;
  EXPECT_TRUE(claim(stone, EARNED));
  spending.startDt = pv::Clock::now();
  spending.endDt += A_DAY;
  EXPECT_FALSE(claim(stone, EARNED));
  skipTime(60);
  spending.startDt = pv::Clock::now();
  EXPECT_TRUE(claim(stone, EARNED));
}
