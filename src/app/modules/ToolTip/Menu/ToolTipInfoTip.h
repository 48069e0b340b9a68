#pragma once

#include "app/modules/ToolTip/ToolTipBase.h"

/// The pending notices, a button for each. It stays open until the last one is gone.
class ToolTipInfoTip : public ToolTipFor<NoInput> {
 public:
  ToolTipInfoTip();

 private:
  void fill(const NoInput&, ToolTipProvider& tip) override;
};
