/*
 * Holds one replaceable world pointer in module state; while it is null, an empty map stored
 * beside it answers, so callers need no null check.
 */
#include "app/modules/Map/EntityData/EntityWorld.h"

#include "engine/core/Runtime.h"

namespace {

struct InstalledWorld {
  EntityWorld empty;
  EntityWorld* world = nullptr;
};

}  // namespace

EntityWorld& EntityWorld::get() {
  auto& installed = pv::moduleState<InstalledWorld>();
  return installed.world ? *installed.world : installed.empty;
}

void EntityWorld::install(EntityWorld* world) { pv::moduleState<InstalledWorld>().world = world; }
