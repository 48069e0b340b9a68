/*
 * Starts the client and carries it back and forth between login and play. `run` prepares the
 * services and opens a scene; `enterGameScene` opens the game's modules before it starts to
 * receive messages, and `backToLogin` cuts the connection before it tears the windows down.
 * `State` keeps the last role and the timer of a fast login, which both of these cancel.
 */
#include "app/managers/FlowManager.h"

#include "RMIEngine/MessageManager.h"
#include "RMIEngine/RemoteCarrier.h"
#include "app/common/Scheduler.h"
#include "app/export/PimNetEngine.h"
#include "app/gamebase/mvc/Feature.h"
#include "app/gamebase/mvc/GameController.h"
#include "app/gamebase/mvc/GameProxy.h"
#include "app/gamebase/pvui/basic/Tips.h"
#include "app/gamebase/pvui/basic/Waiting.h"
#include "app/globalvar/Settings.h"
#include "app/managers/Cache.h"
#include "app/managers/LayerManager.h"
#include "app/managers/MessageHandler.h"
#include "app/managers/ModuleManager.h"
#include "app/managers/PushNotificationManager.h"
#include "app/managers/SDKUtil.h"
#include "app/managers/SoundManager.h"
#include "app/modules/Login/LoginCache.h"
#include "app/modules/Login/LoginEvents.h"
#include "app/modules/Setting/SettingCache.h"
#include "engine/core/App.h"
#include "engine/files/KeyValueStore.h"
#include "engine/net/TappedRequests.h"

namespace FlowManager {
namespace {

struct State {
  bool noticePlayed = true;
  Role role;
  // 0 means that no timer is pending.
  Scheduler::Id giveUp = 0;  // of the fast login
};

State& state() { return pv::moduleState<State>(); }

void onForeground(bool foreground) {
  if (foreground)
    EventDispatcher::dispatchEvent(EventType::APP_ENTER_FOREGROUND);
  else
    EventDispatcher::dispatchEvent(EventType::APP_ENTER_BACKGROUND);
}

void preSendProto() {
  for (const auto& [place, send] : Features::all().entryRequests) send();
}

/// Who orders something waits until the server has dealt with it, so that every tap is made on a screen that
/// is up to date.
void waitForOrders(bool waits) {
  constexpr auto key = "order";
  waits ? PVUI::showWaiting(key) : PVUI::closeWaiting(key);
}

double storedVolume(const char* key) { return static_cast<double>(pv::KeyValueStore::getInteger(key, 50)); }

}  // namespace

void run() {
  pv::TappedRequests::onWait(waitForOrders);
  if (settings().REMOTE_CALLS) MessageHandler::init();
  GameProxy::init();
  GameController::init();
  LayerManager::init();
  PushNotificationManager::init();
  SDKUtil::init();
  SoundManager::setMusicVolume(storedVolume("musicNum"));
  // This key differs from the one above by its last letter; with one key, both volumes would be
  // the same.
  SoundManager::setSoundVolume(storedVolume("musicNumm"));
  // Without a login the role is the default one, server 0 and id 0, which equals the initial
  // state, so no cache is cleared.
  if (settings().IGONRE_LOGIN)
    enterGameScene();
  else
    enterLoginScene();
  PVEngine::addEnterForeBackGroundEventListener(onForeground);
}

void enterLoginScene() {
  ModuleManager::closeAll();
  ModuleManager::open(ModuleType::LOGIN, {.playSound = false});
}

void enterGameScene(const Role& role) {
  // Otherwise the timer of `fastLogin` would send the player back to the login scene after 5 s.
  Scheduler::unschedule(std::exchange(state().giveUp, 0));
  // `exchange` stores the new role and hands back the old one, so a reconnect with the same role
  // keeps its caches.
  if (std::exchange(state().role, role) != role) Cache::clear();
  ModuleManager::closeAtEntry();
  ModuleManager::closeAll();
  GameController::disposeViews();
  for (const auto& hook : Features::all().entryHooks) hook();
  for (const auto moduleType :
       {ModuleType::MAP, ModuleType::MAIN_UI, ModuleType::TASK_TRACE, ModuleType::CHAT})
    ModuleManager::open(moduleType, {.isResident = true});
  // Receiving starts only now, with the four modules opened, and the first requests go out after
  // that, so that answers find their receivers.
  MQ::MessageManager::startReceiveCommand();
  preSendProto();
}

void closeConnection() {
  PimNetEngine::close();
  MQ::MessageManager::clear();
  RemoteCarrier::onDisconnected();
}

void backToLogin() {
  Scheduler::unschedule(std::exchange(state().giveUp, 0));
  // First, since the failure callbacks of remote calls may still show something.
  closeConnection();
  ModuleManager::closeAll();
  LayerManager::clear();
  ModuleManager::destoryView();
  PVUI::dropQueuedTips();
  for (const auto& hook : Features::all().returnHooks) hook();
  PushNotificationManager::logout();
  enterLoginScene();
}

void fastLogin() {
  // A second call starts the 5 s anew.
  Scheduler::unschedule(state().giveUp);
  state().giveUp = Scheduler::scheduleOnce(5, backToLogin);
  EventDispatcher::dispatchEvent(EventType::LOGIN_COMMON, {LoginCommand::login});
}

void switchAccount() {
  // Both caches are set first, since `backToLogin` opens the login scene before it returns.
  Cache::settingCache().setSwitchAccount(true);
  Cache::loginCache().switchAccount();
  backToLogin();
}

void quitGame() { pv::App::current().quit(); }

bool getISPlayNotice() { return state().noticePlayed; }
void setISPlayNotice(bool played) { state().noticePlayed = played; }

}  // namespace FlowManager
