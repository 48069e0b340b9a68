#include "ServerTime.h"

#include <algorithm>
#include <chrono>
#include <vector>

#include "app/gamedefine/server/RuleDef.h"
#include "engine/core/Clock.h"

namespace standin {
namespace {

/// Seconds. Lets 60 frames of 1/60 s make up one second in spite of rounding.
constexpr double TOLERANCE = 0.001;

/// A clock that is set back must not stop the timers, and the saves with them.
double now() { return pv::steadyMilliseconds() / 1000; }

}  // namespace

std::uint32_t shortTime() { return static_cast<std::uint32_t>(pv::Clock::now() - Define::START_OF_2010); }

int today() { return dayOf(shortTime()); }

bool isNewDay(std::int64_t day, std::int64_t now) { return day < now || day > now + 1; }

int dayOf(std::uint32_t time) {
  using namespace std::chrono;
  const auto date = pv::Clock::calendar(Define::START_OF_2010 + time);
  const sys_days day = year{date.year} / date.month / date.day;
  return static_cast<int>((day - sys_days{2010y / January / 1}).count());
}

std::int64_t midnight(int day) { return pv::Clock::seconds({.year = 2010, .day = day + 1}); }

std::uint32_t countRounds(std::uint32_t& from, std::uint32_t until, std::uint32_t seconds) {
  from = std::min(from, until);
  const std::uint32_t rounds = (until - from) / seconds;
  from += rounds * seconds;
  return rounds;
}

Timers::Id Timers::add(Timer timer) {
  const double due = now() + timer.seconds;
  entries_.emplace(++last_, Entry{std::move(timer), due});
  return last_;
}

void Timers::cancel(Id id) { entries_.erase(id); }

void Timers::cancelAllOf(std::int64_t owner) {
  std::erase_if(entries_, [&](const auto& entry) { return entry.second.timer.owner == owner; });
}

void Timers::tick() {
  const double time = now();
  std::vector<std::pair<double, Id>> due;
  for (const auto& [id, entry] : entries_)
    if (entry.due <= time + TOLERANCE) due.emplace_back(entry.due, id);
  std::sort(due.begin(), due.end());
  for (const auto& [moment, id] : due) {
    const auto entry = entries_.find(id);
    if (entry == entries_.end()) continue;
    Timer& timer = entry->second.timer;
    auto call = std::move(timer.call);  // which may cancel the timer
    if (timer.repeats)
      entry->second.due = (moment + timer.seconds > time ? moment : time) + timer.seconds;
    else
      entries_.erase(entry);
    call();
    // What the call has noted for the next time is kept with it.
    if (const auto repeated = entries_.find(id); repeated != entries_.end())
      repeated->second.timer.call = std::move(call);
  }
}

}  // namespace standin
