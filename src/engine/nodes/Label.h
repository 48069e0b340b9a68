// Text.
#pragma once

#include <string>
#include <vector>

#include "engine/draw/TextLines.h"
#include "engine/draw/TextStyle.h"
#include "engine/widgets/Widget.h"

namespace pv {

/// Its size is that of its text, right after every change, with or without a window; outline and shadow do
/// not count. White, of size 20 and in the game's own face until a style says otherwise.
class Label : public Widget {
 public:
  explicit Label(std::string text = {}, const TextStyle& style = {});

  const std::string& getString() const { return text_; }
  void setString(std::string text);
  std::string caption() const override { return text_; }

  /// Takes over what the style names. An outline of 0 leaves an earlier one as it is.
  void updateStyle(const TextStyle& style);
  /// The same without font and size.
  void updateCommomStyle(const TextStyle& style);
  void removeOutline();
  /// Every field is set.
  const TextStyle& style() const { return style_; }
  Color getColor() const override { return *style_.color; }
  void setColor(Color color) override { updateCommomStyle({.color = color}); }
  /// A sum of `TextFlag`.
  void setFlags(int flags);

  /// Lines break before they get wider than this; 0: only where the text has line breaks.
  void setMaxLineWidth(double width);
  /// Gives the text a room of its own, in which it wraps and is aligned. A height or width of 0 follows the
  /// text.
  void setContentSize(Size size) override;
  /// What the text itself takes up.
  Size textSize() const { return textSize_; }
  /// Where the next character would stand: the lower left corner of its place.
  Point textEnd() const;
  double getLineHeight() const { return font_->lineHeight(*style_.size); }

  void draw(Canvas& canvas, const DrawState& state) override;

 protected:
  void setFont(FontPtr font);

 private:
  struct Piece {
    RegionPtr region;  // null for bars under and through the text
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

/// Digits and other characters from equal cells of one picture.
class TextAtlas : public Label {
 public:
  TextAtlas() = default;
  TextAtlas(std::string text, const std::string& picture, Size cell, char32_t first = U'0');
  void setProperty(std::string text, const std::string& picture, Size cell, char32_t first = U'0');
};

}  // namespace pv
