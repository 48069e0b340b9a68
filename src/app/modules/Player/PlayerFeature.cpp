/*
 * Registers the player's cache, proxy and controller, and sets what happens when a role enters and
 * when the game returns to the login: values are reset, data is requested, and the controller ends
 * its session.
 */
#include "app/gamebase/mvc/Feature.h"
#include "app/gamebase/mvc/GameProxy.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Player/PlayerController.h"

FEATURE(Player) {
  feature.cache(Cache::playerCache);
  feature.proxy<PlayerProxy>(ModuleType::PLAYER);
  feature.controller<PlayerController>(ModuleType::PLAYER);
  feature.testRow("背包", [] { EventDispatcher::dispatchEvent(EventType::PLAYER_OPEN_VIEW); });

  feature.onEntry([] {
    Cache::playerCache().setCurChannel(Define::EChannelId::ciChannelAll);
    Cache::playerCache().getEntityInfo().fightMode = 0;  // the server tells of another one alone
  });
  feature.requestAtEntry([] { EventDispatcher::dispatchEvent(EventType::ACHIEVEMENT_DATA); },
                         RequestOrder::achievements);
  // Does nothing unless the line broke during the last photo request of this role.
  feature.requestAtEntry([] { GameProxy::getProxy<PlayerProxy>(ModuleType::PLAYER)->repeatCustomPhoto(); });
  feature.requestAtEntry([] { PlayerController::get()._sendServerTime(); }, RequestOrder::serverTime);
  feature.onReturnToLogin([] { PlayerController::get().endSession(); });
}
