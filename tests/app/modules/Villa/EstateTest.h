#pragma once

#include "WorldTest.h"
#include "app/modules/Villa/VillaCache.h"
#include "app/modules/Villa/VillaEvents.h"
#include "rules/Knights.h"
#include "rules/estate/Estate.h"

/// The estate as a player uses it, with the stand-in's rules.
class EstateTest : public WorldTest {
 protected:
  static constexpr int SLOT = 9;  // beside the lobby

  /// Has the role own a finished building there.
  void own(Define::EVILLAHOUSETYPE kind, int level) {
    standin::estateOf(role()).buildings.push_back({.buildType = static_cast<std::uint8_t>(kind),
                                                   .level = static_cast<std::uint8_t>(level),
                                                   .slotId = SLOT});
  }
  void openWindow(int index, int buildType = 0) {
    EventDispatcher::dispatchEvent(EventType::VILLA_OPENMODULE, {.index = index, .buildType = buildType});
    wait();
  }
  /// A building as the client sees it on the map.
  static std::string onMap(int kind) { return "building_" + std::to_string(kind); }
  void tapBuilding(int kind) { tap(find(onMap(kind))->convertToWorldSpace({})); }
};
