/*
 * Connects the shop's messages with its cache and its windows. Each list of purchases replaces the
 * one in the cache and then raises SHOP_GOODS_CHANGED, at which open windows read the cache again.
 * Purchases go the other way, through the proxy.
 */
#include "app/modules/Shop/ShopController.h"

#include "app/gamebase/mvc/EmptyModule.h"
#include "app/gamebase/mvc/GameController.h"
#include "app/gamebase/mvc/GameProxy.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Shop/ShopCache.h"
#include "app/modules/Shop/ShopEvents.h"
#include "engine/core/Log.h"
#include "engine/draw/SheetCache.h"

using namespace Protos;

ShopController& ShopController::get() { return *GameController::getCtrl<ShopController>(ModuleType::SHOP); }

std::shared_ptr<View> ShopController::_initViewClass() { return pv::make<EmptyModule>(); }

Proxy* ShopController::_initProxyInstance() { return GameProxy::getProxy(ModuleType::SHOP); }

void ShopController::_onInit() {
  pv::SheetCache::load(ResDefine::SHOP_PLIST);
  listen(&ShopController::onBuyItem);
  listen(&ShopController::onPlayLimitList);
  listen(&ShopController::onSystemLimitList);
  listen(&ShopController::onShopChange);
}

// Changes no numbers: what is left to buy follows from the limit lists, which come in messages of
// their own.
void ShopController::onBuyItem(const ServerRepBuyItem&) { pv::Log::line("the purchase was made"); }

void ShopController::onPlayLimitList(const ServerrepPlayLimitList& purchases) {
  // Stored before the event is raised, because the listeners read the remaining numbers from the
  // cache.
  Cache::shopCache().setPersonLimitList(purchases.list);
  EventDispatcher::dispatchEvent(EventType::SHOP_GOODS_CHANGED, {});
}

void ShopController::onSystemLimitList(const ServerrepSystemLimitList& purchases) {
  Cache::shopCache().setSystemLimitList(purchases.list);
  EventDispatcher::dispatchEvent(EventType::SHOP_GOODS_CHANGED, {});
}

// Nothing is taken from the message. The event is enough, since listing the goods looks up the
// offers and the time afresh.
void ShopController::onShopChange(const ServerrepShopChange&) {
  EventDispatcher::dispatchEvent(EventType::SHOP_GOODS_CHANGED, {});
}
