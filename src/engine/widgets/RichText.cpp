/*
 * Turns a list of elements into lines of placed nodes. A change marks the layout stale and
 * schedules it; formatText then drops the old labels, wraps the elements, sets the size and places
 * the lines from the top down. The same wrapping code serves to measure and to build. Labels are
 * made anew each time, while inline nodes stay children from pushBackElement until
 * removeAllElements.
 */
#include "engine/widgets/RichText.h"

#include "engine/core/Utf8.h"
#include "engine/draw/EvenLines.h"
#include "engine/nodes/Label.h"

namespace pv {
namespace {

struct Part {
  Node::Ptr node;
  double x = 0, width = 0, height = 0;
  double below = 0;  // of a text: from its lower edge to where letters stand
  bool text = false;
};

struct Line {
  std::vector<Part> parts;
  double width = 0, height = 0;

  void add(const Part& part) {
    parts.push_back(part);
    parts.back().x = width;
    width += part.width;
    height = std::max(height, part.height);
  }
};

/// Words stand on one base line, however large they are; what is no text stands in the middle.
void place(const Line& line, double x, double y) {
  double above = 0, below = 0;
  for (const auto& part : line.parts)
    if (part.text) {
      below = std::max(below, part.below);
      above = std::max(above, part.height - part.below);
    }
  for (const auto& part : line.parts) {
    const double lift =
        part.text ? (line.height - above - below) / 2 + below - part.below : (line.height - part.height) / 2;
    const Point anchor = part.node->getAnchorPoint();
    // A position is that of the anchor point, so the anchor's share of the size is added to the
    // lower-left corner.
    part.node->setPosition(x + part.x + anchor.x * part.width, y + lift + anchor.y * part.height);
  }
}

/// What follows a text and must stay on its last line, such as a comma in another colour. It has an end, or
/// many pieces without a blank would each look through all the others.
std::u32string tiedTo(char32_t last, const std::vector<RichElement>& elements, std::size_t next) {
  constexpr std::size_t LONGEST = 20;
  std::u32string tied;
  for (; next < elements.size() && !elements[next].newLine && !elements[next].node; ++next)
    for (const char32_t c : fromUtf8(elements[next].text)) {
      if (tied.size() == LONGEST || last == U'\n' || c == U'\n' || mayBreak(last, c)) return tied;
      tied += last = c;
    }
  return tied;
}

/// Breaks the elements into lines. Adds a label for each run of text, or only measures if `labels` is null.
std::vector<Line> wrapped(const std::vector<RichElement>& elements, double width,
                          std::vector<Node::Ptr>* labels) {
  std::vector<Line> lines(1);
  double letters = 24;  // an empty line is as high as the text before it
  const auto endLine = [&] {
    if (lines.back().parts.empty()) lines.back().height = letters;
    lines.emplace_back();
  };
  for (std::size_t i = 0; i < elements.size(); ++i) {
    const RichElement& element = elements[i];
    if (element.newLine) {
      endLine();
    } else if (element.node) {
      const Size size = element.node->getContentSize();
      const Part part{element.node, 0, size.width * std::abs(element.node->getScaleX()),
                      size.height * std::abs(element.node->getScaleY())};
      // A node wider than the whole width still goes on an empty line, or it would never find a
      // place. The small tolerance absorbs rounding in the summed widths.
      if (width > 0 && !lines.back().parts.empty() && lines.back().width + part.width > width + 1e-6)
        endLine();
      lines.back().add(part);
    } else {
      const TextMeasure measure(element.style);
      std::u32string text = fromUtf8(element.text);
      const std::size_t own = text.size();
      // The tied letters are only there for the breaking, so that a last word moves down together
      // with its comma. They are cut off again below, and their own element draws them.
      if (own > 0) text += tiedTo(text.back(), elements, i + 1);
      letters = measure.font->lineHeight(measure.size);
      const bool ends = i + 1 == elements.size() || elements[i + 1].newLine;
      bool first = true;
      for (TextLine piece :
           (ends ? breakParagraphs : breakText)(measure, text, width, width - lines.back().width)) {
        // Such a piece holds only tied letters. When nothing is tied, an empty last piece is kept,
        // as it still begins a new line.
        if (!first && piece.begin >= own && own < text.size()) break;
        if (piece.end > own) {
          piece.end = own;
          piece.width = measure.width(std::u32string_view(text).substr(piece.begin, own - piece.begin));
        }
        // The first piece continues the current line; each later one begins another.
        if (!std::exchange(first, false)) endLine();
        if (piece.begin == piece.end) continue;
        Part part{nullptr, 0, piece.width, letters, measure.font->baseline(measure.size), true};
        if (labels) {
          const auto label = make<Label>(
              toUtf8(std::u32string_view(text).substr(piece.begin, piece.end - piece.begin)), element.style);
          label->setFlags(element.flags);
          labels->push_back(part.node = label);
        }
        lines.back().add(part);
      }
    }
  }
  // A break at the very end opens a line that nothing fills, so a text and one break make one
  // line.
  if (lines.back().parts.empty()) lines.pop_back();
  return lines;
}

}  // namespace

void RichText::pushBackElement(RichElement element) {
  if (element.node) addProtectedChild(element.node);
  elements_.push_back(std::move(element));
  changed();
}

void RichText::removeAllElements() {
  for (const auto& element : std::exchange(elements_, {}))
    if (element.node) removeProtectedChild(element.node);
  changed();
}

void RichText::setVerticalSpace(double space) {
  space_ = space;
  changed();
}

void RichText::setHorizontalAlignment(HAlign alignment) {
  alignment_ = alignment;
  changed();
}

void RichText::setContentSize(Size size) {
  width_ = std::max(size.width, 0.0);
  Node::setContentSize(size);
  changed();
}

void RichText::changed() {
  // Several changes in a row cost one layout, and a direct call of formatText clears the mark, so
  // the scheduled one has nothing left to do.
  stale_ = true;
  layOutLater();
}

void RichText::layOut() {
  if (stale_) formatText();
}

std::string RichText::caption() const {
  std::string all;
  for (const auto& element : elements_) all += element.newLine ? "\n" : element.text;
  return all;
}

void RichText::formatText() {
  stale_ = false;
  for (const auto& label : std::exchange(labels_, {})) removeProtectedChild(label);

  // Without labels to fill, counting the lines at a trial width creates no nodes.
  const auto linesAt = [this](double width) { return wrapped(elements_, width, nullptr).size(); };
  const std::vector<Line> lines =
      wrapped(elements_, alignment_ == HAlign::Center ? evenWidth(width_, linesAt) : width_, &labels_);

  Size size{0, lines.empty() ? 0 : space_ * static_cast<double>(lines.size() - 1)};
  for (const auto& line : lines) {
    size.width = std::max(size.width, line.width);
    size.height += line.height;
  }
  if (width_ > 0) size.width = width_;
  // The own setContentSize would take the measured width as the wrapping width and mark the layout
  // stale again.
  Node::setContentSize(size);

  // Heights 30 and 20 with space 5 make 55 in all: the first line's lower edge is at 55 - 30 = 25,
  // the second's at 20 - 20 = 0.
  double top = size.height;
  for (const auto& line : lines) {
    const double free = size.width - line.width;
    const double start = alignment_ == HAlign::Left ? 0 : alignment_ == HAlign::Center ? free / 2 : free;
    place(line, start, top - line.height);
    top -= line.height + space_;
  }
  for (const auto& label : labels_) addProtectedChild(label);
}

}  // namespace pv
