/*
 * Stands between the server and the hang-up's windows: events from the windows become requests,
 * and the server's messages go into the cache. A handler stores the message before it refreshes or
 * opens a view, because the views read the cache and are not handed the data. Requests return
 * nothing; their effect shows when a message arrives.
 */
#include "app/modules/AutoFight/AutoFightController.h"

#include "app/common/Lang.h"
#include "app/gamebase/mvc/GameProxy.h"
#include "app/managers/MsgManager.h"
#include "app/modules/AutoFight/AutoFightCache.h"
#include "app/modules/AutoFight/AutoFightModule.h"
#include "app/modules/AutoFight/AutoFightProxy.h"
#include "app/modules/MainUI/MainUI.h"
#include "app/modules/Public/Cache/ServerTimeCache.h"
#include "app/modules/Public/ViewEvents.h"

using namespace EventType;
using namespace Protos;
using Cache::autoFightCache;
using PimNetEngine::sendProto;

// The module's window is made here and not registered with the other views of the feature.
std::shared_ptr<View> AutoFightController::_initViewClass() { return pv::make<AutoFightModule>(); }

Proxy* AutoFightController::_initProxyInstance() { return GameProxy::getProxy(ModuleType::AUTO_FIGHT); }

void AutoFightController::_onInit() {
  using Self = AutoFightController;
  listen(AUTO_UPLOADDATA, &Self::setPlace);
  listen(AUTO_SPEEDUP, &Self::buySpeedUp);
  listen(AUTO_AWARD_GET, &Self::claimReward);
  // The proxy sends this one, with a message other than that of `claimReward`.
  forward<&AutoFightProxy::obtainHangupReward>(OFFLINE_HANGUP_AWARD);
  listen(AUTO_GETHAANGUP_INFO, &Self::requestHangUpInfo);
  // These four name no event: the parameter type of the handler tells which message it takes.
  listen(&Self::onHangUpInfo);
  listen(&Self::onReward);
  listen(&Self::onPlaceSet);
  listen(&Self::onWorldLevel);
}

// Requests

void AutoFightController::setPlace(const AutoUploaddata& place) {
  // The floor index travels in 8 bits, so it has to stay below 256. A confirmation without a
  // choice arrives here as 0 and 0 and is sent like any other.
  sendProto(ClientSetOutlineHungUp{.fubenId = static_cast<std::uint32_t>(place.fubenId),
                                   .floorIdx = static_cast<std::uint8_t>(place.floorIdx)});
}

void AutoFightController::buySpeedUp(const AutoSpeedup& order) {
  sendProto(ClientHungUpSpeedUp{.id = static_cast<std::uint8_t>(order.id),
                                .costType = static_cast<std::uint8_t>(order.costType)});
}

void AutoFightController::claimReward() { sendProto(ClientGetHangupReward{}); }

void AutoFightController::requestHangUpInfo() { sendProto(ClientGetHangUpInfo{}); }

void AutoFightController::requestSpeedUpInfo() { sendProto(ClientGetSpeedUpInfo{}); }

void AutoFightController::requestLoadData() { sendProto(ClientGetLoadData{}); }

// Messages

void AutoFightController::onHangUpInfo(const ServerSendHungUpInfo& info) {
  autoFightCache().setHangUpInfo(info);
  refreshView(UIMap::BREAD_HANG);
  auto* mainUI = MainUI::shown();
  // Rates can arrive while the main interface is not up. They are in the cache by then, so nothing
  // is lost by leaving.
  if (!mainUI) return;
  mainUI->setExpText();
  if (info.expValue > 0) mainUI->setHnagShow();
}

void AutoFightController::onReward(const ServerSendHangupReward& reward) {
  const auto& clock = Cache::serverTimeCache();
  // The time away is worked out once, at the push, so it does not grow while the window stays
  // open. The window reads the award in its `setUp`, so it must be stored before the window opens.
  autoFightCache().setHangAward(
      {.awards = reward.hangupAwardList,
       .offlineTime = reward.offlineTime,
       .secondsAway = clock.getServerTime() - clock.secondTimeToTime(reward.offlineTime)});
  closeView(UIMap::LOGIN_HANG);  // of an earlier push
  openDimmedView(UIMap::LOGIN_HANG);
}

void AutoFightController::onPlaceSet(const ServerRetSetOutlineHungUp& answer) {
  if (answer.result == 1) MsgManager::showGainGodsRollTipsMsg(Lang::ClientTexts("hang_set_succeed"));
}

void AutoFightController::onWorldLevel(const ServerSendWorldLevel& push) {
  autoFightCache().setWorldLevel(push.worldLevel);
}

void AutoFightController::onSpeedUpInfo(const ServerSendHungUpInfo& reply) {
  autoFightCache().setUpSpeedInfo(reply);
  if (auto* mainUI = MainUI::shown()) mainUI->setExpText();
}

void AutoFightController::onLoadData(const ServerSendHungUpInfo& reply) {
  autoFightCache().setFirstUpInfo(reply);
  // The view is touched only while it is shown; otherwise the reply just waits in the cache.
  if (isShow()) getView()->updateView({});
}
