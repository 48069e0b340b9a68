/*
 * Brings server messages and table rows into one record shape, and places the entity by it. The
 * flag isConfig travels with the position because the two sources use different units, and setData
 * relies on it to choose between tiles and pixels.
 */
#include "app/modules/Map/EntityData/StaticEntityData.h"

#include "schema/binary/default.h"

using namespace MapDefines;

EntityRecord EntityRecord::from(const Protos::ServerEntityAppear& message, const MapPoint& pixelPos) {
  return {.handle = message.handle,
          .entityId = static_cast<int>(message.entityId),
          .pos = pixelPos,
          .dir = ModelFaces{message.dir},
          .modelId = static_cast<int>(message.modelId),
          .name = message.entityName,
          .level = message.level,
          .type = TeleportTypes{message.type},
          .style = TeleportStyles{message.style},
          .canGather = message.canGather == 1};
}

// A bag has no row in the tables, so its entityId stays 0 and the handle serves as its key.
EntityRecord EntityRecord::from(const Protos::ServerDropBagAppear& message, const MapPoint& pixelPos) {
  return {.handle = message.handle,
          .pos = pixelPos,
          .modelId = static_cast<int>(message.showModel),
          .award = {.type = message.type, .id = static_cast<int>(message.id), .count = message.count}};
}

// There is no handle here, so getUniqueKey falls back to the NPC id.
EntityRecord EntityRecord::from(const NpcRow& npc) {
  return {.isConfig = true,
          .entityId = npc.id,
          .pos = {npc.scene, npc.tile().x, npc.tile().y},
          .dir = ModelFaces{npc.dir},
          .modelId = npc.modelId,
          .name = npc.name};
}

EntityRecord EntityRecord::from(const TeleportRow& teleport) {
  return {.isConfig = true,
          .entityId = teleport.id,
          .pos = {teleport.scene, teleport.tile().x, teleport.tile().y},
          .modelId = teleport.modelId,
          .name = teleport.name,
          .type = teleport.type,
          .style = teleport.style};
}

void StaticEntityData::setData(EntityRecord record) {
  data_ = std::move(record);
  // A table position such as 12, 30 means a tile. Taken for pixels, it would put the entity near
  // the origin of the map.
  if (data_.isConfig)
    setTilePos(data_.pos);
  else
    setPixelPos(data_.pos);
}

// Changes the record without telling anyone. NpcEntityData::updateProperty sends the event after
// this call.
void StaticEntityData::_updateProperty(EntityProperty property, const PropertyValue& value) {
  if (property == EntityProperty{Define::PropertyIndex::P_LEVEL}) data_.level = numberOf(value);
  if (property == EntityProperty{Define::ENTITY_NAME}) data_.name = textOf(value);
}
