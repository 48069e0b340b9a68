// Asks the back end, before anything else runs, whether switches of this version must be set otherwise.
#pragma once

#include <functional>

namespace EmergencyMeasures {

/// Calls `callback` once, when the answer has come or after 0.9 s. While it waits, a second call does
/// nothing.
///
/// The answer is text as in "IGNORE_UPDATE=1&time=1577865600&sign=…": switches, the time of our question, and
/// the signature of all before it. Only known switches are set, and nothing is run.
void run(std::function<void()> callback);

}  // namespace EmergencyMeasures
