#include "engine/net/Bytes.h"

namespace pv {

namespace {

/// The length of the character that begins at `text[0]`, 0 if none does. No surrogates, no overlong forms.
std::size_t characterLength(std::string_view text) {
  const auto byte = [&](std::size_t i) { return i < text.size() ? static_cast<unsigned char>(text[i]) : 0; };
  const auto follows = [&](std::size_t i) { return (byte(i) & 0xC0) == 0x80; };
  const int first = byte(0), second = byte(1);
  if (first < 0x80) return 1;
  if (first < 0xC2 || !follows(1)) return 0;
  if (first < 0xE0) return 2;
  if (first < 0xF0) {
    if ((first == 0xE0 && second < 0xA0) || (first == 0xED && second > 0x9F)) return 0;
    return follows(2) ? 3 : 0;
  }
  if (first > 0xF4 || (first == 0xF0 && second < 0x90) || (first == 0xF4 && second > 0x8F)) return 0;
  return follows(2) && follows(3) ? 4 : 0;
}

}  // namespace

std::string Bytes::takeText(std::size_t size) {
  std::string_view raw = takeRaw(size);
  std::size_t sound = 0;
  while (sound < raw.size()) {
    const std::size_t length = characterLength(raw.substr(sound));
    if (length == 0) break;
    sound += length;
  }
  std::string text(raw.substr(0, sound));
  raw.remove_prefix(sound);
  while (!raw.empty()) {
    const std::size_t length = characterLength(raw);
    text += length ? raw.substr(0, length) : "\uFFFD";
    raw.remove_prefix(length ? length : 1);
  }
  return text;
}

}  // namespace pv
