// What the update remembers from one start to the next, and its log.
#pragma once

#include <string>
#include <string_view>

#include "engine/files/Json.h"

namespace UpdateInfo {

/// `byDefault` for an absent value and for one that is false.
pv::Json get(std::string_view name, pv::Json byDefault);
/// Several values are there together or not at all.
void set(const pv::Json::Record& values);

void saveLog(const std::string& text);
/// Only when it has grown beyond all measure.
void removeLogFile();

}  // namespace UpdateInfo
