#pragma once

#include <cstddef>

#include "engine/draw/TextLines.h"

namespace pv {

/// Whether a line may end between these two characters.
bool mayBreak(char32_t before, char32_t after);

/// Like `breakText`, but where the last line of a paragraph would have only a letter or two, the line before
/// it ends after a clause; and for a single Chinese letter, if there is no clause, a letter earlier.
std::vector<TextLine> breakParagraphs(const TextMeasure& measure, std::u32string_view text, double width,
                                      double first);

/// The narrowest width up to `width` at which a text takes as many lines as at `width`. Wrapped there, a
/// centred text has even lines, and no last line of a single letter. `linesAt` counts the lines at a width.
template <class LinesAt>
double evenWidth(double width, const LinesAt& linesAt) {
  const std::size_t lines = width > 0 ? linesAt(width) : 0;
  if (lines < 2) return width;
  double tooNarrow = 0;
  while (width - tooNarrow > 4) {
    const double middle = (tooNarrow + width) / 2;
    (linesAt(middle) > lines ? tooNarrow : width) = middle;
  }
  return width;
}

}  // namespace pv
