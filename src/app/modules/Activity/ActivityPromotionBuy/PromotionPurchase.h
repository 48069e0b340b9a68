#pragma once

#include "app/gamebase/mvc/Component.h"
#include "app/modules/Activity/ActivityInfo.h"
#include "app/modules/Mall/MallEvents.h"

/// Asks how many of a promoted article to buy, and buys them.
class PromotionPurchase : public Component {
 public:
  explicit PromotionPurchase(const PromotedArticle& article) : article_(article) {}

 private:
  void setUp() override;

  PromotedArticle article_;
};

/// Buys from the shop of an activity. A refusal becomes a tip.
void buyPromotionItem(EActiveType shopCode, int itemCode, int amount = 1);
