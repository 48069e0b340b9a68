/*
 * Turns an entity into its remote id. The answer of getIsServerEntity picks an unchecked downcast,
 * so it must match the entity's real base class.
 */
#include "app/modules/Map/EntityData/EntityId.h"

#include "app/modules/Map/EntityData/MoveableEntityData.h"
#include "app/modules/Map/EntityData/StaticEntityData.h"

using Proto::Public::SEntityId;

SEntityId entityIdOf(const EntityData& entity) {
  if (entity.getIsServerEntity()) return static_cast<const MoveableEntityData&>(entity).getEntityId();
  return {.type = static_cast<decltype(SEntityId::type)>(entity.getEntityType()),
          .id = static_cast<const StaticEntityData&>(entity).getEntityId()};
}
