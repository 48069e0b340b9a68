#pragma once

#include "app/modules/ToolTip/ToolTipBase.h"
#include "schema/remote/gamemsg.h"

/// The couples that have passed the date dungeon, fastest first.
class ToolTipDateCopyRank : public ToolTipFor<Proto::Game::SSMarryCopyToplistInfoEx> {
  void fill(const Proto::Game::SSMarryCopyToplistInfoEx& ranking, ToolTipProvider& tip) override;
};
