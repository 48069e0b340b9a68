/*
 * Opens the share window as a dimmed view when SETTINF_SHAREVIEW is raised, and registers the
 * controller that listens for it together with the view.
 */
#include "app/gamebase/mvc/Controller.h"
#include "app/gamebase/mvc/Feature.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/Share/ShareView.h"

namespace {

class ShareController : public Controller {
  void _onInit() override { listen(EventType::SETTINF_SHAREVIEW, &ShareController::openWindow); }

  void openWindow() { openDimmedView(UIMap::SHARE_VIEW); }
};

}  // namespace

FEATURE(Share) {
  feature.controller<ShareController>(ModuleType::SHARE);
  feature.view<ShareView>(UIMap::SHARE_VIEW);
}
