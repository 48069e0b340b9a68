#pragma once

#include "app/modules/Map/EntityData/MonsterEntityData.h"

/// A fighter of a turn-based fight. The combat view makes it; the map never holds one.
class TrunMonsterEntityData : public MonsterEntityData {
 public:
  std::string getName() const override { return getData()->entityName; }
};
