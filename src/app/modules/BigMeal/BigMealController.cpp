/*
 * Turns the server's messages about the free meal into the cached state, the icon on the main
 * interface and update events for the window. Activity records say whether the meal is offered,
 * and progress messages say whether it was already claimed. Both handlers write the cache before
 * they raise BIG_MEAL_UPDATE, because the window reads the cache when that event arrives. A claim
 * goes the other way: the window raises GET_BIG_MEAL and the controller forwards it to the proxy.
 */
#include "app/modules/BigMeal/BigMealController.h"

#include "app/gamebase/mvc/GameProxy.h"
#include "app/gamedefine/client/FunctionIconType.h"
#include "app/gamedefine/server/SystemParamDef.h"
#include "app/modules/BigMeal/BigMealCache.h"
#include "app/modules/BigMeal/BigMealModule.h"
#include "app/modules/BigMeal/BigMealProxy.h"
#include "app/modules/MainUI/ActivityIconEvents.h"
#include "app/modules/Public/ViewEvents.h"
#include "engine/files/Json.h"
#include "schema/remote/activedef.h"
#include "schema/remote/command.h"

using Cache::bigMealCache;
using EventDispatcher::dispatchEvent;
using FunctionIconType::BIG_MEAL;
using Proto::Public::EActiveType;

namespace {

void addIcon() {
  const auto open = [] { openModule(ModuleType::BIG_MEAL); };
  dispatchEvent(EventType::ACTIVITY_ICON_ADD,
                {.iconType = BIG_MEAL, .data = {.isActive = true, .onClick = open}});
}

void removeIcon() { dispatchEvent(EventType::ACTIVITY_ICON_REMOVE, {.iconType = BIG_MEAL}); }

}  // namespace

std::shared_ptr<View> BigMealController::_initViewClass() { return pv::make<BigMealModuler>(); }

Proxy* BigMealController::_initProxyInstance() { return GameProxy::getProxy(ModuleType::BIG_MEAL); }

void BigMealController::_onInit() {
  listen(Proto::Command::EPublicCommand::ECmdPublicActiveListToClient, &BigMealController::onActivityList);
  listen(Proto::Command::EGateCommand::ECmdGateActiveMsg, &BigMealController::onProgress);
}

void BigMealController::_onShow(const std::any&) {
  forward<&BigMealProxy::getBigMeal>(EventType::GET_BIG_MEAL);
}

void BigMealController::onActivityList(const Proto::Public::SActiveListToClient& message) {
  for (const auto& record : message.actives) {
    if (static_cast<EActiveType>(record.code) != EActiveType::EActiveTypeGiveStrength) continue;
    // The wire does not tell a new offer from a renewed one: that of an activity that is already known.
    const bool isRenewed = record.id == bigMealCache().getActivityId();
    // Stored only after the comparison above; the other way round, each record would look renewed.
    bigMealCache().setActivityData(record);
    if (static_cast<Define::EUpdateType>(record.updateType) == Define::EUpdateType::EUpdateTypeDel) {
      // The next offer starts as claimable. The deleted record stays in the cache, so a later
      // record with the same id counts as renewed and brings the icon back.
      bigMealCache().setIsCanReward(true);
      removeIcon();
    } else if (isRenewed) {
      dispatchEvent(EventType::BIG_MEAL_UPDATE);
      if (bigMealCache().getIsCanReward()) addIcon();
    }
  }
}

void BigMealController::onProgress(const Proto::Public::SActiveMsg& message) {
  // Before an activity is stored the cached id is empty, which equals no id, so early progress is
  // dropped.
  if (message.activeId != bigMealCache().getActivityId()) return;
  const pv::Json progress = pv::jsonDecode(message.extendJson).value_or(pv::Json());
  // A missing, null or false "hadGet" means that the meal can still be claimed; true means that it
  // was eaten.
  const bool isCanReward = progress["hadGet"].isNull() || progress["hadGet"] == pv::Json(false);
  bigMealCache().setIsCanReward(isCanReward);
  dispatchEvent(EventType::BIG_MEAL_UPDATE);
  if (!isCanReward) removeIcon();
}
