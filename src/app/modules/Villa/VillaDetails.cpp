/*
 * Maps a building type to the number of its window and opens that window by dispatching events,
 * without touching a view itself. `exist` and `open` share one mapping, so a type added there is
 * covered by both.
 */
#include "app/modules/Villa/VillaDetails.h"

#include "app/gamedefine/server/SystemParamDef.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Villa/VillaCache.h"
#include "app/modules/Villa/VillaEvents.h"

using Define::EVILLAHOUSETYPE;
using EventDispatcher::dispatchEvent;
using EventType::VILLA_OPENMODULE;

namespace VillaDetails {

/// The number of a building's window in `VILLA_OPENMODULE`; 0 without a window.
static int windowOf(int buildType) {
  if (buildType == number(EVILLAHOUSETYPE::grocery)) return 2;
  if (buildType == number(EVILLAHOUSETYPE::stage)) return 3;
  return buildType == number(EVILLAHOUSETYPE::smithy) ? 5 : 0;
}

bool exist(int buildType) { return windowOf(buildType) > 0; }

void open(int buildType) {
  if (!exist(buildType)) return;
  if (buildType == number(EVILLAHOUSETYPE::grocery)) {
    const VillaBuilding* grocery = Cache::villaCache().findBuilding(buildType);
    // The slot needed below comes from the cached building, so a missing record ends here with the
    // tip, just like level 0.
    if (!grocery || grocery->level <= 0) return MsgManager::showRollTipsMsg("杂货铺正在建造中");
    dispatchEvent(EventType::VILLA_GROCERY_INFO, {.Villatype = 1, .slot = grocery->slotId});
  }
  dispatchEvent(VILLA_OPENMODULE, {.index = windowOf(buildType)});
}

}  // namespace VillaDetails
