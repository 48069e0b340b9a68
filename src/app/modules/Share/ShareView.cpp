/*
 * Binds the buttons of the share layout, four of them directly to calls of the SDK, and empties
 * the tip text when the window is set up.
 */
#include "app/modules/Share/ShareView.h"

#include "app/gamedefine/client/ResDefine.h"
#include "app/managers/SDKUtil.h"

ShareView::ShareView() : Screen(ResDefine::SHAREVIEW_LAYOUT_PATH) {}

void ShareView::setUp(const std::any&) {
  ui.setText("tipText", "");
  ui.onTap("btn1", SDKUtil::ShareWx);
  ui.onTap("btn2", SDKUtil::ShareWxZone);
  ui.onTap("btn3", SDKUtil::ShareNewsLocal);
  ui.onTap("btn4", SDKUtil::ShareQZone);
  ui.onTap("btn5", [] {});
  ui.onTap("btn6", [] {});
  ui.onTap("close_btn", [this] { closeView(); });
}
