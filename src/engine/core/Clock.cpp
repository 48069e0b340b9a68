/*
 * Supplies wall time and steady time, read from the system or, once the clock is set by hand, from
 * numbers in the engine state that `advance` moves. `Clock::now` and `Deadline` build on these two
 * readings, so they follow the switch as well. The calendar conversions depend on the time zone of
 * the process instead, which setting the clock by hand replaces.
 */
#include "engine/core/Clock.h"

#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <ctime>

#include "engine/core/Base.h"
#include "engine/core/Runtime.h"

namespace pv {
namespace {

struct State {
  bool byHand = false;
  double milliseconds = 0;
  double steady = 1000;  // never 0, which callers may use for "not yet"
};

}  // namespace

double millisecondNow() {
  const auto& state = engineState<State>();
  if (state.byHand) return state.milliseconds;
  return std::chrono::duration<double, std::milli>(std::chrono::system_clock::now().time_since_epoch())
      .count();
}

double steadyMilliseconds() {
  const auto& state = engineState<State>();
  if (state.byHand) return state.steady;
  // Unlike std::chrono::steady_clock, this one counts the time of a suspend.
  timespec time{};
  clock_gettime(CLOCK_BOOTTIME, &time);
  return static_cast<double>(time.tv_sec) * 1000 + static_cast<double>(time.tv_nsec) / 1e6;
}

std::int64_t Deadline::secondsLeft() const {
  // Adding 999 before the integer division rounds up: 1500 ms left gives 2499 / 1000 = 2, 1 ms
  // gives 1, and exactly 0 gives 0. The maximum keeps a past end at 0.
  return std::max<std::int64_t>(0, std::llround(end_ - steadyMilliseconds()) + 999) / 1000;
}

// Rounds down rather than towards zero, so half a second before 1970 is second -1.
std::int64_t Clock::now() { return static_cast<std::int64_t>(std::floor(millisecondNow() / 1000)); }

Clock::Calendar Clock::calendar(std::int64_t seconds) {
  const std::time_t time = seconds;
  std::tm tm{};
  localtime_r(&time, &tm);
  // `tm` counts years from 1900, and months, weekdays and days of the year from 0; `seconds`
  // reverses the first two.
  return {tm.tm_year + 1900, tm.tm_mon + 1, tm.tm_mday,     tm.tm_hour,
          tm.tm_min,         tm.tm_sec,     tm.tm_wday + 1, tm.tm_yday + 1};
}

std::int64_t Clock::seconds(const Calendar& calendar) {
  std::tm tm{};
  tm.tm_year = calendar.year - 1900;
  tm.tm_mon = calendar.month - 1;
  tm.tm_mday = calendar.day;
  tm.tm_hour = calendar.hour;
  tm.tm_min = calendar.min;
  tm.tm_sec = calendar.sec;
  tm.tm_isdst = -1;  // the conversion decides
  return std::mktime(&tm);
}

void Clock::setByHand(const std::string& time, const std::string& zone) {
  // The zone comes first, because `seconds(c)` below converts with `mktime`, which uses it.
  setenv("TZ", zone.c_str(), 1);
  tzset();
  Calendar c;
  if (std::sscanf(time.c_str(), "%d-%d-%d %d:%d:%d", &c.year, &c.month, &c.day, &c.hour, &c.min, &c.sec) != 6)
    throw Error("not a time: " + time);
  auto& state = engineState<State>();
  state.byHand = true;
  state.milliseconds = static_cast<double>(seconds(c)) * 1000;
}

void Clock::advance(double seconds) {
  // Both times move by the same amount, so deadlines run along with the wall clock. The readings
  // ignore these numbers until `byHand` is set.
  auto& state = engineState<State>();
  state.milliseconds += seconds * 1000;
  state.steady += seconds * 1000;
}

}  // namespace pv
