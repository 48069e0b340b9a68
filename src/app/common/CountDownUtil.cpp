#include "app/common/CountDownUtil.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <memory>
#include <utility>

#include "app/common/StringUtil.h"
#include "app/gamebase/Scheduler.h"
#include "engine/core/Clock.h"
#include "engine/core/Runtime.h"

namespace CountDownUtil {
namespace {

struct CountDown {
  Params params;
  double start = pv::steadyMilliseconds();
  Scheduler::Id ticks = 0, end = 0;
};

struct State {
  std::map<Id, std::shared_ptr<CountDown>> running;
  Id last = 0;
};

State& state() { return pv::moduleState<State>(); }

// Frames come a little early or late, which must not show the same second twice.
constexpr double A_FRAME = 34;

std::int64_t onTime(double clock, std::int64_t interval) {
  if (interval <= 0) return std::llround(clock);
  const double due = static_cast<double>(interval) * std::round(clock / static_cast<double>(interval));
  return std::llround(std::abs(due - clock) < A_FRAME ? due : clock);
}

void tick(Id id) {
  const auto found = state().running.find(id);
  if (found == state().running.end()) return;
  const auto countDown = found->second;  // a call may stop it
  const double clock = std::max(pv::steadyMilliseconds() - countDown->start, 0.0);
  const bool over = clock > static_cast<double>(countDown->params.total) - A_FRAME;
  const std::int64_t elapsed = over ? countDown->params.total : onTime(clock, countDown->params.interval);
  if (countDown->params.onTick) countDown->params.onTick(elapsed, id);
  if (!over || !state().running.count(id)) return;
  stop(id);
  if (countDown->params.onEnd) countDown->params.onEnd();
}

}  // namespace

Id startNew(Params params) {
  const Id id = ++state().last;
  const auto countDown = std::make_shared<CountDown>();
  countDown->params = std::move(params);
  state().running[id] = countDown;
  const auto seconds = [](std::int64_t milliseconds) { return static_cast<double>(milliseconds) / 1000; };
  countDown->ticks = Scheduler::schedule([id] { tick(id); }, seconds(countDown->params.interval));
  // The end need not fall on a tick.
  if (countDown->params.total != WITHOUT_END)
    countDown->end = Scheduler::scheduleOnce(seconds(countDown->params.total), [id] { tick(id); });
  return id;
}

void stop(Id id) {
  const auto found = state().running.find(id);
  if (found == state().running.end()) return;
  Scheduler::unschedule(found->second->ticks);
  Scheduler::unschedule(found->second->end);
  state().running.erase(found);
}

void clear() {
  while (!state().running.empty()) stop(state().running.begin()->first);
}

std::string formatTime(std::int64_t milliseconds, std::string_view format) {
  std::int64_t left = std::max<std::int64_t>(milliseconds, 0) / 1000;
  std::string out;
  for (std::size_t at = 0; at < format.size();) {
    const char letter = format[at];
    const std::int64_t unit = letter == 'h' ? 3600 : letter == 'm' ? 60 : letter == 's' ? 1 : 0;
    if (unit == 0) {
      out += format[at++];
      continue;
    }
    out += formatText("%02d", left / unit);
    left %= unit;
    at = std::min(format.find_first_not_of(letter, at), format.size());
  }
  return out;
}

void SecondClock::start(std::int64_t seconds, std::function<void(std::int64_t left)> onTick,
                        std::function<void()> onEnd) {
  stop();
  id_ = startNew({.total = seconds * 1000,
                  .onTick = [seconds, onTick](std::int64_t elapsed, Id) { onTick(seconds - elapsed / 1000); },
                  .onEnd = std::move(onEnd)});
}

void SecondClock::stop() { CountDownUtil::stop(std::exchange(id_, 0)); }

}  // namespace CountDownUtil
