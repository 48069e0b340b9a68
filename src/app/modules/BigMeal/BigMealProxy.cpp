/*
 * Claims the meal by its activity type, not by the cached id; success only shows a tip, and the
 * claimed state comes with the server's progress message.
 */
#include "app/modules/BigMeal/BigMealProxy.h"

#include "app/common/langReader.h"
#include "app/managers/MsgManager.h"
#include "schema/remote/activedef.h"
#include "schema/remote/player.h"

void BigMealProxy::getBigMeal() {
  constexpr auto code = static_cast<int>(Proto::Public::EActiveType::EActiveTypeGiveStrength);
  invoke(Proto::Game::IPlayerProxy::getActiveReward{.activeCode = code}, {.onSuccess = [] {
           MsgManager::showGainGodsRollTipsMsg(langReader::getString(2076606));  // stamina is granted
         }});
}
