#pragma once

#include "app/modules/ToolTip/ToolTipBase.h"

class InfoTipCache;

/// The pending notices, a button for each. It stays open until the last one is gone.
class ToolTipInfoTip : public ToolTipFor<NoInput> {
 public:
  ToolTipInfoTip();

  /// The player's notices. In the gallery it is a separate cache, which the samples fill.
  static InfoTipCache& notices();

 private:
  void fill(const NoInput&, ToolTipProvider& tip) override;
};
