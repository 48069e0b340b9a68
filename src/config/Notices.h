// The templates of the server's notices.
#pragma once

#include <string>
#include <string_view>

struct NoticeRow {
  std::string msgValue;   // notice markup, with "{$1}" for each parameter
  int broadcastArea = 0;  // `EShowArea` bits; 0 keeps the notice's own
  int broadcastType = 0;  // `EChatType` bits; 0 keeps the notice's own
};

namespace PropertyMessageConfig {

/// Null for unknown keys.
const NoticeRow* getInfoByKey(std::string_view key);

}  // namespace PropertyMessageConfig
