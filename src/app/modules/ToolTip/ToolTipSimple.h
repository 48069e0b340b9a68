#pragma once

#include "app/modules/ToolTip/ToolTipBase.h"

/// A tooltip that is only a text, `ToolTipType::SIMPLE`.
class ToolTipSimple : public ToolTipBase {
 public:
  ToolTipSimple() : ToolTipBase({.minWidth = 10}) {}

  /// Takes a `ToolTipText` or a `std::string`. Any other input shows the empty panel.
  std::shared_ptr<ToolTipData> toToolTipData(const std::any& source) override;
};
