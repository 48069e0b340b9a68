/*
 * Models a gatherable as a still entity of the gather-monster type, drawn at scale 1, that also
 * accepts pushed properties.
 */
#pragma once

#include "app/modules/Map/EntityData/StaticEntityData.h"

/// Something to gather.
class CollectEntityData : public StaticEntityData {
 public:
  CollectEntityData() : StaticEntityData(Define::EEntityType::enGatherMonster) {}

  void updateProperty(EntityProperty property, const PropertyValue& value) override;
  std::string getName() const override;
  double getModelScale() const { return 1; }
};
