#pragma once

#include "app/modules/ToolTip/ToolTipBase.h"

struct FashionSlot {
  int fashionType = 0;
  std::optional<int> pos = {};
};

/// The pieces that could go into one equipment slot of a look.
class ToolTipFashionView : public ToolTipFor<FashionSlot> {
 public:
  ToolTipFashionView() : ToolTipFor({.minWidth = 10}) {}

 private:
  void fill(const FashionSlot& slot, ToolTipProvider& tip) override;
};
