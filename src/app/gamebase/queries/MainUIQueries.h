#pragma once

#include "app/gamebase/queries/FeatureQueries.h"

/// What the main interface asks of other features, and tells them.
struct MainUIQueries {
  struct QuickBuyRow {
    int itemCode = 0, shopCode = 0;
  };

  Query<bool()> isDailyTaskHangup;
  Query<bool()> getVipIsCanGain;
  std::function<void(const std::vector<QuickBuyRow>&)> showQuickBuy = [](const std::vector<QuickBuyRow>&) {};
};
