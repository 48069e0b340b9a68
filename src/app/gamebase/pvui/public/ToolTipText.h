// The content of a tooltip that is only a text, `ToolTipType::SIMPLE`.
#pragma once

#include "app/gamebase/pvui/basic/richText/RichText.h"

struct ToolTipText {
  std::string text = {};             // markup
  std::optional<double> width = {};  // of the tooltip; the text wraps within its margins
  PVUI::RichTextStyle style = {};
};
