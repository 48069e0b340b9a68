// Texts by number, from `lang/texts/`.
#pragma once

#include <string>

#include "app/common/StringUtil.h"

namespace langReader {

/// "#100000" when there is none, and an error in the log.
const std::string& text(int id);

/// Without values the text comes as it is, with its places.
inline std::string getString(int id) { return text(id); }
template <class... Values>
std::string getString(int id, const Values&... values) {
  return formatText(text(id), values...);
}

/// 一百零二
std::string getChineseNumString(int number);

}  // namespace langReader
