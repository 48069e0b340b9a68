// What exists now. A number that only grows belongs to something that is held longer than it should be.
#pragma once

#include <cstddef>

struct LiveObjects {
  std::size_t nodes = 0, timers = 0, listeners = 0;
  bool operator==(const LiveObjects&) const = default;
};

LiveObjects snapShot();
/// Writes the numbers to the log, with their change since the last time.
void printResult();
