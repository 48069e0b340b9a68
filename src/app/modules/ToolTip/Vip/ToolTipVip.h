#pragma once

#include "app/modules/ToolTip/ToolTipBase.h"

struct VipLevel {
  int level = 0;
};

/// The attributes and the power that one VIP level adds.
class ToolTipVip : public ToolTipFor<VipLevel> {
  void fill(const VipLevel& vip, ToolTipProvider& tip) override;
};
