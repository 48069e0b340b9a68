#include "app/gamebase/mvc/GameController.h"

#include <map>

#include "app/modules/Test/TestController.h"
#include "engine/core/Runtime.h"

namespace GameController {
namespace {

using Make = std::shared_ptr<Controller> (*)();
struct Row {
  ModuleType moduleType;
  Make make;
};
template <class T>
std::shared_ptr<Controller> made() {
  return pv::make<T>();
}

// In the order in which they are made and so hear an event.
constexpr std::initializer_list<Row> rows = {
    {ModuleType::TEST, made<TestController>},
};

struct State {
  std::map<ModuleType, std::shared_ptr<Controller>> controllers;
};

}  // namespace

void init() {
  auto& controllers = pv::moduleState<State>().controllers;
  for (const Row& row : rows) controllers[row.moduleType] = row.make();
}

Controller* getCtrl(ModuleType moduleType) {
  const auto& controllers = pv::moduleState<State>().controllers;
  const auto found = controllers.find(moduleType);
  return found == controllers.end() ? nullptr : found->second.get();
}

void clear() {
  // They may still ask for one another while they go.
  auto& controllers = pv::moduleState<State>().controllers;
  for (const auto& [moduleType, controller] : controllers) {
    controller->hide();
    controller->dispose();
  }
  controllers.clear();
}

}  // namespace GameController
