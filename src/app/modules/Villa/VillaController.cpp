/*
 * Joins the events of the estate, the server's replies and the views. `_onInit` sets up the
 * routes: one event opens windows, a few act on the map's buildings, and the others go directly to
 * the proxy as requests. Each reply that is handled writes `VillaCache` first and refreshes the
 * views after it, because they read from the cache. Replies about buildings end with
 * `awaitNextEnd`, which keeps a timer running to ask the server again once some work should be
 * finished.
 */
#include "app/modules/Villa/VillaController.h"

#include <limits>

#include "app/gamebase/mvc/GameProxy.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/gamedefine/server/SystemParamDef.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/Villa/VillaCache.h"
#include "app/modules/Villa/VillaModule.h"
#include "app/modules/Villa/VillaWork.h"
#include "engine/draw/SheetCache.h"

using namespace EventType;
using namespace Protos;
using Cache::villaCache;

namespace {

/// The windows by their number in `VILLA_OPENMODULE`. `argument` is what each opens with.
struct Window {
  int index = 0;
  UIMap viewPath = {};
  Define::OpenType openType = Define::OPEN_WINDOWS_SCALE;
  // Points to the field of the request that is passed to the window; null for windows that open
  // without an argument.
  int VillaOpenmodule::*argument = nullptr;
};
// Looked up by `index` and not by position, so the order is free, but the numbers must match those
// that the senders of the event use.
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

}  // namespace

std::shared_ptr<View> VillaController::_initViewClass() { return pv::make<VillaModule>(); }

Proxy* VillaController::_initProxyInstance() { return GameProxy::getProxy<VillaProxy>(ModuleType::VILLA); }

void VillaController::_onInit() {
  using Self = VillaController;
  SheetCache::load(ResDefine::VILLA_PLIST);
  listen(VILLA_OPENMODULE, &Self::openWindow);
  forward<&VillaProxy::sendReqBuildData>(VILLA_HOUSE_INFO);
  forward<&VillaProxy::sendReqBuildLevelUp>(VILLA_REDBUILDLEVEL_UP);
  forward<&VillaProxy::sendReqUpLobby>(VILLA_REQUPLOBBY);
  // Despite its name this event speeds up work under way, and the clock on the map sends it. An
  // upgrade is requested by `VILLA_REDBUILDLEVEL_UP`, or `VILLA_REQUPLOBBY` for the lobby.
  forward<&VillaProxy::sendReqSpeedBuild>(VILLA_UPLEVEL);
  forward<&VillaProxy::sendReqBuildSettled>(VILLA_BUILDSETTLED);
  forward<&VillaProxy::sendReqBuildReaping>(VILLA_BUILDREAPING);
  forward<&VillaProxy::sendReqSingleBuildInfo>(VILLA_SINGLEINFO);
  forward<&VillaProxy::sendReqGroceryItemsInfo>(VILLA_GROCERY_INFO);
  forward<&VillaProxy::sendReqRefreshGrocery>(VILLA_REFSHFROCERY);
  forward<&VillaProxy::sendReqShopping>(VILLA_REQSHOPPING);
  forward<&VillaProxy::ReqStageDispatchKnight>(VILLA_DISPATCHKNIGHT);
  forward<&VillaProxy::sendReqRecallKnight>(VILLA_RECALLKNIGHT);
  forward<&VillaProxy::sendReqSmithyMergeItem>(VILLA_MERGEITEM);
  forward<&VillaProxy::sendReqVillaTaskInfo>(VILLA_TASKINFO);
  forward<&VillaProxy::sendReqVillaDispatchTask>(VILLA_DISTASK);
  forward<&VillaProxy::sendReqVillaFinishTask>(VILLA_FINISHTASK);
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
  // An unknown number opens nothing.
  if (window == std::end(WINDOWS)) return;
  openView(window->viewPath, {.openType = window->openType, .isAddAlertBg = true},
           window->argument ? std::any(request.*window->argument) : std::any());
}

// The buildings

void VillaController::awaitNextEnd() {
  constexpr double NEVER = std::numeric_limits<double>::infinity();
  double wait = NEVER;
  bool isLate = false;
  for (const std::int64_t end : villaCache().getWorkEnds()) {
    const auto left = static_cast<double>(VillaWork::secondsLeft(end));
    // The time is up, but the cache still lists the work, so the server has not yet reported its
    // end.
    if (left < 0)
      isLate = true;
    else
      wait = std::min(wait, left + 1);
  }
  if (isLate)
    wait = std::min(wait, pause_);
  else
    pause_ = FIRST_PAUSE;
  // No work goes on, so there is nothing to ask until a reply brings some.
  if (wait == NEVER) return question_.stop();
  question_ = scheduleOnce(wait, [this] {
    pause_ *= 2;
    EventDispatcher::dispatchEvent(VILLA_HOUSE_INFO);
    // Plans the next question without waiting for the reply, so a lost reply does not end the
    // asking. A reply that does arrive plans it anew from fresh data.
    awaitNextEnd();
  });
}

void VillaController::forgetBuildings() {
  // Without the buildings on the map, the timer would go on asking the server for them.
  question_.stop();
  buildLayer_.removeList();
}

void VillaController::_RspBuildData(const ServerRspBuildData& reply) {
  constexpr int STAGE = number(Define::EVILLAHOUSETYPE::stage);
  constexpr int SMITHY = number(Define::EVILLAHOUSETYPE::smithy);
  // The old levels and knights must be read before the cache is overwritten, or the comparisons
  // below would find no difference.
  const int stageLevel = villaCache().getVillLevelByBuildId(STAGE);
  // A copy on purpose: a reference would show the new knights after the update.
  const auto stageKnights = villaCache().getStageKnightData();
  const int smithyLevel = villaCache().getVillLevelByBuildId(SMITHY);
  villaCache().setVillaLobbyData(reply.level, reply.upTime);
  villaCache().setOtherVillaData(reply.villageBuildArray);
  refreshView(UIMap::CREATR_VILLA);
  // These windows are built anew: a tap on the one would be lost, and what was chosen in the other.
  if (villaCache().getVillLevelByBuildId(STAGE) != stageLevel ||
      villaCache().getStageKnightData() != stageKnights)
    refreshView(UIMap::STAGE_VILLA);
  if (villaCache().getVillLevelByBuildId(SMITHY) != smithyLevel) refreshView(UIMap::SMITHY_VILLA);
  buildLayer_.creatr();
  refreshView(UIMap::BUILDUP_VILLA);  // or it would go on showing an upgrade that has ended
  awaitNextEnd();
}

void VillaController::_RspBuildLevelUp(const ServerRspBuildLevelUp& reply) {
  // An empty reply changes nothing. Otherwise only the first record is used.
  if (reply.villageBuildArray.empty()) return;
  villaCache().upDataVillaData(reply.villageBuildArray.front());
  refreshView(UIMap::CREATR_VILLA);
  refreshView(UIMap::STAGE_VILLA);
  buildLayer_.creatr();
  refreshView(UIMap::BUILDUP_VILLA);
  awaitNextEnd();
}

void VillaController::_RepUpLobby(const ServerRepUpLobby& reply) {
  // In map pixels, as `updateView` expects. Only the lobby is drawn again here; the other
  // buildings keep their nodes and count-downs.
  constexpr pv::Point LOBBY_PLACE{1400, 2300};
  constexpr int LOBBY = number(Define::EVILLAHOUSETYPE::lobby);
  villaCache().setVillaLobbyData(reply.level, reply.upTime);
  buildLayer_.updateView(villaconfig::LOBBY_MODEL, LOBBY_PLACE, LOBBY, reply.upTime);
  refreshView(UIMap::CREATR_VILLA);  // it shows the money
  refreshView(UIMap::BUILDUP_VILLA);
  awaitNextEnd();
}

// Grocery, smithy and quests

void VillaController::_RepGroceryItemsInfo(const ServerRepGroceryItemsInfo& reply) {
  villaCache().setVillaGroceryData(reply);
  refreshView(UIMap::GTOCERY_VILLA, 1);
}

void VillaController::_RepSmithyMergeItem(const ServerRepSmithyMergeItem& reply) {
  // Any other code leaves the window as it is.
  if (reply.code == 0) refreshView(UIMap::SMITHY_VILLA);
}

void VillaController::_RspTaskData(const ServerRepVillaTaskInfo& reply) {
  villaCache().setVillaQuestData(reply.villageTaskList);
  refreshView(UIMap::QUEST_VILLA);
}

void VillaController::_RepVillaDispatchTask(const ServerRepVillaDispatchTask& reply) {
  // Merged into the list, so quests that the reply does not mention stay.
  villaCache().updataQuestData(reply.villageTaskList);
  refreshView(UIMap::QUEST_VILLA);
}

void VillaController::_RepVillaFinishTask(const ServerRepVillaFinishTask& reply) {
  // The finished quest goes first. If the reply brings a new one under the same `sortId`, the
  // opposite order would delete it again.
  villaCache().removeQuestData(reply.sortId);
  villaCache().updataQuestData(reply.villageTaskList);
  refreshView(UIMap::QUEST_VILLA);
}
