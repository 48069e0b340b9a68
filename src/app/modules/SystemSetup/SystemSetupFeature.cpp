/*
 * Registers the settings: the controller and its proxy under the module type, and the two views
 * under view ids of their own. The module itself is an empty node on the window layer. The menu is
 * a separate view, which the controller opens when SETTINF_OPENVIEW arrives.
 */
#include "app/gamebase/mvc/Controller.h"
#include "app/gamebase/mvc/Feature.h"
#include "app/gamebase/mvc/GameProxy.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/managers/LayerManager.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/SystemSetup/Components/MusicSetupView.h"
#include "app/modules/SystemSetup/Components/SystemSetupView.h"
#include "engine/draw/SheetCache.h"

namespace {

/// Shows nothing. Opening it closes the other modules before the menu appears.
class SystemSetupModule : public View {
 public:
  SystemSetupModule() { setLayer(LayerManager::layers().windowLayer); }

 private:
  pv::Node::Ptr _initRealView(const std::any&) override { return pv::make<pv::Node>(); }
};

// Adds nothing to Proxy, but has to be registered below, since the controller looks its proxy up
// under this module type.
class SystemSetupProxy : public Proxy {};

class SystemSetupController : public Controller {
  std::shared_ptr<View> _initViewClass() override { return pv::make<SystemSetupModule>(); }
  Proxy* _initProxyInstance() override { return GameProxy::getProxy(ModuleType::SYSTEMSETUP); }
  void _onInit() override {
    // Loaded before the controller starts to listen, so the pictures are requested before the
    // event can open the menu.
    pv::SheetCache::load(ResDefine::SETTING_PLIST);
    listen(EventType::SETTINF_OPENVIEW, &SystemSetupController::openMenu);
  }

  void openMenu() { openDimmedView(UIMap::SYSTEMSETUP); }
};

}  // namespace

FEATURE(SystemSetup) {
  feature.controller<SystemSetupController>(ModuleType::SYSTEMSETUP);
  feature.proxy<SystemSetupProxy>(ModuleType::SYSTEMSETUP);
  feature.view<SystemSetupView>(UIMap::SYSTEMSETUP);
  feature.view<MusicSetupView>(UIMap::MUSICSETUP);
}
