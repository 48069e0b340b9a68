#pragma once

#include "engine/core/Clock.h"

namespace PVUI {

/// Call it at each tap, with a time that starts as 0. True for the second of two taps within 260 ms; a third
/// starts over.
inline bool isDoubleTap(double& lastTap) {
  constexpr double doubleTapTime = 260;
  const double now = pv::steadyMilliseconds();
  const bool second = lastTap > 0 && now - lastTap < doubleTapTime;
  lastTap = second ? 0 : now;
  return second;
}

}  // namespace PVUI
