// UTF-8 conversion and validation.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace pv {

/// Splits a text into characters. Invalid lead bytes are skipped.
std::vector<std::string> utf8Chars(std::string_view text);

/// Decodes to code points. A truncated character becomes U+FFFD.
std::u32string fromUtf8(std::string_view text);
std::string toUtf8(std::u32string_view text);

/// Replaces invalid sequences with U+FFFD.
std::string mendUtf8(std::string_view text);

}  // namespace pv
