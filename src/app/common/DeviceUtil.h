// What the game's screens ask about the device.
#pragma once

#include <string>

namespace DeviceUtil {

/// The model name, as `Define::checkNotchPhone` takes it.
std::string GetMobileName();
/// The battery level in percent; 100 without a battery.
int GetPower();

}  // namespace DeviceUtil
