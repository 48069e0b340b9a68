#include "app/gamebase/mvc/Feature.h"
#include "app/modules/GameGuide/GuideCache.h"
#include "app/modules/GameGuide/GuideController.h"
#include "app/modules/GameGuide/GuideProxy.h"

FEATURE(Guide) {
  feature.controller<GuideController>(ModuleType::GUIDE);
  feature.proxy<GuideProxy>(ModuleType::GUIDE);
  feature.cache(Cache::guideCache);
  feature.onEntry([] { GuideController::get().reset(); });
  feature.onReturnToLogin([] { GuideController::get().reset(); });
}
