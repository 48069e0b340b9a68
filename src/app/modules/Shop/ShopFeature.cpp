/*
 * Registers the controller and the proxy of the shop and the two windows, the list of goods and
 * the purchase window.
 */
#include "app/gamebase/mvc/Feature.h"
#include "app/modules/Shop/Components/ShopBuyConfirm.h"
#include "app/modules/Shop/Components/ShopView.h"
#include "app/modules/Shop/ShopController.h"

FEATURE(Shop) {
  feature.controller<ShopController>(ModuleType::SHOP);
  feature.proxy<ShopProxy>(ModuleType::SHOP);
  feature.view<ShopView>(UIMap::SHOP_VIEW);
  feature.view<ShopBuyConfirm>(UIMap::SHOP_BUY_CONFIRM);
}
