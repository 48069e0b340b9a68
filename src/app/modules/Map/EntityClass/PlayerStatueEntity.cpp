/*
 * Sets a player on a platform far below its other parts and stops its animations.
 */
#include "app/modules/Map/EntityClass/PlayerStatueEntity.h"

#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "engine/nodes/SPXSprite.h"

namespace MapDefines {

void PlayerStatueEntity::build() {
  PlayerEntity::build();
  addChild(PVUI::newSprite({.y = -38,
                            .anchorPoint = pv::Point{0.5, 0.5},
                            .src = ResManager::getRes(ResType::COPY, "statue_platform")}),
           -1000);
}

// New data, parts, facings and statuses mark the depth dirty, so this hook also freezes whatever
// they have just set in motion.
void PlayerStatueEntity::_undirtyPartDepth() {
  PlayerEntity::_undirtyPartDepth();
  setModelPaused(true);
  for (const auto& part : {parts_.weapon, parts_.wing})
    if (part) part->gotoAndStop(0);
}

}  // namespace MapDefines
