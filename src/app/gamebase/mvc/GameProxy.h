// The proxies of all features, one each. A new feature adds its row in GameProxy.cpp.
#pragma once

#include "app/gamebase/mvc/Proxy.h"
#include "app/gamedefine/client/ModuleType.h"

namespace GameProxy {

void init();
/// In place of the one that this kind had.
void add(ModuleType moduleType, std::shared_ptr<Proxy> proxy);
/// Null for a kind that has none.
Proxy* getProxy(ModuleType moduleType);
/// `getProxy<PlayerProxy>(ModuleType::PLAYER)`; null also when it is of another class.
template <class T>
T* getProxy(ModuleType moduleType) {
  return dynamic_cast<T*>(getProxy(moduleType));
}

}  // namespace GameProxy
