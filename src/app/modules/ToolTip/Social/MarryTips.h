// The tooltips of the marriage screens.
#pragma once

#include "app/modules/ToolTip/ToolTipBase.h"

struct LoverHeartTip {
  int index = 0;  // the heart's level
};

/// What a level of the lovers' heart grants.
class ToolTipLoverHeart : public ToolTipFor<LoverHeartTip> {
 public:
  ToolTipLoverHeart();

 private:
  void fill(const LoverHeartTip& heart, ToolTipProvider& tip) override;
};

/// The rules of marriage, on a wedding card.
class ToolTipMarryExplain : public ToolTipFor<NoInput> {
 public:
  ToolTipMarryExplain();

 private:
  void fill(const NoInput&, ToolTipProvider& tip) override;
};

/// The couple's story, on the same card.
class ToolTipMarryRecord : public ToolTipMarryExplain {
  void fill(const NoInput&, ToolTipProvider& tip) override;
};
