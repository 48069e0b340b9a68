#pragma once

#include "app/modules/ToolTip/Compare/ToolTipCompareNew.h"

/// The tooltip of an item cell or its data. For a piece of a mount, a look or the pet light, the piece that
/// is worn in its place stands to the left.
class ToolTipCompareWithCur : public ToolTipCompareNew {
 public:
  std::shared_ptr<ToolTipData> toToolTipData(const std::any& source) override;
};
