#pragma once

#include "app/modules/ToolTip/Menu/MarketEvents.h"
#include "app/modules/ToolTip/ToolTipBase.h"

/// The drop-down list under a search box. While it is shown, `MARKET_SEARCH_TIP` replaces its rows.
class ToolTipMarketSearch : public ToolTipFor<EventType::MarketSearchTip> {
 public:
  ToolTipMarketSearch() : ToolTipFor({.minWidth = 200, .paddingTop = 5, .paddingBottom = 20}) {}

 private:
  void fill(const EventType::MarketSearchTip& search, ToolTipProvider& tip) override;
};
