/*
 * Registers the destination chooser and copies two server messages into the cache from which the
 * chooser builds its rows.
 */
#include "app/gamebase/mvc/Controller.h"
#include "app/gamebase/mvc/Feature.h"
#include "app/gamebase/mvc/GameProxy.h"
#include "app/modules/SceneTier/SceneTierCache.h"
#include "app/modules/SceneTier/SceneTierModule.h"

namespace {

constexpr int FERRYMAN = 602;

class SceneTierProxy : public Proxy {};

/// Feeds the cache. The module is never shown: the chooser opens by its path.
class SceneTierController : public Controller {
  // Has to name the module type under which the feature registers its proxy below.
  Proxy* _initProxyInstance() override { return GameProxy::getProxy(ModuleType::SCENETIER); }
  void _onInit() override {
    // No event is named here: the parameter type of each handler decides which message it
    // receives.
    listen(&SceneTierController::onCaverns);
    listen(&SceneTierController::onPlotDungeons);
  }

  void onCaverns(const Protos::ServerSendCavernInfo& info) { Cache::sceneChooseCache().setFubenData(info); }
  void onPlotDungeons(const Protos::ServerSendPlotFubenInfo& info) {
    Cache::sceneChooseCache().setFinishQuestFubenIdData(info.showFubenList);
  }
};

}  // namespace

FEATURE(SceneTier) {
  feature.controller<SceneTierController>(ModuleType::SCENETIER);
  feature.proxy<SceneTierProxy>(ModuleType::SCENETIER);
  feature.view<SceneTierModule>(UIMap::SCENECHOOSE);
  // The chooser reads its opening value as an `int`, so the test row must supply an NPC id of that
  // type.
  feature.testRow("船夫去处", UIMap::SCENECHOOSE, [] { return FERRYMAN; });
}
