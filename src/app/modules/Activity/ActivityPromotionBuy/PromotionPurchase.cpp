/*
 * Opens the buy window for one promoted article and turns the chosen amount into a purchase event.
 * The article given to the constructor supplies the item, price, unit and upper limit. Both ways
 * out of the window remove this component.
 */
#include "app/modules/Activity/ActivityPromotionBuy/PromotionPurchase.h"

#include "app/gamebase/pvui/public/BuyWindow.h"
#include "app/modules/Activity/Kit/ActivityPage.h"

void PromotionPurchase::setUp() {
  // Serves only for the cell, name and colour; the price comes from the article.
  const ItemData item(article_.itemCode);
  addChild(UIPublic::newBuyWindow({.value = {.itemCellData = newItemCellData({.itemData = item}),
                                             .itemName = item.getName(),
                                             .nameColor = item.getNameColor(),
                                             .price = article_.price,
                                             .unit = article_.unit,
                                             .maxNum = article_.limitAmount,
                                             .defaultNum = 1},
                                   .buyCategory = UIPublic::BUY_PROMOTION_CATEGORY,
                                   .onBuy =
                                       [this](PVUI::Button&, const UIPublic::MallArticle& bought) {
                                         // `shopCode` carries the activity code here, not a mall
                                         // shop.
                                         buyPromotionItem(static_cast<EActiveType>(article_.shopCode),
                                                          article_.itemCode, static_cast<int>(bought.amount));
                                         // Comes last because removal may release this component,
                                         // and the purchase still reads `article_`.
                                         removeFromParent();
                                       },
                                   .onClose = [this] { removeFromParent(); }}));
}

// Only sends the event, without callbacks for the result.
void buyPromotionItem(EActiveType shopCode, int itemCode, int amount) {
  EventDispatcher::dispatchEvent(EventType::ACTIVITY_BUY_PROMOTION_ITEM,
                                 {.shopCode = shopCode, .itemCode = itemCode, .amount = amount});
}
