// The server's clock follows `pv::Clock`, and its timers the steady time. Tests move both by hand.
#pragma once

#include <algorithm>
#include <cstdint>
#include <functional>
#include <map>

namespace standin {

/// Seconds since the start of 2010 at UTC+8, as times are sent to the client.
std::uint32_t shortTime();
/// The number of the current day. Store it beside a daily counter, and reset the counter on a new day.
int today();
/// Whether a counter of that day begins anew. One of tomorrow goes on, since a flight to the west or a clock
/// that is set back gives nothing twice. One of a later day comes from a wrong clock, and nobody waits for
/// it. `now` is the current day, for what does not begin at midnight.
bool isNewDay(std::int64_t day, std::int64_t now = today());
/// The number of the day to which a `shortTime` belongs.
int dayOf(std::uint32_t time);
/// When a day begins, in seconds since 1970: at local midnight, as on the players' screens.
std::int64_t midnight(int day = today());

// A saved time may lie far ahead, since the clock has been set back. Nobody waits until it gets there again,
// so read such times with these three.

/// When something has last happened; 0, as if it never had, for a time that lies ahead.
template <class Time>
Time pastTime(Time time, Time now = shortTime()) {
  return time > now ? 0 : time;
}
/// When something ends that takes so many seconds, and so can't end later than if it began now.
template <class Time>
Time endWithin(Time end, std::int64_t seconds, Time now = shortTime()) {
  return std::min(end, now + static_cast<Time>(seconds));
}
/// Counts the whole rounds from a saved time until another, and moves the saved one on by them. One that lies
/// ahead begins anew.
std::uint32_t countRounds(std::uint32_t& from, std::uint32_t until, std::uint32_t seconds);

/// Timers that neither a restart of the client nor a change of the clock touches. They are not saved.
class Timers {
 public:
  using Id = std::int64_t;
  struct Timer {
    std::function<void()> call;
    double seconds = 0;
    bool repeats = false;    // after a jump of the clock it is called once, not for every interval
    std::int64_t owner = 0;  // a role's id; 0: the server
  };

  Id add(Timer timer);
  /// Unknown ids are ignored.
  void cancel(Id id);
  void cancelAllOf(std::int64_t owner);
  /// Calls the timers that are due, the earliest first. Those that they add wait for the next tick.
  void tick();

 private:
  struct Entry {
    Timer timer;
    double due;
  };
  std::map<Id, Entry> entries_;
  Id last_ = 0;
};

}  // namespace standin
