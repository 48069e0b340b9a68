// Small values that survive the end of the program.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace pv::KeyValueStore {

// A key holds one value of one kind. The default answers for a missing key and for one of another kind.
bool getBool(std::string_view key, bool byDefault);
std::int64_t getInteger(std::string_view key, std::int64_t byDefault);
double getDouble(std::string_view key, double byDefault);
std::string getText(std::string_view key, std::string_view byDefault);

void setBool(std::string_view key, bool value);
void setInteger(std::string_view key, std::int64_t value);
void setDouble(std::string_view key, double value);
void setText(std::string_view key, std::string_view value);
void remove(std::string_view key);

/// Returns when all changes are on disk. False when it doesn't take them: they stay in memory, and the next
/// call tries again. A program that is killed finds the values of its last flush.
bool flush();

}  // namespace pv::KeyValueStore
