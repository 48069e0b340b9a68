#include "app/modules/Villa/VillaController.h"

#include "app/gamebase/mvc/GameProxy.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/gamedefine/server/SystemParamDef.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/Villa/VillaCache.h"
#include "app/modules/Villa/VillaModule.h"
#include "engine/draw/SheetCache.h"

using namespace EventType;
using namespace Protos;
using Cache::villaCache;
using EventDispatcher::dispatchEvent;

namespace {

/// The windows by their number in `VILLA_OPENMODULE`. `argument` is what each opens with.
struct Window {
  int index = 0;
  UIMap viewPath = {};
  Define::OpenType openType = Define::OPEN_WINDOWS_SCALE;
  int VillaOpenmodule::*argument = nullptr;
};
constexpr Window WINDOWS[] = {
    {1, UIMap::CREATR_VILLA},
    {2, UIMap::GTOCERY_VILLA},
    {3, UIMap::STAGE_VILLA},
    {4, UIMap::STAGE_SEND_VILLA, Define::OPEN_WINDOWS_SCALE, &VillaOpenmodule::pos},
    {5, UIMap::SMITHY_VILLA},
    {6, UIMap::SETTLED_VILLA, Define::OPEN_WINDOWS_SCALE, &VillaOpenmodule::buildType},
    {7, UIMap::ENTER_VILLA, Define::OPEN_WINDOWS_SCALE, &VillaOpenmodule::buildType},
    {8, UIMap::BUILDUP_VILLA, Define::OPEN_WINDOWS_SCALE, &VillaOpenmodule::buildType},
    {9, UIMap::QUEST_VILLA, Define::OPEN_WINDOWS_NORMAL},
};

void refresh(UIMap viewPath, const std::any& values = {}) {
  dispatchEvent(PUBLIC_VIEW_UPDATE, {viewPath, values});
}

}  // namespace

std::shared_ptr<View> VillaController::_initViewClass() { return pv::make<VillaModule>(); }

Proxy* VillaController::_initProxyInstance() { return GameProxy::getProxy<VillaProxy>(ModuleType::VILLA); }

void VillaController::_onInit() {
  using Self = VillaController;
  SheetCache::load(ResDefine::VILLA_PLIST);
  listen(VILLA_OPENMODULE, &Self::openWindow);
  listen(VILLA_HOUSE_INFO, &Self::askForEstate);
  listen(VILLA_REDBUILDLEVEL_UP, &Self::forward<VillaRedbuildlevelUp, &VillaProxy::sendReqBuildLevelUp>);
  listen(VILLA_REQUPLOBBY, &Self::forward<VillaRequplobby, &VillaProxy::sendReqUpLobby>);
  listen(VILLA_UPLEVEL, &Self::forward<VillaUplevel, &VillaProxy::sendReqSpeedBuild>);
  listen(VILLA_BUILDSETTLED, &Self::forward<VillaBuildsettled, &VillaProxy::sendReqBuildSettled>);
  listen(VILLA_BUILDREAPING, &Self::forward<VillaBuildreaping, &VillaProxy::sendReqBuildReaping>);
  listen(VILLA_SINGLEINFO, &Self::forward<VillaSingleinfo, &VillaProxy::sendReqSingleBuildInfo>);
  listen(VILLA_GROCERY_INFO, &Self::forward<VillaGroceryInfo, &VillaProxy::sendReqGroceryItemsInfo>);
  listen(VILLA_REFSHFROCERY, &Self::forward<VillaRefshfrocery, &VillaProxy::sendReqRefreshGrocery>);
  listen(VILLA_REQSHOPPING, &Self::forward<VillaReqshopping, &VillaProxy::sendReqShopping>);
  listen(VILLA_DISPATCHKNIGHT, &Self::forward<VillaDispatchknight, &VillaProxy::ReqStageDispatchKnight>);
  listen(VILLA_RECALLKNIGHT, &Self::forward<VillaRecallknight, &VillaProxy::sendReqRecallKnight>);
  listen(VILLA_MERGEITEM, &Self::forward<VillaMergeitem, &VillaProxy::sendReqSmithyMergeItem>);
  listen(VILLA_TASKINFO, &Self::askForQuests);
  listen(VILLA_DISTASK, &Self::forward<VillaDistask, &VillaProxy::sendReqVillaDispatchTask>);
  listen(VILLA_FINISHTASK, &Self::forward<VillaFinishtask, &VillaProxy::sendReqVillaFinishTask>);
  listen(VILLA_CIRCLESHOW, &Self::hideMenus);
  listen(VILLA_STOPTIME, &Self::stopCountDowns);
  listen(VILLA_REMOVELIST, &Self::forgetBuildings);

  listen(&Self::_RspBuildData);
  listen(&Self::_RspBuildLevelUp);
  listen(&Self::_RepUpLobby);
  listen(&Self::_RspTaskData);
  listen(&Self::_RepGroceryItemsInfo);
  listen(&Self::_RepVillaDispatchTask);
  listen(&Self::_RepVillaFinishTask);
  listen(&Self::_RepSmithyMergeItem);
}

void VillaController::openWindow(const VillaOpenmodule& request) {
  const auto* window = std::ranges::find(WINDOWS, request.index, &Window::index);
  if (window == std::end(WINDOWS)) return;
  dispatchEvent(PUBLIC_OPEN_VIEW,
                {.viewPath = window->viewPath,
                 .mask = {.openType = window->openType, .isAddAlertBg = true},
                 .values = window->argument ? std::any(request.*window->argument) : std::any()});
}

// The buildings

void VillaController::_RspBuildData(const ServerRspBuildData& reply) {
  villaCache().setVillaLobbyData(reply.level, reply.upTime);
  villaCache().setOtherVillaData(reply.villageBuildArray);
  refresh(UIMap::CREATR_VILLA);
  buildLayer_.creatr();
  refresh(UIMap::BUILDUP_VILLA);  // or it would go on showing an upgrade that has ended
}

void VillaController::_RspBuildLevelUp(const ServerRspBuildLevelUp& reply) {
  if (reply.villageBuildArray.empty()) return;
  const CommVillageBuildData& building = reply.villageBuildArray.front();
  villaCache().upDataVillaData(building);
  refresh(UIMap::CREATR_VILLA);
  refresh(UIMap::STAGE_VILLA);
  buildLayer_.creatr();
  refresh(UIMap::BUILDUP_VILLA, int{building.buildType});
}

void VillaController::_RepUpLobby(const ServerRepUpLobby& reply) {
  constexpr pv::Point LOBBY_PLACE{1400, 2300};
  constexpr int LOBBY = number(Define::EVILLAHOUSETYPE::lobby);
  villaCache().setVillaLobbyData(reply.level, reply.upTime);
  buildLayer_.updateView(villaconfig::LOBBY_MODEL, LOBBY_PLACE, LOBBY, reply.upTime);
  refresh(UIMap::CREATR_VILLA);  // it shows the money
  refresh(UIMap::BUILDUP_VILLA, LOBBY);
}

// Grocery, smithy and quests

void VillaController::_RepGroceryItemsInfo(const ServerRepGroceryItemsInfo& reply) {
  villaCache().setVillaGroceryData(reply);
  refresh(UIMap::GTOCERY_VILLA, 1);
}

void VillaController::_RepSmithyMergeItem(const ServerRepSmithyMergeItem& reply) {
  if (reply.code == 0) refresh(UIMap::SMITHY_VILLA);
}

void VillaController::_RspTaskData(const ServerRepVillaTaskInfo& reply) {
  villaCache().setVillaQuestData(reply.villageTaskList);
  refresh(UIMap::QUEST_VILLA, 1);
}

void VillaController::_RepVillaDispatchTask(const ServerRepVillaDispatchTask& reply) {
  villaCache().updataQuestData(reply.villageTaskList);
  refresh(UIMap::QUEST_VILLA, 1);
}

void VillaController::_RepVillaFinishTask(const ServerRepVillaFinishTask& reply) {
  villaCache().removeQuestData(reply.sortId);
  villaCache().updataQuestData(reply.villageTaskList);
  refresh(UIMap::QUEST_VILLA, 2);
}
