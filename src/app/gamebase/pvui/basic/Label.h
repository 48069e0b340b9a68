// Text labels.
#pragma once

#include "app/gamebase/pvui/Style.h"
#include "engine/nodes/Label.h"

namespace PVUI {

struct LabelParams;

/// Its size is always that of its text.
class Label : public pv::Label {
 public:
  using pv::Label::Label;
  explicit Label(const LabelParams& params);

  const std::string& getText() const { return getString(); }
  virtual void setText(const Text& text) { setString(text.text()); }
  using pv::Label::setColor;
  void setColor(std::string_view htmlColor) { setColor(htmlColor2Rgb(htmlColor)); }
  /// Enables touches and calls `function` on a tap.
  void touchClick(Callback<Label&> function);

 private:
  friend std::shared_ptr<Label> newCharMapLabel(const LabelParams& params);
};

struct LabelParams {
  double x = 0, y = 0;
  double width = 0, height = 0;  // lines wrap at the width; 0: no wrapping
  pv::Point anchorPoint = POINT_LEFT_BOTTOM;
  Text text = "";
  TextStyle style = {};
  Callback<Label&> onClick = {};
};

std::shared_ptr<Label> newLabel(const LabelParams& params = {});
/// A label in an art font, which fixes size and colours. Of the style only font, kerning and shadow are used.
std::shared_ptr<Label> newBMFontLabel(const LabelParams& params);
/// A label from a character map: a picture with the characters "!" to "z" side by side. Width and height set
/// its box.
std::shared_ptr<Label> newCharMapLabel(const LabelParams& params);

/// Switches a caption from one state's style to another's, and removes the outline of the last.
void changeStyle(pv::Label& caption, const TextStyle& last, const TextStyle& now);

}  // namespace PVUI
