/*
 * Shows a notice that asks for no decision: it fits the backdrop to the window and wires one
 * button, which closes it.
 */
#include "app/modules/Method/MethodItem/MethodOnceNotEnough.h"

#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Method/MethodItem/MethodWidgets.h"

MethodOnceNotEnough::MethodOnceNotEnough() : Screen(ResDefine::METHOD_LAYOUT_PATH_FOURLAYER) {}

void MethodOnceNotEnough::setUp(const std::any&) {
  stretchBackdrop(ui);
  ui.onTap("methodFour_btn_close", [this] { closeView(); });
}
