/*
 * Shows the formation's name and, on yes, dispatches the request to learn it before closing; the
 * other two buttons just close.
 */
#include "app/modules/Method/MethodItem/MethodOnceEnough.h"

#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Method/MethodEvents.h"
#include "app/modules/Method/MethodItem/MethodWidgets.h"

MethodOnceEnough::MethodOnceEnough() : Screen(ResDefine::METHOD_LAYOUT_PATH_THREELAYER) {}

void MethodOnceEnough::setUp(const std::any& values) {
  const int formationId = valuesOf<int>(values);
  stretchBackdrop(ui);
  ui.setText("Text_1", battlearrayReader::getNameById(formationId));
  // The id is captured by value because the taps come after setUp has returned.
  ui.onTap("btn_yes", [this, formationId] {
    EventDispatcher::dispatchEvent(EventType::METHOD_LEARN, {formationId});
    closeView();
  });
  ui.onTap("btn_no", [this] { closeView(); });
  ui.onTap("method_btn_close", [this] { closeView(); });
}
