/*
 * Keeps pending notices sorted by time and, in the Input phase, takes the due ones off the front
 * and displays or logs them.
 */
#include "engine/device/PVPushNotificationCenter.h"

#include <algorithm>
#include <cstdio>

#include "engine/core/App.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"

namespace pv {

PVPushNotificationCenter& PVPushNotificationCenter::getInstance() {
  return engineState<PVPushNotificationCenter>();
}

PVPushNotificationCenter::PVPushNotificationCenter() {
  Phases::add(Phases::Input, [this](double) { showDue(); });
  Phases::add(Phases::Purge, [this](double) { show_ = nullptr; });
}

void PVPushNotificationCenter::excuteNotificationHandle(bool loggedOut) {
  Log::journal("sdk", loggedOut ? "notifications: logged out" : "notifications: logged in");
  if (!loggedOut) notices_.clear();
}

void PVPushNotificationCenter::addLocalNotificationAtNextTime(const std::string& pushTime,
                                                              const std::string& text,
                                                              const std::string& week) {
  const std::int64_t now = Clock::now();
  // Starting from today's date, only the clock fields are overwritten. At 10:00 on a Sunday,
  // "9:59:00" for week "1" is past at `i` = 0 and is accepted at `i` = 7. If no weekday fits,
  // nothing is scheduled.
  auto day = Clock::calendar(now);
  if (std::sscanf(pushTime.c_str(), "%d:%d:%d", &day.hour, &day.min, &day.sec) != 3)
    throw Error("not a time: " + pushTime);
  // A week and a day: today's time may be over.
  for (int i = 0; i <= 7; ++i, ++day.day) {
    const std::int64_t time = Clock::seconds(day);
    const bool fits = week.empty() || week.find(std::to_string(Clock::calendar(time).wday)) != week.npos;
    if (time <= now || !fits) continue;
    // Looks for a strictly later notice, so that those with equal times stay in the order they
    // were added.
    const auto later =
        std::find_if(notices_.begin(), notices_.end(), [&](const Notice& n) { return n.time > time; });
    notices_.insert(later, {time, text});
    return;
  }
}

void PVPushNotificationCenter::showDue() {
  while (!notices_.empty() && notices_.front().time <= Clock::now()) {
    // The text is copied and the notice erased before the callback runs, so the callback may add
    // or clear notices.
    const std::string text = notices_.front().text;
    notices_.erase(notices_.begin());
    Log::journal("notification", text);
    if (const auto show = show_)
      show(text);
    else
      Log::line(text);
  }
}

}  // namespace pv
