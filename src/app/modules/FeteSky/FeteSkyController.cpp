/*
 * Takes in the server's worship answers and hands them to the window by way of the cache. The
 * module has an empty view of its own; the visible window is refreshed by its id.
 */
#include "app/modules/FeteSky/FeteSkyController.h"

#include "app/gamebase/mvc/EmptyModule.h"
#include "app/gamebase/mvc/GameController.h"
#include "app/gamebase/mvc/GameProxy.h"
#include "app/modules/FeteSky/FeteSkyCache.h"
#include "app/modules/Public/ViewEvents.h"

FeteSkyController& FeteSkyController::get() {
  return *GameController::getCtrl<FeteSkyController>(ModuleType::FETE_SKY);
}

std::shared_ptr<View> FeteSkyController::_initViewClass() { return pv::make<EmptyModule>(); }

Proxy* FeteSkyController::_initProxyInstance() { return GameProxy::getProxy(ModuleType::FETE_SKY); }

void FeteSkyController::_onInit() { listen(&FeteSkyController::onFeteInfo); }

void FeteSkyController::onFeteInfo(const Protos::ServerRepWorshipInfo& info) {
  // Stored before the refresh, because the window reads the count from the cache.
  Cache::feteSkyCache().setFeteInfo(info);
  refreshView(UIMap::FETE_SKY_VIEW);
}
