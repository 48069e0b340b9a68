#pragma once

#include "app/modules/Map/EntityClass/MonsterEntity.h"

namespace MapDefines {

/// A flower carriage for windows. It has neither name nor touch area.
class CarriageEntity : public MonsterEntity {
 public:
  /// Shows the model of a row of the monster table.
  static std::shared_ptr<CarriageEntity> create(int bossCode);

  using MonsterEntity::MonsterEntity;
};

}  // namespace MapDefines
