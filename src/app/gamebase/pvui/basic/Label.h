// Texts.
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
  /// From now on a tap on the text calls `function`.
  void touchClick(Callback<Label&> function);

 private:
  friend std::shared_ptr<Label> newCharMapLabel(const LabelParams& params);
};

struct LabelParams {
  double x = 0, y = 0;
  double width = 0, height = 0;  // lines break at the width; 0: only where the text has line breaks
  pv::Point anchorPoint = POINT_LEFT_BOTTOM;
  Text text = "";
  TextStyle style = {};
  Callback<Label&> onClick = {};
};

std::shared_ptr<Label> newLabel(const LabelParams& params = {});
/// In an art font, which has a size and colours of its own; of the style only font, kerning and shadow count.
std::shared_ptr<Label> newBMFontLabel(const LabelParams& params);
/// From a picture in which the characters from "!" to "z" stand side by side. Width and height give it a
/// room.
std::shared_ptr<Label> newCharMapLabel(const LabelParams& params);

/// For captions that follow the state of their control: an outline of the last state goes with it.
void changeStyle(pv::Label& caption, const TextStyle& last, const TextStyle& now);

}  // namespace PVUI
