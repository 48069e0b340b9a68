#include "app/modules/Method/MethodController.h"

#include "app/gamebase/mvc/EmptyModule.h"
#include "app/gamebase/mvc/GameProxy.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Method/MethodCache.h"
#include "app/modules/Method/MethodProxy.h"
#include "app/modules/Public/ViewEvents.h"
#include "engine/draw/SheetCache.h"

using namespace EventType;
using Cache::methodCache;
using EventDispatcher::dispatchEvent;

std::shared_ptr<View> MethodController::_initViewClass() { return pv::make<EmptyModule>(); }

Proxy* MethodController::_initProxyInstance() { return GameProxy::getProxy<MethodProxy>(ModuleType::METHOD); }

void MethodController::_onInit() {
  listen(&MethodController::onState);
  listen(METHOD_ARRAYINFO, &MethodController::askForState);
  listen(METHOD_ARRAYPOSINFO, &MethodController::askForLineUp);
  listen(&MethodController::onLineUp);
  listen(METHOD_ARRAYDATA, &MethodController::saveLineUp);
  listen(METHOD_LEARN, &MethodController::learn);
  listen(&MethodController::onFormation);
  listen(METHOD_PROMOTE, &MethodController::upgrade);
  SheetCache::load(ResDefine::METHOD_PLIST);
}

void MethodController::askForState() { getProxy<MethodProxy>().GetBattleArrayInfo(); }

void MethodController::askForLineUp(const MethodArrayposinfo& request) {
  methodCache().expectLineUp(request.battleArrayType);
  getProxy<MethodProxy>().GetBattleArrayPosInfo(request);
}

void MethodController::saveLineUp(const MethodArraydata& request) {
  methodCache().expectLineUp(request.battleArrayType);
  getProxy<MethodProxy>().SaveBattleArrayData(request);
}

void MethodController::learn(const MethodLearn& request) {
  getProxy<MethodProxy>().LearnBattleArray(request);
}

void MethodController::upgrade(const MethodPromote& request) {
  getProxy<MethodProxy>().UpLevelBattleArray(request);
}

void MethodController::onState(const Protos::ServerRetBattleArrayInfo& message) {
  methodCache().setMethodData(message);
}

void MethodController::onLineUp(const Protos::ServerRetBattleArrayPosInfo& message) {
  methodCache().setZfPosList(message);
  dispatchEvent(PUBLIC_VIEW_UPDATE, {UIMap::METHODLAYER, MethodPage::lineUp});
}

void MethodController::onFormation(const Protos::ServerSendBattleArrayInfo& message) {
  methodCache().setOnlyMethod(message);
  dispatchEvent(PUBLIC_VIEW_UPDATE, {UIMap::METHODLAYER, MethodPage::formations});
  dispatchEvent(PUBLIC_VIEW_UPDATE, {UIMap::METHOD_EXE});
}
