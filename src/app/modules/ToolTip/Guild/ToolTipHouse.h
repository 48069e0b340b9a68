#pragma once

#include "app/modules/ToolTip/Compare/ToolTipCompareWithCur.h"

/// The comparison for an `ItemCellHouse`, with the cell's button. Any other input shows nothing.
class ToolTipHouse : public ToolTipCompareWithCur {
 public:
  std::shared_ptr<ToolTipData> toToolTipData(const std::any& source) override;
};
