#pragma once

#include "app/gamebase/queries/FeatureQueries.h"

struct DiscountCard {
  std::string name = {};
  int effect = 100;  // the price with it, in percent
  int itemCode = 0;
  bool isNoUsed = false;  // the entry for buying without a card
};

/// What the player can pay with, apart from money.
struct ShopQueries {
  /// The player's discount cards in the order of the buy window, which preselects the last.
  Query<std::vector<DiscountCard>()> getDiscountCards;
};
