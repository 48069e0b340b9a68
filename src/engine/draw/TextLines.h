// Cutting texts into lines.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/Font.h"
#include "engine/draw/TextStyle.h"

namespace pv {

/// What the width of a text depends on.
struct TextMeasure {
  FontPtr font;
  double size = 20, kerning = 0;

  TextMeasure(FontPtr f, double s, double k = 0) : font(std::move(f)), size(s), kerning(k) {}
  explicit TextMeasure(const TextStyle& style);

  /// From one character to the next.
  double step(std::u32string_view text, std::size_t i) const;
  double width(std::u32string_view text) const;
};

/// Characters `begin` to `end` of a text, without the spaces that a break swallows.
struct TextLine {
  std::size_t begin = 0, end = 0;
  double width = 0;
};

/// Lines end at line breaks and, when `width` is above 0, before they get wider than that: at spaces, between
/// Chinese characters, and anywhere in a word that is too wide for a line. No line begins with a closing mark
/// if it can be helped. `first` is the room that the first line has; it stays empty when nothing fits.
std::vector<TextLine> breakText(const TextMeasure& measure, std::u32string_view text, double width,
                                double first);

namespace PVEngine {
/// The lines of a text that begins at `startX` of a line and goes on below it.
std::vector<std::string> getTextNewlineInfoByPixel(double startX, double lineWidth, const std::string& text,
                                                   const std::string& font, double fontSize);
}  // namespace PVEngine

}  // namespace pv
