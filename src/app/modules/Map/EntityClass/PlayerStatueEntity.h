#pragma once

#include "app/modules/Map/EntityClass/PlayerEntity.h"

namespace MapDefines {

/// A player as a monument: on a platform, and frozen in the first pose of its action.
class PlayerStatueEntity : public PlayerEntity {
 public:
  using PlayerEntity::PlayerEntity;
  void build() override;

 protected:
  void _undirtyPartDepth() override;
};

}  // namespace MapDefines
