// Persistent storage for small values, such as preferences.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace pv::KeyValueStore {

// Getters return the default if the key is missing or holds another type.
bool getBool(std::string_view key, bool byDefault);
std::int64_t getInteger(std::string_view key, std::int64_t byDefault);
double getDouble(std::string_view key, double byDefault);
std::string getText(std::string_view key, std::string_view byDefault);

void setBool(std::string_view key, bool value);
void setInteger(std::string_view key, std::int64_t value);
void setDouble(std::string_view key, double value);
void setText(std::string_view key, std::string_view value);
void remove(std::string_view key);

/// Writes all changes to disk and blocks until done. On failure it returns false and keeps them for the next
/// call. After a crash the store has the values of the last flush.
bool flush();

}  // namespace pv::KeyValueStore
