/*
 * Builds the sign that fits the entity and leaves its placing and hiding to the base class.
 */
#include "app/modules/Map/Components/Follower/FollowerEntitySelectedSign.h"

#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/other/FrameAnimation.h"
#include "app/gamedefine/client/ResDefine.h"

using namespace pv;

namespace MapDefines {
namespace {

Node::Ptr newAttackSign() {
  const auto sign = UIPublic::createOneAnimation({.pListName = ResDefine::ANIMATION_CAN_ATTACK_PLIST,
                                                  .frameName = ResDefine::ANIMATION_CAN_ATTACK_FRAME,
                                                  .endIndex = ResDefine::ANIMATION_CAN_ATTACK_COUNT});
  sign->setName("attackSign");
  // Anchored at its top, the animation hangs below the feet point that the base uses for monsters.
  sign->setAnchorPoint(PVUI::POINT_CENTER_TOP);
  sign->setScale(0.8);
  return sign;
}

Node::Ptr newTalkSign() {
  const auto sign = PVUI::newSprite({.src = ResDefine::UNPACK_NPC_TALK_ICON});
  sign->setName("talkSign");
  sign->setScale(0);
  sign->runAction(Act::sequence({Act::scaleTo(0.2, 1.1), Act::scaleTo(0.2, 0.9), Act::scaleTo(0.2, 1)}));
  return sign;
}

}  // namespace

void FollowerEntitySelectedSign::setFollowEntity(const std::shared_ptr<EntityData>& entity, bool isMonster) {
  // A new sign for each entity passed restarts the animation, even if the entity is the same; null
  // keeps the old sign, which the base hides.
  if (entity) setView(isMonster ? newAttackSign() : newTalkSign());
  FollowerBase::setFollowEntity(entity, isMonster);
}

}  // namespace MapDefines
