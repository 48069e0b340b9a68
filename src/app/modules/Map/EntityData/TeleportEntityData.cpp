/*
 * Keys a teleport by the server's handle or, for one from the tables, by a temporary row that
 * holds just id and tile.
 */
#include "app/modules/Map/EntityData/TeleportEntityData.h"

#include "app/gamebase/map/EntityUtil.h"

EntityKey TeleportEntityData::getUniqueKey() const {
  const EntityRecord& record = getData();
  if (record.handle) return *record.handle;
  TeleportRow row;
  row.id = record.entityId;
  row.x = static_cast<int>(record.pos.x);
  row.y = static_cast<int>(record.pos.y);
  return MapDefines::EntityUtil::teleportInfo2UniqueKey(row);
}
