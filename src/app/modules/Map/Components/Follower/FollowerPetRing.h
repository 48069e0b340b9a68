#pragma once

#include "app/modules/Map/Components/Follower/FollowerBase.h"

namespace MapDefines {

/// The ring under a pet, whose colour tells its level.
class FollowerPetRing : public FollowerBase {
 public:
  void build() override;
  /// Every ten levels it takes the colour of the next grade.
  void updateLevel(int level);
};

}  // namespace MapDefines
