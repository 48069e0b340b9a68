// Small values that stay on the device: those of the role in the game, or, with `useDeviceId`, of the device.
// Each is on disk when its setter returns.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace FileCacheManager {

std::int64_t getIntForKey(std::string_view key, std::int64_t defaultValue, bool useDeviceId = false);
double getFloatForKey(std::string_view key, double defaultValue, bool useDeviceId = false);
bool getBoolForKey(std::string_view key, bool defaultValue, bool useDeviceId = false);
std::string getStringForKey(std::string_view key, std::string_view defaultValue, bool useDeviceId = false);

void setIntForKey(std::string_view key, std::int64_t value, bool useDeviceId = false);
void setFloatForKey(std::string_view key, double value, bool useDeviceId = false);
void setBoolForKey(std::string_view key, bool value, bool useDeviceId = false);
void setStringForKey(std::string_view key, std::string_view value, bool useDeviceId = false);

/// Of the role only.
void deleteValueForKey(std::string_view key);

}  // namespace FileCacheManager
