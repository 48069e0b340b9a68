// Texts as characters.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace pv {

/// The characters of a text, each with all its bytes. Bytes that can't begin one are passed over.
std::vector<std::string> utf8Chars(std::string_view text);

/// The same as numbers; a character with bytes missing becomes U+FFFD.
std::u32string fromUtf8(std::string_view text);
std::string toUtf8(std::u32string_view text);

/// What is no character becomes U+FFFD.
std::string mendUtf8(std::string_view text);

}  // namespace pv
