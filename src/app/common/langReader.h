// Texts by number, from `lang/texts/`.
#pragma once

#include <string>

#include "app/common/StringUtil.h"

namespace langReader {

/// For an unknown id, logs an error and returns a text like "#100000".
const std::string& text(int id);

/// Without values the placeholders are left as they are.
inline std::string getString(int id) { return text(id); }
template <class... Values>
std::string getString(int id, const Values&... values) {
  return formatText(text(id), values...);
}

/// A number in Chinese numerals: 102 is 一百零二.
std::string getChineseNumString(int number);

}  // namespace langReader
