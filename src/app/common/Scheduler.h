// Timers without an owner, for the frame and the managers, which live as long as the game. Features and
// widgets use the timers of `pv::Owner`. Times are in seconds; 0 means every frame.
#pragma once

#include <functional>

#include "engine/core/Timers.h"

namespace Scheduler {

using Id = pv::Timers::Id;
using Listener = std::function<void()>;

/// Calls `listener` every `interval` seconds, `repeatCount` times or, for 0 and below, without end. A timer
/// with `cleanup` ends with `unscheduleAll`. Ids are above 0 and never given twice.
Id schedule(Listener listener, double interval, int repeatCount = 0, bool isPaused = false,
            bool cleanup = true);
/// Ids that have ended, and 0, are ignored.
void unschedule(Id id);
void unscheduleAll();
Id scheduleOnce(double time, Listener listener);
Id scheduleNextFrame(Listener listener);
std::size_t size();

}  // namespace Scheduler
