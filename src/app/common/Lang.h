// Texts by key, from the groups of `lang/client/`.
#pragma once

#include <string>
#include <string_view>

#include "app/common/StringUtil.h"

namespace Lang {

/// Both return "" for a missing key; `text` also logs an error.
const std::string& find(std::string_view group, std::string_view key);
const std::string& text(std::string_view group, std::string_view key);

/// `ClientTexts("shop_rest_num", 3)`. Without values the placeholders are left as they are.
inline std::string ClientTexts(std::string_view key) { return text("ClientTexts", key); }
template <class... Values>
std::string ClientTexts(std::string_view key, const Values&... values) {
  return formatText(text("ClientTexts", key), values...);
}

/// The text of a role error code from the server. The sign of `result` is ignored.
std::string ActorMgr(int result);

}  // namespace Lang
