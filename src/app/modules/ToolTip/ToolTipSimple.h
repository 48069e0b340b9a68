// A tooltip that is only a text.
#pragma once

#include "app/gamebase/pvui/public/ToolTipText.h"
#include "app/managers/ToolTipTypes.h"

class ToolTipSimple : public ToolTip {
 public:
  /// Takes a `ToolTipText` or a `std::string`; all else gives an empty ground.
  std::shared_ptr<ToolTipData> toToolTipData(const std::any& source) override;
  void setData(const std::shared_ptr<ToolTipData>& data) override;
};
