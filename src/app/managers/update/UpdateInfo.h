// The update's persistent state and its log file.
#pragma once

#include <string>
#include <string_view>

#include "engine/files/Json.h"

namespace UpdateInfo {

/// `byDefault` for an absent value and for one that is false.
pv::Json get(std::string_view name, pv::Json byDefault);
/// Stores several values atomically.
void set(const pv::Json::Record& values);

void saveLog(const std::string& text);
/// Deletes the log only if it exceeds its size limit.
void removeLogFile();

}  // namespace UpdateInfo
