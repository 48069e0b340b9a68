#include "app/gamebase/mvc/GameProxy.h"

#include <initializer_list>
#include <map>

#include "app/modules/Login/LoginProxy.h"
#include "app/modules/Test/TestProxy.h"
#include "engine/core/Base.h"
#include "engine/core/Runtime.h"

namespace GameProxy {
namespace {

struct Row {
  ModuleType moduleType;
  std::shared_ptr<Proxy> (*make)();
};

constexpr std::initializer_list<Row> rows = {
    {ModuleType::TEST, pv::makeAs<Proxy, TestProxy>},
    {ModuleType::LOGIN, pv::makeAs<Proxy, LoginProxy>},
};

struct State {
  std::map<ModuleType, std::shared_ptr<Proxy>> proxies;
};

}  // namespace

void init() {
  for (const Row& row : rows) add(row.moduleType, row.make());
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
