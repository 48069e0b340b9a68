// Text.
#pragma once

#include <string>
#include <vector>

#include "engine/draw/TextLines.h"
#include "engine/draw/TextStyle.h"
#include "engine/scene/Node.h"

namespace pv {

/// Its size is that of its text, right after every change, with or without a window; outline and shadow do
/// not count. White, of size 20 and in the game's own face until a style says otherwise.
class Label : public Node {
 public:
  explicit Label(std::string text = {}, const TextStyle& style = {});

  const std::string& getString() const { return text_; }
  void setString(std::string text);
  std::string caption() const override { return text_; }

  /// Takes over what the style names. An outline of 0 leaves an earlier one as it is.
  void updateStyle(const TextStyle& style);
  /// The same without font and size.
  void updateCommomStyle(const TextStyle& style);
  const TextStyle& style() const { return style_; }
  Color getColor() const override { return *style_.color; }
  void setColor(Color color) override { updateCommomStyle({.color = color}); }

  /// Lines break before they get wider than this; 0: only where the text has line breaks.
  void setMaxLineWidth(double width);
  /// Gives the text a room of its own, in which it wraps and is aligned. A height or width of 0 follows the
  /// text.
  void setContentSize(Size size) override;
  double getLineHeight() const;

 private:
  void arrange();

  std::string text_;
  TextStyle style_;  // complete
  double maxLineWidth_ = 0;
  Size room_;
  std::vector<TextLine> lines_;
};

}  // namespace pv
