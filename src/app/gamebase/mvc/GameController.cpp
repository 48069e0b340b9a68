/*
 * Builds a controller for each registered feature and keeps it in one map by module, from which
 * lookups hand out raw pointers. Those pointers own nothing, so don't hold one across `add` or
 * `clear`. Before `init`, lookups find only what `add` has put in.
 */
#include "app/gamebase/mvc/GameController.h"

#include <map>

#include "app/gamebase/mvc/Feature.h"
#include "engine/core/Runtime.h"

namespace GameController {
namespace {

struct State {
  std::map<ModuleType, std::shared_ptr<Controller>> controllers;
};

}  // namespace

void init() {
  // Each controller is stored before the next is made, so a constructor that looks up a later
  // module gets null.
  for (const auto& [moduleType, make] : Features::all().controllers) add(moduleType, make());
}

void add(ModuleType moduleType, std::shared_ptr<Controller> controller) {
  pv::moduleState<State>().controllers[moduleType] = std::move(controller);
}

Controller* getCtrl(ModuleType moduleType) {
  const auto& controllers = pv::moduleState<State>().controllers;
  const auto found = controllers.find(moduleType);
  return found == controllers.end() ? nullptr : found->second.get();
}

void disposeViews() {
  for (const auto& [moduleType, controller] : pv::moduleState<State>().controllers)
    if (!controller->isShow()) controller->dispose();
}

void clear() {
  // The map stays filled until the end, since a controller may look up another while it hides.
  auto& controllers = pv::moduleState<State>().controllers;
  for (const auto& [moduleType, controller] : controllers) {
    controller->hide();
    controller->dispose();
  }
  controllers.clear();
}

}  // namespace GameController
