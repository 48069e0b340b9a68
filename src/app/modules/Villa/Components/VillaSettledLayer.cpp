/*
 * Holds the settlement of one building as a pending choice. The screen opens with the kind of
 * building and shows the knight who lives there now; a later update puts another id in that place,
 * and btn_minus turns the choice into a cancellation. Nothing is sent until confirm() dispatches
 * the pending type, knight and slot together.
 */
#include "app/modules/Villa/Components/VillaSettledLayer.h"

#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Villa/VillaCache.h"

using namespace EventType;
using Cache::villaCache;
using EventDispatcher::dispatchEvent;

VillaSettledLayer::VillaSettledLayer() : Screen(ResDefine::VILLA_SETTLELAYER_LAYOUT_PATH) {}

void VillaSettledLayer::setUp(const std::any& values) {
  buildType_ = valuesOf<int>(values);
  ui.onTap("btn_close", [this] { closeView(); });
  ui.onTap("slot", [this] { dispatchEvent(VILLA_OPENMODULE, {.index = 7, .buildType = buildType_}); });
  ui.onTap("btn_minus", [this] {
    // knightId_ keeps its value, so the cancellation that confirm() sends still names the knight
    // shown last.
    settledType_ = Type::cancel;
    showKnight(false);
  });
  ui.onTap("btn_ok", [this] { confirm(); });
  showKnight(false);
  const bool takesResidents = villaCache().getSlotByBuildId(buildType_).has_value();  // the lobby doesn't
  ui.setVisible("seat", takesResidents);
  ui.setVisible("btn_ok", takesResidents);
  if (const BuildingRow* row = villaconfig::findBuilding(buildType_)) {
    ui.setText("title", row->name);
    ui.setPicture("building", ResDefine::getModelPath(row->modelId));
    ui.setText("desc", row->desc);
    ui.setText("add_desc", row->addDesc);
  }
  updateView(villaCache().getBuildKnightId(buildType_));
}

void VillaSettledLayer::updateView(const std::any& values) {
  const int id = valuesOf<int>(values);
  // An id of 0 or less changes nothing: the empty place that setUp() has shown stays as it is.
  if (id <= 0) return;
  knightId_ = id;
  settledType_ = Type::settle;
  ui.setPicture("head", ResDefine::getHeadPath(id));
  showKnight(true);
}

void VillaSettledLayer::showKnight(bool isThere) {
  ui.setVisible("head", isThere);
  ui.setVisible("btn_minus", isThere);
  ui.setVisible("cross", !isThere);
}

void VillaSettledLayer::confirm() {
  if (const auto slot = villaCache().getSlotByBuildId(buildType_))
    dispatchEvent(VILLA_BUILDSETTLED, {.type = settledType_, .knightId = knightId_, .slotId = *slot});
}
