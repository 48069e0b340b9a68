#include "app/gamebase/mvc/GameController.h"

#include <map>

#include "app/globalvar/Settings.h"
#include "app/modules/Login/LoginController.h"
#include "app/modules/Map/MapController.h"
#include "app/modules/PackageDownload/PackageDownloadController.h"
#include "app/modules/Public/PublicController.h"
#include "app/modules/Test/TestController.h"
#include "engine/core/Base.h"
#include "engine/core/Runtime.h"

namespace GameController {
namespace {

struct Row {
  ModuleType moduleType;
  std::shared_ptr<Controller> (*make)();
};

// In the order in which they are made and so hear an event.
constexpr std::initializer_list<Row> rows = {
    {ModuleType::PUBLIC, pv::makeAs<Controller, PublicController>},
    {ModuleType::TEST, pv::makeAs<Controller, TestController>},
    {ModuleType::LOGIN, pv::makeAs<Controller, LoginController>},
    {ModuleType::MAP, pv::makeAs<Controller, MapController>},
};

struct State {
  std::map<ModuleType, std::shared_ptr<Controller>> controllers;
};

}  // namespace

void init() {
  for (const Row& row : rows) add(row.moduleType, row.make());
  // Only the update knows where packages come from.
  if (!settings().IGNORE_UPDATE)
    add(ModuleType::PACKAGE_DOWNLOAD, pv::makeAs<Controller, PackageDownloadController>());
}

void add(ModuleType moduleType, std::shared_ptr<Controller> controller) {
  pv::moduleState<State>().controllers[moduleType] = std::move(controller);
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
