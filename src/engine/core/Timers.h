// Repeating timers without an owner, for the engine itself. Features use `Owner`, managers `Scheduler`.
#pragma once

#include <cstdint>
#include <functional>

namespace pv::Timers {

using Id = std::int64_t;

/// Calls `call` every `seconds` (0: every frame), first after one interval and never in the frame that
/// created it. The remainder is carried over, so a long frame makes every call that is due. The id is above 0
/// and never reused.
Id schedule(std::function<void()> call, double seconds, bool paused = false);
/// Unknown ids are ignored. A timer may stop itself or any other from within a call.
void unschedule(Id id);
void setPaused(Id id, bool paused);
bool isScheduled(Id id);
std::size_t size();
void clear();

/// Runs the timers that are due, oldest first. Called once a frame.
void tick(double seconds);

}  // namespace pv::Timers
