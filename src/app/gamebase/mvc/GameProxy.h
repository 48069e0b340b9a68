// The registry of proxies: one instance for each module, for the whole run.
#pragma once

#include "app/gamebase/mvc/Proxy.h"
#include "app/gamedefine/client/ModuleType.h"

namespace GameProxy {

/// Creates the proxies that features have registered.
void init();
/// Replaces the proxy of that module.
void add(ModuleType moduleType, std::shared_ptr<Proxy> proxy);
/// Null for a module without a proxy.
Proxy* getProxy(ModuleType moduleType);
/// `getProxy<PlayerProxy>(ModuleType::PLAYER)`; null also when it is of another class.
template <class T>
T* getProxy(ModuleType moduleType) {
  return dynamic_cast<T*>(getProxy(moduleType));
}

}  // namespace GameProxy
