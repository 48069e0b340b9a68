/*
 * Connects the formation events, the proxy and the cache. Requests go from the events to the
 * proxy, some of them forwarded as they are, and those about a line-up get a callback that
 * remembers which type was asked for. Answers and unasked messages are written to the cache first,
 * and then the screens concerned are refreshed.
 */
#include "app/modules/Method/MethodController.h"

#include "app/gamebase/mvc/EmptyModule.h"
#include "app/gamebase/mvc/GameProxy.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Method/MethodCache.h"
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
  getProxy<MethodProxy>().GetBattleArrayPosInfo(request, storeLineUp(request.battleArrayType));
}

void MethodController::saveLineUp(const MethodArraydata& request) {
  // The type is copied because the callbacks may run after the request has gone. The second
  // callback asks the server for the same line-up again, which puts the stored one back in step
  // with it.
  const LineUpType type = request.battleArrayType;
  getProxy<MethodProxy>().SaveBattleArrayData(request, storeLineUp(type),
                                              owned([this, type] { askForLineUp({type}); }));
}

void MethodController::onState(const Protos::ServerRetBattleArrayInfo& message) {
  methodCache().setMethodData(message);
}

// The answer does not name its type, so the callback carries the type along. It is bound to this
// controller by owned().
MethodProxy::OnLineUp MethodController::storeLineUp(LineUpType type) {
  return owned([type](const MethodCache::LineUp& lineUp) {
    methodCache().setLineUp(type, lineUp);
    // The cache ignores a line-up before the first full report, and the lookup then finds null.
    if (!methodCache().getLineUp(type)) return;  // it came too early
    refreshView(UIMap::METHODLAYER, MethodPage::lineUp);
  });
}

void MethodController::onLineUp(const MethodCache::LineUp& unasked) {
  // The handler is made and run on the spot, so an unasked line-up takes the same path as a
  // requested one.
  storeLineUp(methodCache().getIndex())(unasked);
}

void MethodController::onFormation(const Protos::ServerSendBattleArrayInfo& message) {
  methodCache().setOnlyMethod(message);
  // Only the formations page is refreshed, since a refresh of the line-up page would drop unsaved
  // moves on the board.
  refreshView(UIMap::METHODLAYER, MethodPage::formations);
  refreshView(UIMap::METHOD_EXE);
}
