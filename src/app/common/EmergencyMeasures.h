// Asks the back end at startup whether it overrides any switches of this version.
#pragma once

#include <functional>

namespace EmergencyMeasures {

/// Calls `callback` once, on the reply or after a timeout of 0.9 s. A second call while waiting does nothing.
///
/// The reply looks like "IGNORE_UPDATE=1&time=1577865600&sign=…": switches, the time of our request, and a
/// signature over both. Only known switches are set; no code is run.
void run(std::function<void()> callback);

}  // namespace EmergencyMeasures
