/*
 * Swaps the four markup characters for private-use code points and back, using one replacer with
 * its two tables exchanged.
 */
#include "engine/core/Literal.h"

#include <algorithm>

namespace pv {
namespace {

// Entries pair up by index with `SHOWN`, so both tables must keep the same order.
constexpr std::string_view MARKUP[] = {"<", ">", "'", "\""};
constexpr std::string_view SHOWN[] = {"\uE000", "\uE001", "\uE002", "\uE003"};

std::string replaceAll(std::string_view text, const std::string_view (&from)[4],
                       const std::string_view (&to)[4]) {
  std::string out;
  for (std::size_t at = 0; at < text.size();) {
    std::size_t which = 0;
    while (which < 4 && !text.substr(at).starts_with(from[which])) ++which;
    out += which < 4 ? to[which] : text.substr(at, 1);
    // A match may be several bytes long, as the code points are in UTF-8; other bytes are copied
    // singly and unchanged.
    at += which < 4 ? from[which].size() : 1;
  }
  return out;
}

}  // namespace

std::string literal(std::string_view text) {
  std::string shown = replaceAll(text, MARKUP, SHOWN);
  std::ranges::replace_if(
      shown, [](char c) { return c == '\n' || c == '\r'; }, ' ');
  return shown;
}

std::string unliteral(std::string_view text) { return replaceAll(text, SHOWN, MARKUP); }

}  // namespace pv
