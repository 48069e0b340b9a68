#pragma once

#include "app/modules/Map/EntityData/StaticEntityData.h"

/// A non-player character.
class NpcEntityData : public StaticEntityData {
 public:
  NpcEntityData() : StaticEntityData(Define::EEntityType::enNpc) {}

  void updateProperty(EntityProperty property, const PropertyValue& value) override;
  /// The name as markup. NPCs that fight are named like monsters, with their level.
  std::string getName() const override;
  Title getTitle() const override;
  MapDefines::ModelFaces getFace() const override { return getData().dir; }

  int getNpcId() const { return getEntityId(); }
  int getNpcType() const { return getData().npcType; }
  int getMapId() const;
  bool isFightNPC() const;
};
