#pragma once

#include <functional>
#include <string>
#include <vector>

#include "app/gamedefine/client/EventType.h"

struct MarketCandidate {
  std::string name = {};
  std::function<void(const MarketCandidate&)> onClick = {};
  bool operator==(const MarketCandidate& other) const { return name == other.name; }
};

/// What the market's search box suggests. It is also the input of `ToolTipType::MARKET_SEARCH_TIP`.
struct EventType::MarketSearchTip {
  std::vector<MarketCandidate> dataProvider = {};
};
