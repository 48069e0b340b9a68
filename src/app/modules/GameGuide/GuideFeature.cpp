/*
 * Registers the guide's controller and proxy, and resets the guide at entry and at the return to
 * login.
 */
#include "app/gamebase/mvc/Feature.h"
#include "app/modules/GameGuide/GuideController.h"
#include "app/modules/GameGuide/GuideProxy.h"

FEATURE(Guide) {
  feature.controller<GuideController>(ModuleType::GUIDE);
  feature.proxy<GuideProxy>(ModuleType::GUIDE);
  feature.onEntry([] { GuideController::get().reset(); });
  feature.onReturnToLogin([] { GuideController::get().reset(); });
}
