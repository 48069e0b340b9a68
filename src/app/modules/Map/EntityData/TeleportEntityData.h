#pragma once

#include "app/modules/Map/EntityData/StaticEntityData.h"

/// A teleport point.
class TeleportEntityData : public StaticEntityData {
 public:
  TeleportEntityData() : StaticEntityData(Define::EEntityType::enTeleport) {}

  /// Without a handle, the key is made of id and position.
  EntityKey getUniqueKey() const override;
  std::string getName() const override { return getData().name; }

  int getMapId() const { return getData().pos.mapId; }
  MapDefines::TeleportTypes getType() const { return getData().type; }
  MapDefines::TeleportStyles getStyle() const { return getData().style; }
};
