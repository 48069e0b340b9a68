/*
 * Freezes a dead monster's picture frames, hides its headwear through the data and plays its
 * action only once.
 */
#include "app/modules/Map/EntityClass/MonsterEntity.h"

#include "app/modules/Map/EntityData/MoveableEntityData.h"
#include "engine/nodes/SPXSprite.h"

namespace MapDefines {

void MonsterEntity::setActionName(const std::string& name, bool playOnce) {
  // Without data the monster counts as alive.
  const bool isDead = entityData_ && moveableData().getIsDead();
  if (isDead) entityData_->setHeadwearVisible(false);
  if (auto* frames = dynamic_cast<pv::SPXSprite*>(mainView_.get())) {
    if (isDead)
      frames->gotoAndStop(frames->getCurrentFrame());
    else
      frames->play();
  }
  MoveableEntity::setActionName(name, playOnce || isDead);
}

}  // namespace MapDefines
