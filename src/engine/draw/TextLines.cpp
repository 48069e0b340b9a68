/*
 * Measures text and splits it into lines that fit a width. breakText fills each line as far as it
 * goes and falls back to the last place where mayBreak allows a break; breakParagraphs then moves
 * some breaks earlier so that a paragraph doesn't end in a scrap. The lines are index ranges into
 * the given text, which the caller needs to keep in order to use them.
 */
#include "engine/draw/TextLines.h"

#include "engine/core/Utf8.h"
#include "engine/draw/EvenLines.h"

namespace pv {
namespace {

bool isSpace(char32_t c) { return c == U' ' || c == U'\t'; }

bool isChinese(char32_t c) { return (c >= 0x2E80 && c < 0xFFF0) || c >= 0x1F000 || c == U'—' || c == U'…'; }

bool in(std::u32string_view set, char32_t c) { return set.find(c) != std::u32string_view::npos; }

constexpr std::u32string_view closing = U"，。、；：？！）》」』】〉〕”’…—％,.;:?!)]}%";

// True for exactly one Chinese character, closing marks aside: others count 2, so "好。" gives 1 and
// passes while "a" doesn't.
bool isSingleLetter(std::u32string_view text) {
  std::size_t letters = 0;
  for (const char32_t c : text)
    if (!in(closing, c)) letters += isChinese(c) ? 1 : 2;
  return letters == 1;
}

/// Where a line should end so that its rest joins the few letters on the next line; 0 if nowhere.
std::size_t earlierEnd(const TextMeasure& measure, std::u32string_view text, const TextLine& line,
                       std::size_t textEnd, double width) {
  // The shortened line keeps at least 3 characters and two fifths of its length: 8 of 20.
  const std::size_t shortest = line.begin + std::max<std::size_t>(3, (line.end - line.begin) * 2 / 5);
  std::size_t nearest = 0;
  for (std::size_t end = line.end - 1; end >= shortest; --end) {
    if (isSpace(text[end - 1]) || !mayBreak(text[end - 1], text[end])) continue;
    // Going further back only adds to the rest, so the search ends once it is too wide.
    if (measure.width(text.substr(end, textEnd - end)) > width) break;
    // A break after punctuation is taken at once. Any other is used only if a single letter would
    // be left over.
    if (in(U"，。；：？！", text[end - 1])) return end;
    if (nearest == 0) nearest = end;
  }
  return isSingleLetter(text.substr(line.end, textEnd - line.end)) ? nearest : 0;
}

}  // namespace

bool mayBreak(char32_t before, char32_t after) {
  if (isSpace(before)) return true;
  if (!isChinese(before) && !isChinese(after)) return false;
  return !in(closing, after) && !in(U"（《「『【〈〔“‘([{", before);
}

TextMeasure::TextMeasure(const TextStyle& style)
    : font(Font::open(style.font.value_or(""))),
      size(style.size.value_or(20)),
      kerning(style.additionalKerning.value_or(0)) {}

// The last character gets no kerning, so a text's width ends with its last advance.
double TextMeasure::step(std::u32string_view text, std::size_t i) const {
  const double advance = font->advance(text[i], size);
  return i + 1 < text.size() ? advance + kerning + font->kerning(text[i], text[i + 1]) : advance;
}

double TextMeasure::width(std::u32string_view text) const {
  double sum = 0;
  for (std::size_t i = 0; i < text.size(); ++i) sum += step(text, i);
  return sum;
}

std::vector<TextLine> breakText(const TextMeasure& measure, std::u32string_view text, double width,
                                double first) {
  std::vector<TextLine> lines;
  double room = first;
  for (std::size_t begin = 0;;) {
    std::size_t end = begin, breakable = begin;
    double x = 0;
    for (; end < text.size() && text[end] != U'\n'; ++end) {
      if (end > begin && mayBreak(text[end - 1], text[end])) breakable = end;
      const double advance = measure.font->advance(text[end], measure.size);
      // Spaces may stand out past the edge, as they are cut off at the break. The small tolerance
      // absorbs rounding.
      if (width > 0 && x + advance > room + 1e-6 && !isSpace(text[end])) break;
      x += measure.step(text, end);
    }
    const bool full = end < text.size() && text[end] != U'\n';
    // Without a place to break, a shortened first line stays empty and the word moves to the next,
    // which has the full width. On a full line the word is split after at least one character, or
    // the loop would never advance.
    if (full) {
      if (breakable > begin)
        end = breakable;
      else if (room < width)
        end = begin;  // the word may fit on a line of its own
      else
        end = std::max(end, begin + 1);
    }
    std::size_t last = end;
    while (full && last > begin && isSpace(text[last - 1])) --last;
    lines.push_back({begin, last, measure.width(text.substr(begin, last - begin))});
    if (end == text.size()) return lines;
    // A newline is skipped, while a wrapped line goes on at the break. So "a\n" gives two lines,
    // the second empty, and an empty text gives one.
    begin = full ? end : end + 1;
    room = width;
  }
}

std::vector<TextLine> breakParagraphs(const TextMeasure& measure, std::u32string_view text, double width,
                                      double first) {
  auto lines = breakText(measure, text, width, first);
  for (std::size_t i = 1; i < lines.size(); ++i) {
    TextLine &before = lines[i - 1], &last = lines[i];
    // Only a break made by wrapping may move; one at a newline belongs to the text. The index is
    // valid because another line follows.
    const bool wraps = before.end > before.begin && text[before.end] != U'\n';
    const bool ends = last.end == text.size() || text[last.end] == U'\n';
    // At size 20, only last lines up to 50 wide are looked at.
    if (!wraps || !ends || last.width > 2.5 * measure.size) continue;
    if (const std::size_t end = earlierEnd(measure, text, before, last.end, width)) {
      before.end = last.begin = end;
      for (TextLine* line : {&before, &last})
        line->width = measure.width(text.substr(line->begin, line->end - line->begin));
    }
  }
  return lines;
}

std::vector<std::string> PVEngine::getTextNewlineInfoByPixel(double startX, double lineWidth,
                                                             const std::string& text, const std::string& font,
                                                             double fontSize) {
  const TextMeasure measure(Font::open(font), fontSize);
  const std::u32string characters = fromUtf8(text);
  // Marks stay with what they follow on the line, even if they stand out a little.
  std::size_t marks = 0;
  while (startX > 0 && marks < characters.size() && in(closing, characters[marks])) ++marks;
  const std::u32string_view all = characters, rest = all.substr(marks);
  // If the marks use up the room, the first line gets nothing more and the rest starts below.
  const double room = lineWidth - startX - measure.width(all.substr(0, marks));
  std::vector<std::string> lines;
  for (const auto& line : breakText(measure, rest, lineWidth, room))
    lines.push_back(toUtf8(rest.substr(line.begin, line.end - line.begin)));
  // There is a first line even for an empty rest, so the marks have a place to go.
  lines.front().insert(0, toUtf8(all.substr(0, marks)));
  return lines;
}

}  // namespace pv
