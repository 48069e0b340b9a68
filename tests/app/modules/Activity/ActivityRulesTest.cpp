// The server's side of all activities, at wire level.
#include "ActivityTest.h"
#include "engine/core/Clock.h"
#include "rules/Mails.h"
#include "rules/Ranks.h"
#include "schema/binary/mail.h"
#include "schema/remote/player.h"

using Proto::Game::IPlayerProxy;

namespace {

constexpr int SPENDING = 2001, JADE = 20049, INGOT = 30310007, A_DAY = 86400;
const char* const EARNED = R"({"condt":500})";

struct ActivityClaims : ActivityTest {
  // Turns a refusal into false. Any other exception passes through and fails the test, so false
  // means that the server has said no.
  static bool claim(OtherPlayer& player, const std::string& what, int code = SPENDING) {
    try {
      player.call(IPlayerProxy::getActiveReward{.activeCode = code, .jsonStr = what});
      return true;
    } catch (const standin::Refusal&) {
      return false;
    }
  }
  // Times are in seconds. The wait after the jump gives the server time to act on what has fallen
  // due.
  void playUntil(std::int64_t time) {
    skipTime(static_cast<double>(time - pv::Clock::now()));
    wait(2);
  }
  static std::ptrdiff_t letters(standin::Role& role, const std::string& title) {
    return std::ranges::count(standin::mailsOf(role), title, &standin::Mail::title);
  }
};

}  // namespace

// Bad claims come first: broken JSON, values that are no object, a tier not yet reached, a number
// sent as text, a tier that does not exist, and null. None of them may use up the good claim that
// the same role makes afterwards.
TEST_F(ActivityClaims, PayEachRoleOnceWhatItHasEarned) {
  OtherPlayer& stone = join("石头");
  for (const char* what : {"", "x", "500", "[500]", R"({"condt":1000})", R"({"condt":"500"})",
                           R"({"condt":100})", R"({"condt":null})"})
    EXPECT_FALSE(claim(stone, what)) << what;
  for (OtherPlayer* each : {&stone, &join("木头")}) {
    EXPECT_TRUE(claim(*each, EARNED));
    EXPECT_FALSE(claim(*each, EARNED));
    // Still the five of one payment, after the refused second claim.
    EXPECT_EQ(standin::bagOf(each->role()).count(JADE), 5);
  }
  // The end itself no longer belongs to the activity: with endDt at this very moment, even a role
  // that has earned the tier is refused.
  activity(SPENDING).endDt = pv::Clock::now();
  EXPECT_FALSE(claim(join("来迟"), EARNED));
}

TEST_F(ActivityClaims, CountWhatIsSpent) {
  constexpr int PACKAGES = 2012, TOPLIST = 4058;
  standin::Role& stone = join("石头").role();
  // Giving and then taking shows that the taking alone counts. Every sum below grows by 400, not
  // by 800.
  give(stone, {standin::ingots(400)});
  take(stone, {standin::ingots(400)});
  const pv::Json tiers = progressOf(stone, activity(SPENDING)),
                 packages = progressOf(stone, activity(PACKAGES));
  // The sample begins with 620 spent, and 620 + 400 = 1020. That passes the tiers of 500 and 1000,
  // which both become claimable.
  EXPECT_EQ(tiers["num"], pv::Json(1020));
  EXPECT_EQ(tiers["canGet"], pv::Json(pv::Json::List({500, 1000})));
  EXPECT_EQ(packages["data"].at(0)["num"], pv::Json(460));
  EXPECT_EQ(packages["num"], pv::Json(4)) << "one for each 100";
  const pv::Json toplist = progressOf(stone, activity(TOPLIST));
  EXPECT_EQ(toplist["num"], pv::Json(1600));
  EXPECT_TRUE(toplist["hrc_get"].isNull()) << "it pays at its end";
}

TEST_F(ActivityClaims, AToplistPaysItsPlacesOnceAtItsEnd) {
  constexpr int SPENDERS = 4058, KILLS = 2016;
  standin::Role& stone = join("石头").role();
  standin::Role& wood = newRole("木头");
  // Progress is written straight to the roles to fix the places: 99999 puts one first and 88888
  // the demo role second. The third role never joins, so its prize for the other toplist has to
  // reach someone offline.
  saveProgress(stone, activity(SPENDERS), pv::Json().set("num", 99999));
  saveProgress(wood, activity(KILLS), pv::Json().set("num", 99));
  saveProgress(demoRole(), activity(SPENDERS), pv::Json().set("num", 88888));
  // A minute before the end no letter may be there yet. This tells a payment at the end from one
  // that comes with any passing of time.
  playUntil(activity(SPENDERS).endDt - 60);
  EXPECT_EQ(letters(stone, "消费榜奖励"), 0);
  playUntil(activity(SPENDERS).endDt);
  EXPECT_EQ(letters(stone, "消费榜奖励"), 1);
  EXPECT_EQ(letters(wood, "消费榜奖励"), 0) << "he has spent too little";
  const auto second = std::ranges::find(standin::mailsOf(demoRole()), "消费榜奖励", &standin::Mail::title);
  EXPECT_EQ(second->text, "你在消费榜上名列第2，奖励随信送到。");
  EXPECT_EQ(letters(wood, "首领榜奖励"), 1) << "though he is offline";
  EXPECT_EQ(letters(demoRole(), "修为榜奖励"), 1);
  // Another day passes to see that the finished toplist does not pay again.
  playUntil(pv::Clock::now() + A_DAY);
  EXPECT_EQ(letters(stone, "消费榜奖励"), 1);
}

TEST_F(ActivityClaims, AmongEqualsTheEarlierOneIsAhead) {
  // The one who is to lose is created first. If ties went by the order of creation, the test would
  // fail.
  standin::Role &wood = newRole("木头"), &stone = newRole("石头");
  for (standin::Role* each : {&stone, &wood}) {
    give(*each, {standin::ingots(90'000)});
    take(*each, {standin::ingots(90'000)});
    standin::raiseToLevel(*each, 60);
    setProperty(*each, standin::PropertyIndex::P_FIGHT_VALUE, 9'000'000);
    // Both reach the same values, but a minute apart; that minute is the sole thing that decides
    // between them.
    skipTime(60);
  }
  for (const RankKind ranking : {RankKind::RANK_POWER, RankKind::RANK_LEVEL}) {
    EXPECT_EQ(standin::rankOf(stone, ranking)->rank, 1);
    EXPECT_EQ(standin::rankOf(wood, ranking)->rank, 2);
  }
  playUntil(activity(4058).endDt);
  const auto letter = std::ranges::find(standin::mailsOf(stone), "消费榜奖励", &standin::Mail::title);
  EXPECT_EQ(letter->text, "你在消费榜上名列第1，奖励随信送到。");
}

TEST_F(ActivityClaims, WhatIsOwedAtTheEndComesByMail) {
  constexpr int GROUP_BUY = 2039;
  OtherPlayer& stone = join("石头");
  standin::Role& role = stone.role();
  give(role, {standin::ingots(2000)});
  // Joins the group purchase and then leaves, so that whatever is owed for it can come by mail
  // alone.
  stone.call(IPlayerProxy::getActiveReward{.activeCode = GROUP_BUY, .jsonStr = R"({"index":0})"});
  stone.leave();
  playUntil(activity(SPENDING).endDt - 3600);
  // Spent while offline, within the last hour of the activity. Nobody is there to claim it, and
  // the day that follows carries the clock past the end.
  take(role, {standin::ingots(1000)});
  playUntil(pv::Clock::now() + A_DAY);
  for (const char* sender : {"累计消费", "方格寻宝", "福袋返利", "跨服团购"})
    EXPECT_EQ(std::ranges::count_if(
                  standin::mailsOf(role),
                  [&](const standin::Mail& mail) { return mail.sender == sender && !mail.items.empty(); }),
              1)
        << sender;

  // The purse is read before the mails are emptied. Sum up the ingots in all mails first, then
  // claim them together: the purse must grow by exactly that sum.
  const auto before = role.actor.YB;
  std::int64_t sent = 0;
  for (const standin::Mail& mail : standin::mailsOf(role))
    for (const auto& [id, count] : mail.items) sent += id == INGOT ? count : 0;
  join(role).send(Protos::ClientGetAllMailItem{});
  // Without this, the next check would also hold if no mail had any ingots.
  EXPECT_GT(sent, 0);
  EXPECT_EQ(role.actor.YB, before + sent);
}

TEST_F(ActivityClaims, ANewDayBeginsOnce) {
  join("石头");
  int days = 0;
  // Listens from after the join, so that nothing the join itself sets off is counted. The five
  // seconds after the jump give a second beginning time to show up.
  server().listen([&](standin::Role&, const standin::DayBegun&) { ++days; });
  skipTime(A_DAY);
  wait(5);
  EXPECT_EQ(days, 1);
}

/// The clock is set back, and midnight comes a second time.
TEST_F(ActivityClaims, NothingIsPaidTwiceInTheSameNight) {
  standin::Role& stone = newRole("石头");
  give(stone, {standin::ingots(90'000)});
  take(stone, {standin::ingots(90'000)});
  playUntil(activity(4058).endDt);
  // Back to an evening before the end. The toplist runs again, as the check below confirms, and
  // reaches its end a second time with its prize already sent.
  pv::Clock::setByHand("2020-01-06 20:00:00", "UTC");
  wait(2);
  EXPECT_TRUE(activity(4058).isRunning());
  playUntil(activity(4058).endDt);
  EXPECT_EQ(letters(stone, "消费榜奖励"), 1);
}

TEST_F(ActivityClaims, AGiftOfTheDayIsNotPaidAgainWhenTheClockIsSetBack) {
  constexpr int MEAL = Define::number(Proto::Public::EActiveType::EActiveTypeGiveStrength), CARD = 3183;
  OtherPlayer& stone = join("石头");
  // The rows build on each other, so their order matters. After 3 January a step back to the 2nd
  // pays nothing, nor does the return to the 3rd. From the 4th back to the 2nd is two days, which
  // is taken for a corrected clock and pays again; so is the jump back to December.
  const struct {
    const char* time;
    bool isPaid;
  } days[] = {{"2020-01-03 12:00:00", true}, {"2020-01-02 12:00:00", false}, {"2020-01-03 13:00:00", false},
              {"2020-01-04 12:00:00", true}, {"2020-01-02 12:00:00", true},  // the clock was wrong by days
              {"2019-12-20 12:00:00", true}};                                // and by weeks
  for (const auto& [time, isPaid] : days) {
    pv::Clock::setByHand(time, "UTC");
    wait(2);
    for (const int gift : {MEAL, CARD}) EXPECT_EQ(claim(stone, "{}", gift), isPaid) << time << " " << gift;
  }
}

TEST_F(ActivityClaims, EachWeekBeginsAnewWithWhatLasts) {
  standin::Role& stone = newRole("石头");
  struct Case {
    int code;
    const char *before, *after;
  };
  // Claimed tiers and unused eggs outlast the week, while the count of 3143 starts at 0. In 3144
  // one record does both: lk_ft is cleared and credit stays at 30.
  const Case cases[] = {{2023, R"({"hadGet": [1]})", R"({"hadGet": [1]})"},
                        {3141, R"({"num": 3, "consume": 50})", R"({"num": 3, "consume": 50})"},
                        {3143, R"({"num": 5})", R"({"num": 0})"},
                        {3144, R"({"lk_ft": 2, "credit": 30})", R"({"lk_ft": 0, "credit": 30})"}};
  for (const auto& [code, before, after] : cases)
    saveProgress(stone, activity(code), *pv::jsonDecode(before));
  playUntil(activity(SPENDING).endDt);
  for (const auto& [code, before, after] : cases) {
    const pv::Json expected = *pv::jsonDecode(after);
    // Compares just the keys named in `after`; the server may add others.
    for (const auto& [key, value] : expected.record())
      EXPECT_EQ(progressOf(stone, activity(code))[key], value) << code << " " << key;
  }
}

/// Summer time begins within the week.
TEST_F(ActivityClaims, DaysBeginAtMidnightWhateverTheirLength) {
  // The clock is set before the server below is made, because the fixture's own server took its
  // dates from another clock. In this zone the Sunday, 29 March, has 23 hours: midnight of Friday
  // plus 3 × 86400 seconds is 01:00 on Monday, so an end found by adding fixed days would miss
  // midnight.
  pv::Clock::setByHand("2020-03-27 20:00:00", "CET-1CEST,M3.5.0,M10.5.0/3");
  standin::GameServer server({.inMemory = true});
  for (const standin::Activity& each : standin::activitiesOf(server))
    if (!each.file.empty()) EXPECT_EQ(pv::Clock::calendar(each.endDt).hour, 0) << each.name;
}
