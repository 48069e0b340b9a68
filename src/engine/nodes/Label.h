// A text label.
#pragma once

#include <string>
#include <vector>

#include "engine/draw/TextLines.h"
#include "engine/draw/TextStyle.h"
#include "engine/widgets/Widget.h"

namespace pv {

/// Its size follows its text immediately, also headless, and excludes outline and shadow. The default style
/// is white, size 20, in the game's font.
class Label : public Widget {
 public:
  explicit Label(std::string text = {}, const TextStyle& style = {});

  const std::string& getString() const { return text_; }
  void setString(std::string text);
  std::string caption() const override { return text_; }

  /// Applies the fields that `style` sets. An outline of 0 does not remove an existing one.
  void updateStyle(const TextStyle& style);
  /// Like `updateStyle`, but ignores font and size.
  void updateCommomStyle(const TextStyle& style);
  void removeOutline();
  /// The style in force, with every field set.
  const TextStyle& style() const { return style_; }
  Color getColor() const override { return *style_.color; }
  void setColor(Color color) override { updateCommomStyle({.color = color}); }
  /// A bit mask of `TextFlag`.
  void setFlags(int flags);

  /// The width at which lines wrap; 0 turns wrapping off.
  void setMaxLineWidth(double width);
  /// Sets a fixed box in which the text wraps and is aligned. A width or height of 0 follows the text.
  void setContentSize(Size size) override;
  /// The size of the text itself, regardless of the box.
  Size textSize() const { return textSize_; }
  /// The lower-left corner of where the next character would be drawn.
  Point textEnd() const;
  double getLineHeight() const { return font_->lineHeight(*style_.size); }

  void draw(Canvas& canvas, const DrawState& state) override;

 protected:
  void setFont(FontPtr font);

 private:
  struct Piece {
    RegionPtr region;  // null for underline and strike-through
    Rect source, target;
    Color color;
  };
  struct Layer;

  void arrange();
  void paint(double scale);
  void paint(double scale, const Layer& layer);
  TextMeasure measure() const { return {font_, *style_.size, *style_.additionalKerning}; }
  double lineStart(double width) const;
  double textTop() const;

  std::string text_;
  std::u32string characters_;
  TextStyle style_;
  int flags_ = 0;
  FontPtr font_;
  double maxLineWidth_ = 0;
  Size room_, textSize_;
  std::vector<TextLine> lines_;

  std::vector<Piece> pieces_;
  bool stale_ = true;
  double scale_ = 0, lastScale_ = 0, canvasScale_ = 0;  // of the pieces, and of the last drawing
  Point lastOrigin_;
};

/// A label whose characters are equal cells of one picture, usually digits.
class TextAtlas : public Label {
 public:
  TextAtlas() = default;
  TextAtlas(std::string text, const std::string& picture, Size cell, char32_t first = U'0');
  void setProperty(std::string text, const std::string& picture, Size cell, char32_t first = U'0');
};

}  // namespace pv
