/*
 * Checks the small helpers for text, dates, countdowns, the server's clock and short amounts,
 * mostly at their edges. Tests that depend on time create a Headless with a clock and, where dates
 * matter, a zone of their own; run() and Clock::advance() then move that clock, so the results do
 * not depend on the machine.
 */
#include <gtest/gtest.h>

#include "Headless.h"
#include "app/common/CountDownUtil.h"
#include "app/common/Date.h"
#include "app/common/GlobalUtil.h"
#include "app/common/HtmlUtil.h"
#include "app/common/StringUtil.h"
#include "app/common/TimeUtil.h"
#include "app/gamebase/mvc/Listener.h"
#include "app/modules/Public/Cache/ServerTimeCache.h"

// A format that does not fit its arguments must not fail: a missing argument gives nothing, one
// too many is ignored, text under %d is shown as it is, and an unknown or lone % stays in place.
TEST(Common, FormatsSurviveEveryText) {
  EXPECT_EQ(formatText("%s有%d个，%02d:%02d，%.1f%%", "包裹", 3, 5, 12, 7.25), "包裹有3个，05:12，7.2%");
  EXPECT_EQ(formatText("%s和%s", "一"), "一和");
  EXPECT_EQ(formatText("完", 1, 2), "完");
  EXPECT_EQ(formatText("%d级", "十"), "十级");
  EXPECT_EQ(formatText("50% 以上，%x，%", 1), "50% 以上，%x，%");
  EXPECT_EQ(formatText("%s", std::uint64_t{18446744073709551615U}), "18446744073709551615");
  // %d cuts 15.9 to 15 and does not round; widths and flags work as in printf.
  EXPECT_EQ(formatText("%d|%5s|%-3d|%+d", 15.9, "ab", 7, 2), "15|   ab|7  |+2");
  EXPECT_EQ(numberText(15.5) + " " + numberText(15) + " " + numberText(0.1 + 0.2), "15.5 15 0.3");
}

TEST(Common, PlayersCannotWriteMarkup) {
  const std::string name = "<btn onClick='x'/>\"阿谷\"";
  EXPECT_EQ(literal(name).find_first_of("<>'\""), std::string::npos);
  // What literal() replaces can be brought back, so the name is changed only on its way through
  // markup.
  EXPECT_EQ(StringUtil::unliteral(literal(name)), name);
  EXPECT_EQ(literal("好\n[系统] 送元宝"), "好 [系统] 送元宝") << "no line of his own";
  EXPECT_EQ(HtmlUtil::formatString("好", "#3ecb5a", 20, 1),
            "<font style={color='#3ecb5a',size=20,outline=1,flags=32}>好</font>");
}

TEST(Common, DatesInLocalTime) {
  // In this notation the sign is reversed: CST-8 is eight hours ahead of UTC, which is why second
  // 0 reads 08:00:00 below.
  pv::Headless app{{.clock = "2019-12-31 23:30:00", .zone = "CST-8"}};
  EXPECT_EQ(createDate().asString(), "2019-12-31 23:30:00");
  EXPECT_EQ(createDate(0).asString("hh:mm:ss"), "08:00:00");
  EXPECT_EQ(createDate(Date().toNextDate(pv::Clock::now()).toSecond()).asString("YY/MM/DD"), "20/01/01");
  // A day begins at midnight UTC.
  EXPECT_EQ(createDate(86399).ToDay(), 0);
  // Rounds down, not towards zero; a plain division of -1 by 86400 would give day 0.
  EXPECT_EQ(createDate(-1).ToDay(), -1);

  Date date;
  // A day past the end of its month runs on into the next: February 2019 has 28 days, so the 31st
  // becomes March 3rd.
  date.parse("2019-02-31 10:00:00");
  EXPECT_EQ(createDate(date.toSecond()).asString(), "2019-03-03 10:00:00");
  // A month 13, a text cut short, a sign inside a number and an empty text. parse() throws on
  // them, while getTimeByDateString() turns each into 0.
  for (const char* text : {"2019-13-01 00:00:00", "2019-02-0", "2019-02-+1 00:00:00", ""}) {
    EXPECT_THROW(date.parse(text), pv::Error) << text;
    EXPECT_EQ(GlobalUtil::getTimeByDateString(text), 0);
  }
  EXPECT_THROW(date.asString("MMM"), pv::Error);
}

TEST(Common, CountdownsGoByTheClock) {
  pv::Headless app;
  std::vector<std::string> shown;
  int ends = 0;
  pv::Owner owner;
  const auto show = [&](std::int64_t elapsed) {
    shown.push_back(CountDownUtil::formatTime(3500 - elapsed, "mm:ss"));
  };
  owner.countDown({.total = 3500, .onTick = show, .onEnd = [&] { ++ends; }});
  app.run(5);
  // Ticks come after 1, 2 and 3 seconds with 2500, 1500 and 500 left, cut to whole seconds, and a
  // last one at the end with 0. There is none at the beginning, which would have shown 00:03.
  EXPECT_EQ(shown, (std::vector<std::string>{"00:02", "00:01", "00:00", "00:00"}));
  EXPECT_EQ(ends, 1);

  // The phone slept for an hour: the frame is short, the clock is not.
  shown.clear();
  TimeUtil::newCountDown(owner, 7200, [&](const std::string& text) { shown.push_back(text); });
  // The hour passes without a frame and leads to one tick with the right remainder, not to one for
  // each second missed.
  pv::Clock::advance(3600);
  app.run(1.5);
  EXPECT_EQ(shown, (std::vector<std::string>{"1小时", "59分59秒"}));

  // Declared before it is assigned, because the callback stops the timer through this very
  // variable. One tick raises `ends` from 1 to 2, and none may follow the stop.
  pv::Timer clock;
  clock = owner.countDown(10, [&](std::int64_t) {
    clock.stop();
    ++ends;
  });
  app.run(3);
  EXPECT_EQ(ends, 2);
}

TEST(Common, TheServersClockRunsOnByItself) {
  struct Ear : Listener {
    void hear() { ++seconds; }
    int seconds = 0;
  };
  pv::Headless app{{.clock = "2026-05-01 00:00:00", .zone = "CST-8"}};
  auto& clock = Cache::serverTimeCache();
  EXPECT_EQ(clock.getServerTimeFormat(), "2026-05-01 00:00:00");  // not told yet: the device's own

  Ear ear;
  ear.listen(clock.seconds(), ServerTimeCache::SECOND, &Ear::hear);
  // The server counts from 2010-01-01 00:00 in this zone, which is 1262275200. Added to 315532800
  // that makes 1577808000, the first second of 2020.
  clock.startClock(315532800);
  EXPECT_EQ(clock.getServerTimeFormat(), "2020-01-01 00:00:00");
  app.run(2.5);
  EXPECT_EQ(clock.todayTime(), 2);
  EXPECT_EQ(ear.seconds, 2);
  // Takes full seconds: the end lies 60 after the start and 2 have gone by. An end of 0 gives 0
  // and nothing negative.
  EXPECT_EQ(GlobalUtil::getLeftTime(1577808060), 58);
  EXPECT_EQ(GlobalUtil::getLeftTime(0), 0);
  // This one takes the server's short count instead: 300 seconds before the start plus the 2 since
  // are 5 minutes 2.
  EXPECT_EQ(TimeUtil::getFormatOffsetTime(315532800 - 300), "5分2秒");

  clock.startClock(0);  // told anew, nothing of before is added
  EXPECT_EQ(clock.getServerTime(), 1262275200);
  // After clear() the ticks stop, so the ear stays at 2, and the time is the device's again.
  clock.clear();
  app.run(2);
  EXPECT_EQ(ear.seconds, 2);
  EXPECT_EQ(clock.getServerTime(), pv::Clock::now());
}

TEST(Common, AmountsAndSpansForNarrowPlaces) {
  // Amounts are cut, never rounded up: 129,999 is 12.9999 of the unit and shows as 12.9.
  // Shortening begins at 100,000 unless the second argument sets another limit.
  const struct {
    std::int64_t amount;
    const char* text;
  } amounts[] = {{99'999, "99999"},
                 {100'000, "10万"},
                 {129'999, "12.9万"},
                 {99'999'999, "9999.9万"},
                 {123'456'789, "1.2亿"}};
  for (const auto& coins : amounts) EXPECT_EQ(GlobalUtil::getCountLen(coins.amount), coins.text);
  EXPECT_EQ(GlobalUtil::getCountLen(23'456, 10'000), "2.3万");

  // Shows the largest unit and the one right below it, if that is not zero. So 3659 is just one
  // hour: its minutes are 0 and the 59 seconds are left out.
  const struct {
    std::int64_t seconds;
    const char* text;
  } spans[] = {{0, "0秒"},      {59, "59秒"},    {312, "5分12秒"},
               {3600, "1小时"}, {3659, "1小时"}, {273'600, "3天4小时"}};
  for (const auto& span : spans) EXPECT_EQ(TimeUtil::getFormatTime(span.seconds), span.text);

  EXPECT_FALSE(GlobalUtil::checkStrContainSymbol("汀上会A1"));
  EXPECT_TRUE(GlobalUtil::checkStrContainSymbol("汀上 会"));
}
