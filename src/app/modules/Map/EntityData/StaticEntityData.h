#pragma once

#include <optional>

#include "app/modules/Map/EntityData/EntityData.h"
#include "config/Cost.h"
#include "config/Scenes.h"

namespace Protos {
inline namespace DefaultSystem {
struct ServerDropBagAppear;
struct ServerEntityAppear;
}  // namespace DefaultSystem
}  // namespace Protos

/// Describes an entity that does not walk. It comes from the server or from the scene's configuration.
struct EntityRecord {
  /// `pixelPos` is in engine pixels.
  static EntityRecord from(const Protos::ServerEntityAppear& message, const MapPoint& pixelPos);
  static EntityRecord from(const Protos::ServerDropBagAppear& message, const MapPoint& pixelPos);
  static EntityRecord from(const NpcRow& npc);
  static EntityRecord from(const TeleportRow& teleport);

  bool isConfig = false;
  std::optional<std::int64_t> handle = {};  // the server's key
  int entityId = 0;                         // the id in the configuration
  MapPoint pos = {};                        // a tile if `isConfig`, else engine pixels
  MapDefines::ModelFaces dir = MapDefines::ModelFaces::FACE_R;
  int modelId = 0;
  std::string name = {};
  int level = 1;
  int npcType = 1;
  MapDefines::TeleportTypes type = {};
  MapDefines::TeleportStyles style = {};
  bool canGather = false;             // without a quest
  std::optional<EntityKey> key = {};  // replaces handle and id as the unique key
  Cost award = {};                    // in a dropped bag
};

/// The base of NPCs, teleports, dropped bags and gatherables.
class StaticEntityData : public EntityData {
 public:
  void setData(EntityRecord record);
  const EntityRecord& getData() const { return data_; }

  /// The handle, or the configuration id without one.
  EntityKey getUniqueKey() const override {
    return data_.key.value_or(data_.handle.value_or(data_.entityId));
  }
  int getEntityId() const { return data_.entityId; }
  int getModelId() const override { return data_.modelId; }
  MapDefines::ModelFaces getFace() const override { return MapDefines::ModelFaces::FACE_R; }

 protected:
  using EntityData::EntityData;

  /// Takes level and name; other properties mean nothing here.
  void _updateProperty(EntityProperty property, const PropertyValue& value);

 private:
  EntityRecord data_;
};
