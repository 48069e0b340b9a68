// Wall time, time zone and calendar. Tests set the clock by hand; then it moves only with the frames.
#pragma once

#include <cstdint>
#include <string>

namespace pv {

/// Milliseconds since 1970-01-01 00:00 UTC, with a fraction.
double millisecondNow();
/// Milliseconds from an arbitrary start, for measuring durations. Setting the device's clock does not change
/// it, and it runs on while the device sleeps.
double steadyMilliseconds();

/// The end of a wait. It comes on time, also when the device sleeps meanwhile.
class Deadline {
 public:
  Deadline() = default;  // over
  explicit Deadline(std::int64_t seconds)
      : end_(steadyMilliseconds() + 1000 * static_cast<double>(seconds)) {}
  /// The second that has begun counts.
  std::int64_t secondsLeft() const;

 private:
  double end_ = 0;
};

namespace Clock {

/// Whole seconds since 1970-01-01 00:00 UTC.
std::int64_t now();

struct Calendar {
  int year = 1970, month = 1, day = 1, hour = 0, min = 0, sec = 0;
  int wday = 5;  // 1 is Sunday
  int yday = 1;
  bool operator==(const Calendar&) const = default;
};
/// Convert to and from local time. `seconds` normalises fields out of range: day 32 is a day of the next
/// month.
Calendar calendar(std::int64_t seconds);
std::int64_t seconds(const Calendar& calendar);

/// Stops the clock at "YYYY-MM-DD hh:mm:ss" of the zone; from then on `advance` moves it. The steady time
/// stops too, but does not jump when this is called again.
void setByHand(const std::string& time, const std::string& zone);
void advance(double seconds);

}  // namespace Clock
}  // namespace pv
