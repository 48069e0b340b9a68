/*
 * Picks one of two layouts by the screen asked for, centres it, and closes by emptying its slot in
 * the main interface.
 */
#include "app/modules/MainUI/Components/HangupPanel.h"

#include "app/gamedefine/client/ResDefine.h"

HangupPanel::HangupPanel(MainUI::HangupScreen screen)
    : Component(screen == MainUI::HangupScreen::speedUp ? ResDefine::HANG_LAYOUT_PATH_EXPEDITELAYER
                                                        : ResDefine::HANG_LAYOUT_PATH_OFFLINE) {}

void HangupPanel::setUp() {
  setName("hangupPanel");
  ui.centre();
  setLocalZOrder(100);  // over the other parts of the main interface
  // Looks the interface up at the tap, since it may no longer be shown.
  ui.onTap("close_btn", [] {
    if (auto* mainUI = MainUI::shown()) mainUI->fill(MainUISlot::hangupGainPanel, nullptr);
  });
}
