#pragma once

#include <algorithm>
#include <cstdlib>

/// How long the strain tests run: `STRAIN=50 ./test Monkey`. Without it 0, which is a sample of a few
/// seconds.
inline int strain() {
  const char* const wanted = std::getenv("STRAIN");
  return wanted && *wanted ? std::max(1, std::atoi(wanted)) : 0;
}
