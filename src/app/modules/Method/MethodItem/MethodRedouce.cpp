/*
 * Turns the player's answer into an order for the formation window. Yes passes `saveAndLeave` on
 * to that window; No and the close button share `discard`.
 */
#include "app/modules/Method/MethodItem/MethodRedouce.h"

#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Method/MethodEvents.h"
#include "app/modules/Method/MethodItem/MethodWidgets.h"
#include "app/modules/Public/ViewEvents.h"

MethodRedouce::MethodRedouce() : Screen(ResDefine::METHOD_LAYOUT_PATH_TROOPLAYER) {}

void MethodRedouce::setUp(const std::any&) {
  stretchBackdrop(ui);
  ui.onTap("btn_yes", [this] {
    closeView();
    refreshView(UIMap::METHODLAYER, MethodPage::saveAndLeave);
  });
  ui.onTap("btn_no", [this] { discard(); });
  ui.onTap("method_btn_close", [this] { discard(); });
}

void MethodRedouce::discard() {
  // Closes this dialog; the formation window needs the `::`, since the member hides the global
  // function.
  closeView();
  ::closeView(UIMap::METHODLAYER);
}
