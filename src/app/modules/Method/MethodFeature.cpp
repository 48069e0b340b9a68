#include "app/gamebase/mvc/Feature.h"
#include "app/modules/Method/MethodCache.h"
#include "app/modules/Method/MethodController.h"
#include "app/modules/Method/MethodProxy.h"

FEATURE(Method) {
  feature.controller<MethodController>(ModuleType::METHOD);
  feature.proxy<MethodProxy>(ModuleType::METHOD);
  feature.cache(Cache::methodCache, CacheOrder::methodCache);
}
