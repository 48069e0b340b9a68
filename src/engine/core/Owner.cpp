/*
 * Binds timers and callbacks to a lifetime that their owner can end. Each way of starting a timer
 * goes through `addTimer`, which wraps the call in `Owned` and notes the timer's id in the
 * lifetime. Cancelling then works twice over: it unschedules the noted ids and raises a count that
 * makes earlier `Owned` callbacks do nothing.
 */
#include "engine/core/Owner.h"

#include "engine/core/App.h"
#include "engine/core/Clock.h"

namespace pv {

Timer& Timer::operator=(Timer&& other) noexcept {
  // Taking the id before `stop` lets a timer be assigned to itself without being stopped.
  const Timers::Id next = std::exchange(other.id_, 0);
  stop();
  id_ = next;
  return *this;
}

void Timer::stop() {
  if (id_ != 0 && App::exists()) Timers::unschedule(std::exchange(id_, 0));
}

bool Timer::isRunning() const { return Timers::isScheduled(id_); }

void Lifetime::end() {
  owner_ = nullptr;
  cancel();
}

void Lifetime::cancel() {
  // Callbacks are not listed anywhere; each compares this count with the one it was made under, so
  // one made at 0 is dead from 1 on.
  ++cancellations_;
  for (const Entry& entry : std::exchange(timers_, {})) Timer(entry.id).stop();
}

// `owner_` is null after `end`, so check the cancellation count first, as `Owned` does.
std::shared_ptr<const void> Lifetime::holdOwner() const { return owner_->holdDuringCallback(); }

Owner::~Owner() { Owner::cancelAll(); }

void Owner::cancelAll() {
  // `life_` is cleared first, so work started from here on gets a new lifetime. Old callbacks
  // share the ended one and can still query it.
  if (const auto life = std::exchange(life_, nullptr)) life->end();
}

Lifetime::Ptr Owner::lifetimeOfNewWork() {
  if (!life_) life_ = std::make_shared<Lifetime>(*this);
  return life_;
}

void Owner::updateTimersPaused() {
  if (!life_) return;
  for (const auto& [id, pauses] : life_->timers_)
    if (pauses) Timers::setPaused(id, timersPaused());
}

Timer Owner::addTimer(std::function<void(Timers::Id)> call, double seconds, bool pauses) {
  const Lifetime::Ptr life = lifetimeOfNewWork();
  // The id is known only once `schedule` returns, yet the callback needs it, so both share this
  // box.
  const auto id = std::make_shared<Timers::Id>();
  *id = Timers::schedule([id, call = Owned(life, std::move(call))] { call(*id); }, seconds,
                         pauses && timersPaused());
  // Forgets ended timers, or the list of a long-lived owner would keep growing.
  std::erase_if(life->timers_, [](const Lifetime::Entry& old) { return !Timers::isScheduled(old.id); });
  life->timers_.push_back({*id, pauses});
  return Timer(*id);
}

Timer Owner::schedule(std::function<void()> call, double seconds, int repeatCount) {
  auto counted = [call = std::move(call), left = repeatCount](Timers::Id id) mutable {
    // With a count of 3, `left` goes 2, 1, 0, and the third call unschedules before it runs. A
    // count of 0 never enters the branch, so it repeats without end.
    if (left > 0 && --left == 0) Timers::unschedule(id);
    if (call) call();
  };
  return addTimer(std::move(counted), seconds, /*pauses=*/true);
}

Timer Owner::scheduleOnce(double seconds, std::function<void()> call) {
  return schedule(std::move(call), seconds, 1);
}

Timer Owner::onNextFrame(std::function<void()> call) {
  auto once = [call = std::move(call)](Timers::Id id) {
    Timers::unschedule(id);
    if (call) call();
  };
  return addTimer(std::move(once), 0, /*pauses=*/false);
}

Timer Owner::countDown(std::int64_t seconds, std::function<void(std::int64_t)> onTick,
                       std::function<void()> onEnd) {
  // The seconds often come from the server.
  seconds = std::clamp<std::int64_t>(seconds, 0, INT64_MAX / 1000);
  const auto tick = [seconds, onTick = std::move(onTick)](std::int64_t elapsed) {
    if (onTick) onTick(seconds - elapsed / 1000);
  };
  return countDown({.total = seconds * 1000, .onTick = tick, .onEnd = std::move(onEnd)});
}

Timer Owner::countDown(CountDown params) {
  // An interval of 0 would divide by zero in the remainder below.
  params.interval = std::max<std::int64_t>(params.interval, 1);
  auto check = [params = std::move(params), begun = steadyMilliseconds(),
                reported = std::int64_t{0}](Timers::Id id) mutable {
    const std::int64_t clock = std::llround(steadyMilliseconds() - begun);
    const bool over = clock >= params.total;
    // Rounds down to a whole interval: at 5200 ms with interval 1000 it reports 5000, in one tick
    // even if the last was 1000. `over` bypasses the comparison below, so a total of 0 still gets
    // its final tick.
    const std::int64_t elapsed = over ? params.total : clock - clock % params.interval;
    if (!over && elapsed <= reported) return;
    reported = elapsed;
    if (params.onTick) guard([&] { params.onTick(elapsed); });
    // The tick may have stopped the count-down, or ended its owner.
    if (!over || !Timers::isScheduled(id)) return;
    Timers::unschedule(id);
    if (params.onEnd) params.onEnd();
  };
  return addTimer(std::move(check), 0, /*pauses=*/false);
}

}  // namespace pv
