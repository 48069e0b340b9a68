/*
 * Carries out the requests to save and to switch advanced shielding. A save writes the device's
 * keys first, then sends the server's keys if one of them changed, and makes the edits the
 * settings in force once that has succeeded. Advanced shielding takes its own call and is no part
 * of the saved settings.
 */
#include "app/modules/Setting/SettingProxy.h"

#include "app/common/langReader.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Map/MapEvents.h"
#include "app/modules/Setting/SettingCache.h"
#include "schema/remote/operation.h"
#include "schema/remote/player.h"

using EventDispatcher::dispatchEvent;
using namespace Proto::Game;

namespace {

void tellSuccess(int textId) { MsgManager::showGainGodsRollTipsMsg(langReader::getString(textId)); }

void finishSave() {
  tellSuccess(110365);  // saved
  SettingCache& cache = Cache::settingCache();
  // Must come before the copies are made equal, or the map would never learn of a change.
  const auto keys = cache.native.changedShieldKeys(cache.server);
  cache.setServer2Native();
  if (!keys.empty()) dispatchEvent(EventType::MAP_SHIELD_SETTING_CHANGED, {keys});
  dispatchEvent(EventType::SETTING_SAVE_SETTING_RES);
}

}  // namespace

void SettingProxy::saveSetting(const pv::OwnedCallback<>& onSuccess) {
  SettingCache& cache = Cache::settingCache();
  const int changed = cache.checkChanged();
  if (changed == 0) return MsgManager::showRollTipsMsg(langReader::getString(110366));  // nothing has changed
  // The change code is a set of bits: 1 stores and finishes at once, 2 only asks the server, 3
  // stores and then asks. With 3, the device's keys are written even if the server then refuses
  // the rest.
  if (changed & SettingData::DEVICE_KEPT) cache.store();
  if (!(changed & SettingData::SERVER_KEPT)) return finishSave();
  const auto finish = [onSuccess] {
    finishSave();
    if (onSuccess) onSuccess();
  };
  invoke(IPlayerProxy::saveSysSetting{.jsStr = cache.native.encode()}, {.onSuccess = owned(finish)});
}

void SettingProxy::setAdvanceShield(bool isOpen, const pv::OwnedCallback<>& onEnd) {
  // The local flag follows the server: it changes on success only, and a refusal leaves it as it
  // was.
  const auto finish = [isOpen, onEnd] {
    Cache::settingCache().advanceShield = isOpen;
    tellSuccess(isOpen ? 110381 : 110382);  // switched on, switched off
    onEnd();
  };
  const auto shieldType = isOpen ? EShieldType::EShieldTypeAll : EShieldType::EShieldTypeNormal;
  invoke(IOperationProxy::shieldPlayerEntity{.shieldType = shieldType},
         {.onSuccess = owned(finish), .onFailed = owned([onEnd](int, const std::string&) { onEnd(); })});
}
