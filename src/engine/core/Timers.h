// Calls that repeat. The game reaches them through its own scheduler.
#pragma once

#include <cstdint>
#include <functional>

namespace pv::Timers {

using Id = std::int64_t;

/// Calls `call` every `seconds`, or every frame for 0, first after one interval and never in the frame of its
/// creation. What is left of a frame is carried on: a late frame makes every call that is due. The id is
/// above 0, never reused.
Id schedule(std::function<void()> call, double seconds, bool paused = false);
/// Unknown ids are ignored. A timer may stop itself or any other from within a call.
void unschedule(Id id);
void setPaused(Id id, bool paused);
bool isScheduled(Id id);
std::size_t size();
void clear();

/// The frame's phase for timers, oldest first.
void tick(double seconds);

}  // namespace pv::Timers
