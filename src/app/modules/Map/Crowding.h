#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "app/gamebase/map/MapPoint.h"

class EntityData;

namespace MapDefines {

class BaseEntity;

/// The z-order of an entity's node at a position. The player's own figure covers whoever stands on the same
/// tile, as two do who have walked to the same NPC: the other's would seem to carry the player's name.
std::int64_t depthOf(const EntityData& entity, MapPoint position);

/// Keeps the names readable where many stand together: one fades out while it would cover the head of the
/// player's own figure, or a more important name. First come teleports and a selected monster, then NPCs, the
/// player, friends, other players, and the rest; among equals the nearest to the player. Call it a few times
/// a second.
void thinOutHeadwears(const std::vector<std::shared_ptr<BaseEntity>>& entities);

}  // namespace MapDefines
