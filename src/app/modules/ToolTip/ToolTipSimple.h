// A tooltip that is only a text.
#pragma once

#include "app/gamebase/pvui/basic/richText/RichText.h"
#include "app/modules/ToolTip/ToolTipTypes.h"

class ToolTipSimple : public ToolTip {
 public:
  struct Content {
    std::string text = {};             // markup
    std::optional<double> width = {};  // of the tooltip; the text wraps within its margins
    PVUI::RichTextStyle style = {};
  };

  /// Takes a `Content` or a `std::string`; all else gives an empty ground.
  std::shared_ptr<ToolTipData> toToolTipData(const std::any& source) override;
  void setData(const std::shared_ptr<ToolTipData>& data) override;
};
