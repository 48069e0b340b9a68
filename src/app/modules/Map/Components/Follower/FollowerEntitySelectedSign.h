#pragma once

#include "app/modules/Map/Components/Follower/FollowerBase.h"

namespace MapDefines {

/// Marks the selected NPC: an attack animation for one that fights (`isMonster`), else a speech bubble.
class FollowerEntitySelectedSign : public FollowerBase {
 public:
  void setFollowEntity(const std::shared_ptr<EntityData>& entity, bool isMonster = false) override;
};

}  // namespace MapDefines
