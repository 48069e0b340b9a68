/*
 * Wires the buttons of the settings menu: two open further dimmed views and leave the menu itself
 * alone, one goes back to the login, and one closes the menu.
 */
#include "app/modules/SystemSetup/Components/SystemSetupView.h"

#include "app/gamedefine/client/ResDefine.h"
#include "app/managers/FlowManager.h"
#include "app/modules/Public/ViewEvents.h"

SystemSetupView::SystemSetupView() : Screen(ResDefine::SETTINGVIEW_LAYOUT_PATH) {}

void SystemSetupView::setUp(const std::any&) {
  ui.onTap("settingBtn1", [] { openDimmedView(UIMap::MUSICSETUP); });
  ui.onTap("settingBtn2", [] { openDimmedView(UIMap::NOTICE_VIEW); });
  ui.onTap("settingBtn3", FlowManager::backToLogin);
  ui.onTap("closeBtn", [this] { closeView(); });
}
