/*
 * Brings both copies of the settings in line with what the server sends, and tells the map which
 * shielding keys changed. Requests to save or to switch advanced shielding go straight to the
 * proxy.
 */
#include "app/modules/Setting/SettingController.h"

#include "app/gamebase/mvc/GameProxy.h"
#include "app/modules/Map/MapEvents.h"
#include "app/modules/Setting/SettingCache.h"
#include "app/modules/Setting/SettingModule.h"
#include "app/modules/Setting/SettingProxy.h"
#include "schema/remote/command.h"

std::shared_ptr<View> SettingController::_initViewClass() { return pv::make<SettingModule>(); }
Proxy* SettingController::_initProxyInstance() { return GameProxy::getProxy(ModuleType::SETTING); }

void SettingController::_onInit() {
  listen(Proto::Command::EGateCommand::ECmdGateSysSetting, &SettingController::onSysSetting);
  forward<&SettingProxy::saveSetting>(EventType::SETTING_SAVE_SETTING_REQ);
  forward<&SettingProxy::setAdvanceShield>(EventType::SETTING_SET_ADVANCE_SHIELD_REQ);
}

void SettingController::onSysSetting(const Proto::Game::SSysSetting& setting) {
  SettingCache& cache = Cache::settingCache();
  const SettingData before = cache.server;
  cache.server.receive(setting.jsStr);
  // The keys are gathered before the copy below, after which no edit differs any more. If hideWing
  // was off in force, edited to on, and now arrives as on, only the second comparison finds it.
  auto keys = cache.server.changedShieldKeys(cache.native);
  keys.merge(cache.server.changedShieldKeys(before));  // an unsaved edit may equal the new value
  cache.setNative2Server();
  if (!keys.empty()) EventDispatcher::dispatchEvent(EventType::MAP_SHIELD_SETTING_CHANGED, {keys});
}
