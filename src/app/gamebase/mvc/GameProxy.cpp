#include "app/gamebase/mvc/GameProxy.h"

#include <initializer_list>
#include <map>

#include "engine/core/Runtime.h"

namespace GameProxy {
namespace {

using Make = std::shared_ptr<Proxy> (*)();
struct Row {
  ModuleType moduleType;
  Make make;
};

constexpr std::initializer_list<Row> rows = {};

struct State {
  std::map<ModuleType, std::shared_ptr<Proxy>> proxies;
};

}  // namespace

void init() {
  auto& proxies = pv::moduleState<State>().proxies;
  for (const Row& row : rows) proxies[row.moduleType] = row.make();
}

Proxy* getProxy(ModuleType moduleType) {
  const auto& proxies = pv::moduleState<State>().proxies;
  const auto found = proxies.find(moduleType);
  return found == proxies.end() ? nullptr : found->second.get();
}

}  // namespace GameProxy
