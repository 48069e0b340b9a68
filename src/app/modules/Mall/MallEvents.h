// The events of the mall.
#pragma once

#include <optional>

#include "app/gamedefine/client/EventType.h"
#include "schema/remote/gamedef.h"

/// An article on promotion.
struct PromotedArticle {
  int limitAmount = 0;  // the most that the player may buy
  int itemCode = 0;
  int price = 0;
  Proto::Public::EPriceUnit unit = {};
  int shopCode = 0;  // of its activity
};

/// Asks to buy an item that the player lacks, or an article of a promotion.
struct EventType::MallQuickBuy {
  int shopCode = 0;
  int itemCode = 0;
  int amount = 0;
  int buyCategory = 0;  // with `BUY_PROMOTION_CATEGORY` it is `item` that is bought
  std::optional<PromotedArticle> item = {};
};

/// The opening value of `ModuleType::MALL_LIMITBUY`: the tab to show first.
enum class MallTab { diamond };
