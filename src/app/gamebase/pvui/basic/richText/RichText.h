// Rich text: mixed styles with inline pictures, animations and buttons.
#pragma once

#include "app/gamebase/pvui/Style.h"
#include "engine/widgets/RichText.h"

namespace PVUI {

// Bits for `flags`.
inline constexpr int RICH_TEXT_ITALICS_FLAG = pv::Italic, RICH_TEXT_BOLD_FLAG = pv::Bold,
                     RICH_TEXT_UNDERLINE_FLAG = pv::Underline, RICH_TEXT_STRIKETHROUGH_FLAG = pv::Strike,
                     RICH_TEXT_URL_FLAG = pv::Hyperlink, RICH_TEXT_OUTLINE_FLAG = pv::Outline,
                     RICH_TEXT_SHADOW_FLAG = pv::Shadow, RICH_TEXT_GLOW_FLAG = pv::Glow;

struct RichTextStyle {
  std::string font = {};  // empty: the default font
  double size = FONT_SIZE_NORMAL;
  pv::Color color = COLOR_WHITE;
  double outline = 1;
  pv::Color outlineColor = COLOR_BLACK;
  double verticalSpace = 0;  // between lines
  int flags = 0;
};

struct RichTextParams {
  double x = 0, y = 0;
  double width = 0, height = 0;  // lines wrap at the width; 0: no wrapping
  pv::Point anchorPoint = POINT_LEFT_TOP;
  Text text = "";             // markup
  bool updateSizeNow = true;  // lays out after each change, else at the end of the frame
  bool isAddString = false;   // `setText` appends
  RichTextStyle style = {};
};

/// Shows markup; see RichHtmlReader.h for the syntax. Invalid markup is shown as plain text.
class RichText : public pv::RichText {
 public:
  explicit RichText(const RichTextParams& params) : params_(params) {}
  void build() override;

  /// The current markup, including appended text, with line breaks as "<br/>".
  const std::string& getText() const { return markup_; }
  const std::string& getString() const { return markup_; }
  /// Does nothing if the text is unchanged.
  virtual void setText(const Text& markup = "");
  void setString(const Text& markup) { setText(markup); }
  void appendText(const Text& markup);

  /// Sets the wrap width for the next layout.
  void setWidth(double width, std::optional<double> height = {});
  pv::Size getSize() const { return getContentSize(); }
  /// Sets the default colour of text added later; with `forceUpdate` also of the current text.
  void setColor(pv::Color color) override { params_.style.color = color; }
  void setColor(pv::Color color, bool forceUpdate);
  pv::Color getColor() const override { return params_.style.color; }

 private:
  RichTextParams params_;
  std::string input_, markup_;
};
std::shared_ptr<RichText> newRichText(const RichTextParams& params = {});

}  // namespace PVUI
