#pragma once

#include <memory>

#include "app/common/FeatureQueries.h"
#include "app/gamedefine/client/HangupType.h"

class EntityData;

/// What the map asks of the automatic fight.
// TODO(dungeons): answer these from the auto-fight cache.
struct AutoFightQueries {
  /// The kind that is running.
  Query<HangupType()> getHangupType;
  Query<std::shared_ptr<EntityData>()> getAttackingEntity;
  /// Restarts the search for monsters.
  std::function<void()> clearTestOrder = [] {};
};
