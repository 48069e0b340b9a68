// Line breaking.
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

  /// The advance from character `i` to the next.
  double step(std::u32string_view text, std::size_t i) const;
  double width(std::u32string_view text) const;
};

/// Characters `begin` to `end` of a text, without the spaces at a break.
struct TextLine {
  std::size_t begin = 0, end = 0;
  double width = 0;
};

/// Breaks at newlines and, if `width` is above 0, wraps at spaces, between Chinese characters, and inside
/// words that are too wide for a line. Avoids starting a line with closing punctuation. `first` is the width
/// of the first line, which stays empty if nothing fits.
std::vector<TextLine> breakText(const TextMeasure& measure, std::u32string_view text, double width,
                                double first);

namespace PVEngine {
/// The lines of a text that begins at `startX` of a line and goes on below it.
std::vector<std::string> getTextNewlineInfoByPixel(double startX, double lineWidth, const std::string& text,
                                                   const std::string& font, double fontSize);
}  // namespace PVEngine

}  // namespace pv
