/*
 * Places a mark from a single reading of an entity's pixel position; subclasses supply the node
 * through setView().
 */
#include "app/modules/Map/Components/Follower/FollowerBase.h"

#include "app/gamebase/map/MapUtil.h"
#include "app/modules/Map/EntityData/EntityData.h"

namespace MapDefines {

constexpr pv::Point BESIDE_HEAD{20, 90};

FollowerBase::FollowerBase() {
  setVisible(false);
  setCascadeOpacityEnabled(true);
}

void FollowerBase::setFollowEntity(const std::shared_ptr<EntityData>& entity, bool isMonster) {
  setVisible(entity != nullptr);
  if (!entity) return;
  const MapPoint& feet = entity->getPixelPos();
  setPosition(isMonster ? feet.point() : feet.point() + BESIDE_HEAD);
  // One below the order of the feet, so that whatever has the order of that point is drawn over
  // the mark.
  setLocalZOrder(MapUtil::getZOrderByPixelPos(feet) - 1);
}

void FollowerBase::setView(const Ptr& view) {
  pv::removeNode(view_);
  view_ = view;
  addChild(view_);
}

}  // namespace MapDefines
