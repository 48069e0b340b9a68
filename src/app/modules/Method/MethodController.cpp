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

std::shared_ptr<View> MethodController::_initViewClass() { return pv::make<EmptyModule>(); }

Proxy* MethodController::_initProxyInstance() { return GameProxy::getProxy<MethodProxy>(ModuleType::METHOD); }

void MethodController::_onInit() {
  listen(&MethodController::onState);
  forward<&MethodProxy::GetBattleArrayInfo>(METHOD_ARRAYINFO);
  listen(METHOD_ARRAYPOSINFO, &MethodController::askForLineUp);
  listen(&MethodController::onLineUp);
  listen(METHOD_ARRAYDATA, &MethodController::saveLineUp);
  forward<&MethodProxy::LearnBattleArray>(METHOD_LEARN);
  listen(&MethodController::onFormation);
  forward<&MethodProxy::UpLevelBattleArray>(METHOD_PROMOTE);
  SheetCache::load(ResDefine::METHOD_PLIST);
}

void MethodController::askForLineUp(const MethodArrayposinfo& request) {
  methodCache().expectLineUp(request.battleArrayType);
  getProxy<MethodProxy>().GetBattleArrayPosInfo(request);
}

void MethodController::saveLineUp(const MethodArraydata& request) {
  methodCache().expectLineUp(request.battleArrayType);
  getProxy<MethodProxy>().SaveBattleArrayData(request);
}

void MethodController::onState(const Protos::ServerRetBattleArrayInfo& message) {
  methodCache().setMethodData(message);
}

void MethodController::onLineUp(const Protos::ServerRetBattleArrayPosInfo& message) {
  methodCache().setZfPosList(message);
  refreshView(UIMap::METHODLAYER, MethodPage::lineUp);
}

void MethodController::onFormation(const Protos::ServerSendBattleArrayInfo& message) {
  methodCache().setOnlyMethod(message);
  refreshView(UIMap::METHODLAYER, MethodPage::formations);
  refreshView(UIMap::METHOD_EXE);
}
