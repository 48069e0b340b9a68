// The two ends of a job of the map's AI: when the player has arrived, and what happens then.
#pragma once

#include <memory>

#include "app/gamebase/map/AIData.h"

class EntityData;
class KingPlayerEntityData;

namespace MapDefines::AI {

inline constexpr int SEAT_REACH = 3;  // tiles to a partner; from further away the server takes no answer

/// The entity of that type and configuration id that is nearest to the tile; null if none is on the map.
std::shared_ptr<EntityData> findLiveEntity(Define::EEntityType type, int entityId, const MapPoint& tile);

/// A search for a boss that succeeds also selects what it has found.
bool isInRange(const AIData& job, const KingPlayerEntityData& king);
/// Whether nothing opens at its end. The server takes the player through a teleport by itself.
bool isMereWalk(const AIData& job);
/// Whether the job must wait: for a partner who is still walking, or for the end of a guide.
bool isHeldUp(const AIData& job);
/// Does the job's action, unless its target has gone.
void doWhenReach(const AIData& job, KingPlayerEntityData& king);

}  // namespace MapDefines::AI
