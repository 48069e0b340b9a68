// Texts by key, from the groups of `lang/client/`.
#pragma once

#include <string>
#include <string_view>

#include "app/common/StringUtil.h"

namespace Lang {

/// Empty when the group has no such text; `find` then says nothing, `text` leaves an error in the log.
const std::string& find(std::string_view group, std::string_view key);
const std::string& text(std::string_view group, std::string_view key);

/// `ClientTexts("shop_rest_num", 3)`. Without values the text comes as it is, with its places.
inline std::string ClientTexts(std::string_view key) { return text("ClientTexts", key); }
template <class... Values>
std::string ClientTexts(std::string_view key, const Values&... values) {
  return formatText(text("ClientTexts", key), values...);
}

/// Why the server refused something about a role; `result` has either sign.
std::string ActorMgr(int result);

}  // namespace Lang
