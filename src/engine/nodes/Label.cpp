#include "engine/nodes/Label.h"

#include "engine/core/Utf8.h"

namespace pv {
namespace {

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

}  // namespace

Label::Label(std::string text, const TextStyle& style)
    : text_(std::move(text)), style_(style.over(standardStyle())) {
  Node::setAnchorPoint({0.5, 0.5});
  arrange();
}

void Label::setString(std::string text) {
  if (text == text_) return;
  text_ = std::move(text);
  arrange();
}

void Label::updateStyle(const TextStyle& style) {
  if (style.font) style_.font = style.font;
  if (style.size) style_.size = style.size;
  updateCommomStyle(style);
}

void Label::updateCommomStyle(const TextStyle& style) {
  TextStyle change = style;
  change.font = style_.font;
  change.size = style_.size;
  if (change.outline && *change.outline <= 0) change.outline.reset();
  style_ = change.over(style_);
  arrange();
}

void Label::setMaxLineWidth(double width) {
  maxLineWidth_ = width;
  arrange();
}

void Label::setContentSize(Size size) {
  room_ = size;
  arrange();
}

double Label::getLineHeight() const { return Font::open(*style_.font)->lineHeight(*style_.size); }

void Label::arrange() {
  const TextMeasure measure{Font::open(*style_.font), *style_.size, *style_.additionalKerning};
  const double wrap = room_.width > 0 ? room_.width : maxLineWidth_;
  lines_ = text_.empty() ? std::vector<TextLine>{} : breakText(measure, fromUtf8(text_), wrap, wrap);
  Size size{0, static_cast<double>(lines_.size()) * getLineHeight()};
  for (const auto& line : lines_) size.width = std::max(size.width, line.width);
  if (room_.width > 0) size.width = room_.width;
  if (room_.height > 0) size.height = room_.height;
  Node::setContentSize(size);
}

}  // namespace pv
