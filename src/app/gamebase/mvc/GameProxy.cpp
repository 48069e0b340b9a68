/*
 * Makes the registered proxies and keeps them in one map by module; `getProxy` returns a pointer
 * that owns nothing, so it should not be held across an `add` that replaces that proxy.
 */
#include "app/gamebase/mvc/GameProxy.h"

#include <map>

#include "app/gamebase/mvc/Feature.h"
#include "engine/core/Runtime.h"

namespace GameProxy {
namespace {

struct State {
  std::map<ModuleType, std::shared_ptr<Proxy>> proxies;
};

}  // namespace

void init() {
  for (const auto& [moduleType, make] : Features::all().proxies) add(moduleType, make());
}

void add(ModuleType moduleType, std::shared_ptr<Proxy> proxy) {
  pv::moduleState<State>().proxies[moduleType] = std::move(proxy);
}

Proxy* getProxy(ModuleType moduleType) {
  const auto& proxies = pv::moduleState<State>().proxies;
  const auto found = proxies.find(moduleType);
  return found == proxies.end() ? nullptr : found->second.get();
}

}  // namespace GameProxy
