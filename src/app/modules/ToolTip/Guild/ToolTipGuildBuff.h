#pragma once

#include "app/modules/ToolTip/ToolTipBase.h"

/// The buffs that the player's force holds in the war of the guilds.
class ToolTipGuildBuff : public ToolTipFor<NoInput> {
  void fill(const NoInput&, ToolTipProvider& tip) override;
};
