// The proxies of all features, one each. A new feature adds its row in GameProxy.cpp.
#pragma once

#include "app/gamebase/mvc/Proxy.h"
#include "app/gamedefine/client/ModuleType.h"

namespace GameProxy {

void init();
/// Null for a kind that has none.
Proxy* getProxy(ModuleType moduleType);

}  // namespace GameProxy
