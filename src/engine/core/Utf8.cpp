/*
 * Decodes, encodes and repairs UTF-8 around one splitter, eachCharacter, which passes on views
 * into the text and drops bytes that can't begin a character. number() turns such a view into a
 * code point. mendUtf8 notices dropped bytes by the gap between its own position and the next
 * view, so those views must point into the original text.
 */
#include "engine/core/Utf8.h"

#include <cstdint>

namespace pv {
namespace {

constexpr std::size_t length(std::uint8_t lead) {
  return lead < 0x80 ? 1 : lead < 0xE0 ? 2 : lead < 0xF0 ? 3 : 4;
}

template <class Call>
void eachCharacter(std::string_view text, const Call& call) {
  const auto byte = [&](std::size_t i) { return static_cast<std::uint8_t>(text[i]); };
  for (std::size_t i = 0; i < text.size();) {
    const std::size_t begin = i++;
    // Below 194 are continuation bytes and two leads that could only begin overlong forms; above
    // 244 every value would exceed U+10FFFF.
    if (byte(begin) >= 0x80 && (byte(begin) < 194 || byte(begin) > 244)) continue;
    while (i < text.size() && i - begin < length(byte(begin)) && byte(i) >= 0x80 && byte(i) <= 0xBF) ++i;
    // May be shorter than its lead byte demands: E2 82 41 gives the view E2 82, then "A".
    call(text.substr(begin, i - begin));
  }
}

char32_t number(std::string_view character) {
  const auto lead = static_cast<std::uint8_t>(character[0]);
  if (lead < 0x80) return lead;
  if (character.size() < length(lead)) return U'\uFFFD';
  // The mask leaves the lead's payload bits. For E2 82 AC it is 0x0F, and the value grows from 2
  // to 0x82 to 0x20AC.
  char32_t value = lead & (0x7F >> character.size());
  for (const char c : character.substr(1)) value = value << 6 | (static_cast<std::uint8_t>(c) & 0x3F);
  return value > 0x10FFFF || (value >= 0xD800 && value < 0xE000) ? U'\uFFFD' : value;
}

}  // namespace

std::vector<std::string> utf8Chars(std::string_view text) {
  std::vector<std::string> characters;
  eachCharacter(text, [&](std::string_view character) { characters.emplace_back(character); });
  return characters;
}

std::u32string fromUtf8(std::string_view text) {
  std::u32string characters;
  characters.reserve(text.size());
  eachCharacter(text, [&](std::string_view character) { characters += number(character); });
  return characters;
}

std::string toUtf8(std::u32string_view text) {
  std::string bytes;
  bytes.reserve(text.size() * 3);
  for (const char32_t c : text) {
    if (c < 0x80) {
      bytes += static_cast<char>(c);
      continue;
    }
    const int more = c < 0x800 ? 1 : c < 0x10000 ? 2 : 3;
    constexpr int leads[] = {0, 0xC0, 0xE0, 0xF0};
    bytes += static_cast<char>(leads[more] | c >> (6 * more));
    for (int i = more - 1; i >= 0; --i) bytes += static_cast<char>(0x80 | ((c >> (6 * i)) & 0x3F));
  }
  return bytes;
}

std::string mendUtf8(std::string_view text) {
  std::string mended;
  const char* done = text.data();
  const auto skipTo = [&](const char* next) {
    for (; done != next; ++done) mended += "\uFFFD";
  };
  eachCharacter(text, [&](std::string_view character) {
    skipTo(character.data());
    done += character.size();
    if (static_cast<std::uint8_t>(character[0]) < 0x80) return mended.push_back(character[0]);
    // Encoding again exposes overlong forms: E0 80 80 decodes to 0, which needs one byte instead
    // of three, so it is replaced.
    const std::string shortest = toUtf8(std::u32string(1, number(character)));
    mended += shortest.size() == character.size() ? shortest : "\uFFFD";
  });
  skipTo(text.data() + text.size());
  return mended;
}

}  // namespace pv
