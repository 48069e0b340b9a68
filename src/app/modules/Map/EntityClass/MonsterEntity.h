#pragma once

#include "app/modules/Map/EntityClass/MoveableEntity.h"

namespace MapDefines {

/// The view of a monster on the map; its data is a `MonsterEntityData`. A dead one lies still and loses its
/// headwear.
class MonsterEntity : public MoveableEntity {
 public:
  using MoveableEntity::MoveableEntity;

  void setActionName(const std::string& name, bool playOnce = false) override;
};

}  // namespace MapDefines
