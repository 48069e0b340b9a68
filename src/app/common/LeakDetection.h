// Counts of live objects. A count that only grows points to a leak.
#pragma once

#include <cstddef>

struct LiveObjects {
  std::size_t nodes = 0, timers = 0, listeners = 0;
  bool operator==(const LiveObjects&) const = default;
};

LiveObjects snapShot();
/// Logs the counts and their change since the last call.
void printResult();
