/*
 * Ties the meal's controller and proxy to one module type and empties its cache at each entry;
 * without remote calls nothing is registered.
 */
#include "app/gamebase/mvc/Feature.h"
#include "app/globalvar/Settings.h"
#include "app/modules/BigMeal/BigMealCache.h"
#include "app/modules/BigMeal/BigMealController.h"
#include "app/modules/BigMeal/BigMealProxy.h"

FEATURE(BigMeal) {
  if (!settings().REMOTE_CALLS) return;
  feature.controller<BigMealController>(ModuleType::BIG_MEAL);
  feature.proxy<BigMealProxy>(ModuleType::BIG_MEAL);
  feature.testRow("体力大餐", ModuleType::BIG_MEAL);
  feature.onEntry([] { Cache::bigMealCache().clear(); });
}
