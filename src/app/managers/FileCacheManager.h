// Persistent key-value storage for the current role or, with `useDeviceId`, for the device. Setters write to
// disk before they return.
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

/// Deletes a value of the role; device values can't be deleted.
void deleteValueForKey(std::string_view key);

}  // namespace FileCacheManager
