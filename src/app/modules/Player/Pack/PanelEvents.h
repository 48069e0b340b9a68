// Events that only `ItemUsePanel` and `RoleEquipPanel` hear.
#pragma once

#include "app/modules/Player/Pack/PackEvents.h"

/// Like `PackInfo`, after stacks were merged.
struct EventType::PackInfoMerger : PackInfo {};
/// The role panel makes room for the list of items to use at once.
struct EventType::PlayerEquipShow {
  bool isShow = true;
};
