#pragma once

#include "app/modules/ToolTip/Compare/ToolTipCompareWithCur.h"

/// The comparison for a cell of the guild's storage. Any other input shows nothing.
class ToolTipGuildStorage : public ToolTipCompareWithCur {
 public:
  std::shared_ptr<ToolTipData> toToolTipData(const std::any& source) override;
};
