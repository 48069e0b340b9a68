// Countdowns. They go by the clock, so they are right again after the app has slept.
#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

namespace CountDownUtil {

using Id = std::int64_t;
inline constexpr std::int64_t WITHOUT_END = INT64_MAX;

/// Milliseconds.
struct Params {
  std::int64_t total = WITHOUT_END;
  std::int64_t interval = 1000;
  /// Also called at the end, with the total.
  std::function<void(std::int64_t elapsed, Id id)> onTick = {};
  std::function<void()> onEnd = {};
};
/// The id is above 0, and the countdown may be stopped from within its own calls.
Id startNew(Params params);
void stop(Id id);
void clear();

/// "hh:mm:ss" or "mm:ss": the first unit carries what is above it.
std::string formatTime(std::int64_t milliseconds, std::string_view format);

/// A countdown in seconds that ends with its owner.
class SecondClock {
 public:
  SecondClock() = default;
  SecondClock(const SecondClock&) = delete;
  SecondClock& operator=(const SecondClock&) = delete;
  ~SecondClock() { stop(); }

  void start(std::int64_t seconds, std::function<void(std::int64_t left)> onTick,
             std::function<void()> onEnd = {});
  void stop();

 private:
  Id id_ = 0;
};

}  // namespace CountDownUtil
