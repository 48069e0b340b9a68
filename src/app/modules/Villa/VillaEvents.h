// What the estate's windows ask of the server, and how they open one another.
#pragma once

#include <cstdint>
#include <vector>

#include "app/gamedefine/client/EventType.h"

/// Opens a window of the estate: see the table in VillaController.cpp.
struct EventType::VillaOpenmodule {
  int index = 1;
  int buildType = 0;  // `EVILLAHOUSETYPE`
  int pos = 0;        // on the practice stage
};
/// Builds in that slot, or upgrades what stands there.
struct EventType::VillaRedbuildlevelUp {
  int buildType = 0, slotId = 0;
};
struct EventType::VillaRequplobby {
  int buildId = 1;
};
/// Finishes a running construction or upgrade for ingots.
struct EventType::VillaUplevel {
  int slot = 0;  // 0: the lobby
};
struct EventType::VillaBuildsettled {
  enum class Type : std::uint8_t { settle = 1, cancel };
  Type type = Type::settle;
  int knightId = 0, slotId = 0;
};
/// Collects what the building has made.
struct EventType::VillaBuildreaping {
  int Villatype = 0, slot = 0;
};
struct EventType::VillaSingleinfo {
  int type = 0, slot = 0;
};

// The grocery. `Villatype` is the shop: 1 for coins, 2 for ingots.

struct EventType::VillaGroceryInfo {
  int Villatype = 1, slot = 0;
};
struct EventType::VillaRefshfrocery {
  int Villatype = 1, slot = 0;
};
struct EventType::VillaReqshopping {
  int Villatype = 1, itemId = 0, slot = 0;
};

// The practice stage and the smithy

struct EventType::VillaDispatchknight {
  int knightId = 0, slot = 0, pos = 0;
};
struct EventType::VillaRecallknight {
  int knightId = 0, slot = 0, pos = 0;
};
struct EventType::VillaMergeitem {
  int id = 0, slot = 0;
};

// Estate quests

struct EventType::VillaDistask {
  int sid = 0;  // the mission
  int sortId = 0;
  std::vector<int> dispatchList = {};  // knights
};
struct EventType::VillaFinishtask {
  int tid = 0, sortId = 0;
};
