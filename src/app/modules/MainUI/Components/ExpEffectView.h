// The effect of a gain of experience: a burst flies to the bar, and a light runs from the old fill to the
// new. There is one at a time; a further gain gives it a new target.
#pragma once

#include <functional>
#include <string>

#include "engine/core/Base.h"

namespace ExpEffectView {

struct Params {
  std::string codeName;  // the source of the gain
  pv::Point referPos;    // the start of the bar, on the screen
  double width = 0;
  double oldPercent = 0, newPercent = 0;  // 0 to 1. A new fill of 0, or below the old, means a new level
  /// Gets the share of the bar that the light has reached. Wrap it in `owned`.
  std::function<void(double)> onPosChange = {};
};

/// False if that source starts no effect and none is running.
bool show(const Params& params);
void close();
bool isWantPlayEffect(const std::string& codeName);

}  // namespace ExpEffectView
