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

void putInForce(const SettingData& saved) {
  tellSuccess(110365);  // saved
  const auto keys = saved.changedShieldKeys(Cache::settingCache().server);
  Cache::settingCache().server = saved;
  if (!keys.empty()) dispatchEvent(EventType::MAP_SHIELD_SETTING_CHANGED, {keys});
  dispatchEvent(EventType::SETTING_SAVE_SETTING_RES);
}

}  // namespace

void SettingProxy::saveSetting(const pv::OwnedCallback<>& onSuccess) {
  const SettingCache& cache = Cache::settingCache();
  const int changed = cache.checkChanged();
  if (changed == 0) return MsgManager::showRollTipsMsg(langReader::getString(110366));  // nothing has changed
  if (changed & SettingData::DEVICE_KEPT) cache.store();
  if (!(changed & SettingData::SERVER_KEPT)) return putInForce(cache.native);

  // What the player edits while the answer is on its way has not been saved.
  const auto finish = [sent = cache.native, onSuccess] {
    putInForce(sent);
    if (onSuccess) onSuccess();
  };
  invoke(IPlayerProxy::saveSysSetting{.jsStr = cache.native.encode()}, {.onSuccess = owned(finish)});
}

void SettingProxy::setAdvanceShield(bool isOpen) {
  const auto finish = [isOpen] {
    Cache::settingCache().advanceShield = isOpen;
    tellSuccess(isOpen ? 110381 : 110382);  // switched on, switched off
  };
  const auto shieldType = isOpen ? EShieldType::EShieldTypeAll : EShieldType::EShieldTypeNormal;
  invoke(IOperationProxy::shieldPlayerEntity{.shieldType = shieldType}, {.onSuccess = owned(finish)});
}
