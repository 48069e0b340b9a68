/*
 * Breaks a text into lines, turns them into coloured pieces and draws these. Changes to text, font
 * or room go through `arrange`, which computes lines and size at once but only marks the pieces as
 * stale. `draw` calls `paint` when they are stale or the scale calls for new ones, and otherwise
 * reuses them. So several changes between two frames cost one painting, though each costs an
 * arrangement.
 */
#include "engine/nodes/Label.h"

#include "engine/core/Utf8.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/EvenLines.h"
#include "engine/draw/Stats.h"

namespace pv {
namespace {

// Has a value for each field that is read here, so `style_`, which is laid over it, can be
// dereferenced without a test.
const TextStyle& standardStyle() {
  static const TextStyle style{.font = "",
                               .size = 20,
                               .color = Color{},
                               .halign = HAlign::Left,
                               .valign = VAlign::Center,
                               .lineHeight = 0,
                               .additionalKerning = 0,
                               .underline = false,
                               .outline = 0,
                               .outlineColor = Color{0, 0, 0},
                               .shadow = false,
                               .shadowColor = Color{0, 0, 0, 136},
                               .shadowOffset = Size{2, -2},
                               .shadowBlurRadius = 20};
  return style;
}

// Multiplies two colours, with 255 as one; adding 127 rounds. Thus 200 and 200 give 157, where
// plain division would give 156.
Color mixed(Color a, Color b) {
  const auto channel = [](int x, int y) { return static_cast<std::uint8_t>((x * y + 127) / 255); };
  return {channel(a.r, b.r), channel(a.g, b.g), channel(a.b, b.b), channel(a.a, b.a)};
}

}  // namespace

// One pass over the text: `grow` thickens the letters, `blur` softens them and `offset` shifts
// them.
struct Label::Layer {
  Color color;
  double grow = 0, blur = 0;
  Size offset = {};
};

Label::Label(std::string text, const TextStyle& style)
    : text_(std::move(text)), style_(style.over(standardStyle())), font_(Font::open(*style_.font)) {
  arrange();
}

void Label::setString(std::string text) {
  if (text == text_) return;
  text_ = std::move(text);
  arrange();
}

void Label::updateStyle(const TextStyle& style) {
  if (style.font) {
    style_.font = style.font;
    font_ = Font::open(*style.font);
  }
  if (style.size) style_.size = style.size;
  // Keeps the font and size of `style_`, so both must be set before this.
  updateCommomStyle(style);
}

void Label::updateCommomStyle(const TextStyle& style) {
  TextStyle change = style;
  change.font = style_.font;
  change.size = style_.size;
  // An outline of 0 counts as not given and leaves the present one; only `removeOutline` takes it
  // away.
  if (change.outline && *change.outline <= 0) change.outline.reset();
  style_ = change.over(style_);
  arrange();
}

void Label::removeOutline() {
  style_.outline = 0;
  // The lines stay as they are, so painting anew is enough.
  stale_ = true;
}

void Label::setFlags(int flags) {
  flags_ = flags;
  stale_ = true;
}

void Label::setFont(FontPtr font) {
  font_ = std::move(font);
  arrange();
}

void Label::setMaxLineWidth(double width) {
  maxLineWidth_ = width;
  arrange();
}

void Label::setContentSize(Size size) {
  // A width or height of 0 lets the node take that measure from the text.
  room_ = size;
  arrange();
}

void Label::arrange() {
  ++textShapings();
  stale_ = true;
  characters_ = fromUtf8(text_);
  const auto linesAt = [&](double width) { return breakParagraphs(measure(), characters_, width, width); };
  const double wrap = room_.width > 0 ? room_.width : maxLineWidth_;
  lines_.clear();
  if (!characters_.empty()) lines_ = linesAt(wrap);
  // Centred lines are broken a second time, at a width that `evenWidth` finds by trying how many
  // lines a width gives.
  if (lines_.size() > 1 && *style_.halign == HAlign::Center)
    lines_ = linesAt(evenWidth(wrap, [&](double width) { return linesAt(width).size(); }));
  textSize_ = {0, static_cast<double>(lines_.size()) * getLineHeight()};
  for (const auto& line : lines_) textSize_.width = std::max(textSize_.width, line.width);
  // The base class's version, since the one of `Label` would call `arrange` again without end.
  Node::setContentSize(
      {room_.width > 0 ? room_.width : textSize_.width, room_.height > 0 ? room_.height : textSize_.height});
}

double Label::lineStart(double width) const {
  // In a node 100 wide, a line of 60 starts at 0, 20 or 40 for left, centre and right.
  const double free = Node::getContentSize().width - width;
  return *style_.halign == HAlign::Left ? 0 : *style_.halign == HAlign::Center ? free / 2 : free;
}

// The upper edge of the text, with y pointing up: 40 of text in a height of 100 gives 100, 70 or
// 40 for top, centre and bottom.
double Label::textTop() const {
  const double height = Node::getContentSize().height, free = height - textSize_.height;
  return *style_.valign == VAlign::Top      ? height
         : *style_.valign == VAlign::Center ? height - free / 2
                                            : height - free;
}

Point Label::textEnd() const {
  const double width = lines_.empty() ? 0 : lines_.back().width;
  // An empty text counts as one line high here, so its end lies where a first line would stand.
  return {lineStart(width) + width, textTop() - std::max(textSize_.height, getLineHeight())};
}

void Label::paint(double scale, const Layer& layer) {
  // Lines begin on whole pixels; inside them letters stand on quarters, pictures again on whole ones.
  const double steps = font_->isPictures() ? 1 : 4;
  const auto whole = [&](double x) { return std::round(x * scale) / scale; };
  double y = textTop();
  const TextMeasure widths = measure();
  for (const auto& line : lines_) {
    y -= getLineHeight();
    const double base = whole(y + font_->baseline(*style_.size)) + layer.offset.height;
    const double start = whole(lineStart(line.width)) + layer.offset.width;
    double x = 0;
    for (std::size_t i = line.begin; i < line.end; ++i) {
      // At 10.3 pixels, four steps give 41 quarters, which is pixel 10 and phase 1: the glyph is
      // made for that shift and placed on the whole pixel.
      const double quarters = std::round(x * scale * steps);
      const double pixel = std::floor(quarters / steps);
      const Glyph glyph = font_->glyph(characters_[i], {.size = *style_.size,
                                                        .scale = scale,
                                                        .phase = static_cast<int>(quarters - pixel * steps),
                                                        .grow = layer.grow,
                                                        .blur = layer.blur,
                                                        .bold = (flags_ & Bold) != 0,
                                                        .italic = (flags_ & Italic) != 0});
      if (glyph.region) {
        Rect target = glyph.target;
        target.x += start + pixel / scale;
        target.y += base;
        pieces_.push_back({glyph.region, glyph.source, target, layer.color});
      }
      // Outside the test, because a character without a picture takes up room too.
      x += widths.step(characters_, i);
    }
    // Bars are plain fills with hard edges, so a blurred layer goes without.
    if (layer.blur > 0) continue;
    // Never thinner than a pixel: size 6 at scale 1 rounds to 0 and gets 1.
    const double thick = std::max(whole(*style_.size / 16), 1 / scale);
    const auto bar = [&](double height) {
      const Rect place{start, base + whole(height), whole(line.width), thick};
      const double g = layer.grow;
      pieces_.push_back(
          {nullptr, {}, {place.x - g, place.y - g, place.width + 2 * g, place.height + 2 * g}, layer.color});
    };
    if (flags_ & (Underline | Hyperlink)) bar(*style_.size * -0.14);
    if (flags_ & Strike) bar(*style_.size * 0.3);
  }
}

// Collects the layers from back to front, as `draw` follows their order: glow, shadow, outline,
// letters. A font with art brings its own size and outline in place of the style's.
void Label::paint(double scale) {
  ++textShapings();
  pieces_.clear();
  stale_ = false;
  scale_ = scale;
  const Font::Art* art = font_->art();
  const double size = art ? art->size : *style_.size;
  const double outline = art ? art->outlineWidth : font_->isPictures() ? 0 : *style_.outline;
  const double soft = std::min(*style_.shadowBlurRadius, size / 12);  // or nothing of the letters is left
  const Color color = art ? mixed(*style_.color, art->color) : *style_.color;
  if (flags_ & Glow) paint(scale, {color, std::max(outline, 1.0), size / 6});
  if (*style_.shadow || (flags_ & Shadow))
    paint(scale, {*style_.shadowColor, outline, soft, *style_.shadowOffset});
  if (outline > 0) paint(scale, {art ? art->outline : *style_.outlineColor, outline});
  paint(scale, {color});
}

void Label::draw(Canvas& canvas, const DrawState& state) {
  if (lines_.empty()) return;
  const Transform& t = state.transform;
  // Neither turned, skewed nor mirrored, and scaled alike both ways. Otherwise the letters are
  // made for the canvas's scale alone.
  const bool upright = t.b == 0 && t.c == 0 && t.a > 0 && std::abs(t.a - t.d) < 1e-9;
  const double full = canvas.scale(), now = upright ? full * t.a : full;

  // While it grows or shrinks a text keeps its letters, and gets sharp ones when it has come to rest.
  const bool first = std::exchange(canvasScale_, full) != full;
  // Below half size the full letters are used: with a canvas scale of 2 and a node scale of 0.4,
  // 0.8 is under 1, so 2 is wanted.
  const double wanted = now < full / 2 ? full : now;
  // The same scale in two frames running means rest. Growing from 1 to 1.5, a text is painted anew
  // in the frame after it has reached 1.5.
  if (first || (wanted != scale_ && now == lastScale_))
    paint(wanted);
  else if (stale_)
    paint(scale_);

  DrawState own = state;
  const Point origin{t.tx * full, t.ty * full};
  // Only a text at rest moves to whole pixels; rounding each step of a slow motion would make it
  // jerk.
  if (now == scale_ && upright && (first || origin == lastOrigin_)) {
    own.transform.tx = std::round(origin.x) / full;
    own.transform.ty = std::round(origin.y) / full;
  }
  lastScale_ = now;
  lastOrigin_ = origin;
  canvas.writing(this);
  for (const Piece& piece : pieces_)
    if (piece.region)
      canvas.picture(*piece.region, piece.source, piece.target, own, piece.color);
    else
      canvas.fill(piece.target, piece.color, own);
  canvas.writing(nullptr);
}

TextAtlas::TextAtlas(std::string text, const std::string& picture, Size cell, char32_t first) {
  setProperty(std::move(text), picture, cell, first);
}

void TextAtlas::setProperty(std::string text, const std::string& picture, Size cell, char32_t first) {
  // `setString` does nothing if the text is unchanged, so it is `setFont` that arranges the text
  // for the new cells.
  setFont(Font::cells(picture, cell, first));
  setString(std::move(text));
}

}  // namespace pv
