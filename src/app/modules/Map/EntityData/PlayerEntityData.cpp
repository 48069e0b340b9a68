/*
 * Decides in each frame whether a player flies, waits or walks, and turns status changes into
 * poses, effects and jumps. A jump runs through startJump, the jump status, beginFlight, the steps
 * of _jump2targetPos and leaveJumpStatus. The status may end before or after the flight does, so
 * isJumpPlaying_ tracks the flight apart from the status. Timeouts release a player whose next
 * step does not come.
 */
#include "app/modules/Map/EntityData/PlayerEntityData.h"

#include "app/gamebase/map/ConstVars.h"
#include "app/gamebase/map/MapUtil.h"
#include "app/gamebase/map/SceneInfo.h"
#include "app/gamedefine/server/RuleDef.h"
#include "app/modules/Map/MapCache.h"
#include "config/Colors.h"

using namespace EventType;
using namespace MapDefines;
using Define::PropertyIndex;
using enum PropertyIndex;
using enum Proto::Public::EMoveStatus;

PlayerEntityData::PlayerEntityData() { nameColor_ = ColorStyle::get("main_name2"); }

void PlayerEntityData::move(double time) {
  // A jump comes before a pass or a wait. During those two the base class is not called, so the
  // path does not advance.
  if (getIsJumping())
    _jump2targetPos(time);
  else if (!isPassing_ && !isReady2Jump_)
    MoveableEntityData::move(time);
  else if (getIsMoving())
    setModelStatus(ModelStatus::STAY);  // the path waits
}

int PlayerEntityData::getModelId() const {
  const auto& looks = getData()->weapons;
  const auto changed = looks.find(number(P_CHANGE_MODEL));
  // A stored 0 means that the transformation has ended, just like a missing entry.
  return changed == looks.end() || changed->second == 0 ? getData()->modelId : changed->second;
}

bool PlayerEntityData::getIsTeamLeader() const {
  const auto& groups = getData()->groupId;
  // Only the first group is looked at, and a player without groups leads none.
  return !groups.empty() && groups.front().captionId == getEntityId();
}

bool PlayerEntityData::getIsZazening() const { return EntityUtil::isZazenStatus(getData()->status); }

std::string PlayerEntityData::getTileFuncData() const {
  const SceneInfo* scene = Cache::mapCache().getCurSceneInfo();
  return scene ? scene->getTileFuncData(getTilePos()) : "";
}

void PlayerEntityData::setIsRiding(bool riding) {
  // The status keeps its value. It is set again only when the flag really changes.
  if (std::exchange(isRiding_, riding) != riding) setModelStatus(getModelStatus());
}

void PlayerEntityData::_onMoveStatusChange(const StatusChange& change) {
  // A status that repeats satisfies neither of these two tests, so a second jump status in a row
  // does not restart the flight.
  const auto enters = [&](EMoveStatus status) {
    return change.status == status && change.prevStatus != status;
  };
  const auto leaves = [&](EMoveStatus status) {
    return change.status != status && change.prevStatus == status;
  };

  // After a jump the pose is left alone, because the flight may still be playing and sets its own
  // pose on landing.
  if (change.status == EMoveStatusNormal && change.prevStatus != EMoveStatusJump) {
    standIfIdle();
    setVisible(true);
  }
  if (EntityUtil::isZazenStatus(Define::number(change.status))) {
    setSpeedAngle(ModelUtil::getAngleByFace(ModelFaces::FACE_FL));  // seen from behind, the figure stands
    setModelStatus(ModelStatus::REST);
  }
  if (enters(EMoveStatusJump)) beginFlight(change);
  if (leaves(EMoveStatusJump)) leaveJumpStatus();
  // Hiding comes first, so that a change from one role to the other keeps its effect.
  if (leaves(EMoveStatusPassPower) || leaves(EMoveStatusRecvPower)) dispatchEvent(MAP_HIDE_PASSPOWER_EFFECT);
  // From passing to receiving, for example, the hide event goes out above and then this one with
  // isPassing false.
  if (enters(EMoveStatusPassPower) || enters(EMoveStatusRecvPower)) {
    setModelStatus(ModelStatus::STAY);
    dispatchEvent(MAP_SHOW_PASSPOWER_EFFECT, {.isPassing = change.status == EMoveStatusPassPower});
  }
  // Beside a partner he is shown, whatever the settings hide.
  if (enters(EMoveStatusDoubleZazen) || leaves(EMoveStatusDoubleZazen))
    EventDispatcher::dispatchEvent(MAP_SHIELD_SETTING_CHANGED, {.keys = {"showPlayerNum"}});
}

void PlayerEntityData::_updateProperty(PropertyIndex property, const PropertyValue& value) {
  MoveableEntityData::_updateProperty(property, value);
  SEntityInfo& record = *getData();
  const auto isOneOf = [property](auto... properties) { return ((property == properties) || ...); };
  if (isOneOf(P_WEAPON, P_CLOTHES, P_HAIR, P_MOUTH, P_EYES)) {
    record.weapons[number(property)] = numberOf(value);
    dispatchEvent(MAP_UPDATE_ENTITY_PROPERTY, {property, value});
  } else if (property == P_STATE) {
    // A status takes the same way as the walks of other players, through appendThing, instead of
    // being set here.
    appendThing(StatusChange{.status = EMoveStatus{static_cast<std::int8_t>(numberOf(value))}});
  } else if (property == P_CHANGE_MODEL) {
    // Only stored here: getModelId reads it the next time it is asked.
    record.weapons[number(property)] = numberOf(value);
  } else if (isOneOf(P_HP, P_MAXHP, P_LEVEL, Define::ENTITY_NAME)) {
    // The event carries the actor id, because it is not sent through this entity's own dispatcher.
    EventDispatcher::dispatchEvent(MAP_UPDATE_ENTITY_PROPERTY_FOR_TEAM_MEMBER,
                                   {record.actorId, property, value});
  } else if (property == P_VIP_LEVEL) {
    record.vipLevel = numberOf(value);
    updateName();
  } else if (property == P_JINGJIE_TITLE) {
    record.jingjieTitle = numberOf(value);
    updateTitle();
  }
}

// Jumping

void PlayerEntityData::startJump(const std::function<void()>& onReady) {
  if (isReady2Jump_) return;
  // While isReady2Jump_ is set, move does not walk. If the jump status never came, the player
  // would stand here for good.
  jumpTimeout_ = scheduleOnce(ConstVars::JUMP_TIMEOUT_TIME, [this] {
    stopJump();
    isJumpPlaying_ = false;
  });
  moveData_.removeHeadPoint();
  // Set before the callback, so that code called from there already sees the player as waiting.
  isReady2Jump_ = true;
  if (onReady) onReady();
}

void PlayerEntityData::stopJump() {
  jumpTimeout_.stop();
  isReady2Jump_ = false;
}

void PlayerEntityData::beginFlight(const StatusChange& change) {
  isReady2Jump_ = false;
  isJumpPlaying_ = jumpData_.parser(change.jump);  // without a target it could never land
  setModelStatus(ModelStatus::REST);
  dispatchEvent(MAP_ENTITY_ADD_SHADOW_EFFECT, {.interval = 0.03, .fadeOutTime = 0.3});
  // Without a flight nothing arrives at a target, so the wait for the landing has to start here.
  if (!isJumpPlaying_) awaitLanding();
}

/// The player could never walk again if the server did not announce the landing.
void PlayerEntityData::awaitLanding() {
  jumpTimeout_ = scheduleOnce(ConstVars::JUMP_TIMEOUT_TIME, [this] {
    // By now the player may have taken another status, which must not be overwritten.
    if (getMoveStatus() == EMoveStatusJump) appendThing(StatusChange{.status = EMoveStatusNormal});
  });
}

void PlayerEntityData::leaveJumpStatus() {
  // The status has ended in mid-flight. The flag keeps getIsJumping true, so move carries the
  // flight on to its target, where the effect is removed.
  if (isJumpPlaying_) return;
  if (const auto target = jumpData_.getToPos()) setPixelPos({.x = target->x, .y = target->y});
  dispatchEvent(MAP_ENTITY_REMOVE_SHADOW_EFFECT);
  stopJump();
}

void PlayerEntityData::_jump2targetPos(double time) {
  const auto to = jumpData_.getToPos();
  if (!to) return;
  MapPoint position = getPixelPos();
  const MapPoint target{.mapId = position.mapId, .x = to->x, .y = to->y};
  const double distance = MapUtil::getDistanceBy2Pos(position, target);
  // The step covers the same share of both axes. With 60 and 80 pixels to go, the distance is 100,
  // and a step of 25 moves by 15 and 20. A distance of 0 never gets here, so nothing is divided by
  // 0.
  if (const double step = Define::JUMP_SPEED * time; distance > step) {
    turnTowards(target);
    position.offset((target.x - position.x) * step / distance, (target.y - position.y) * step / distance);
    setPixelPos(position);
    return;
  }
  // This part runs again in each frame until the jump status ends. The exchange starts the wait
  // just once for a flight.
  if (std::exchange(isJumpPlaying_, false)) awaitLanding();
  setPixelPos(target);
  setModelStatus(ModelStatus::STAY);
  dispatchEvent(MAP_ENTITY_REMOVE_SHADOW_EFFECT);
}

// Passing a teleport

void PlayerEntityData::startPass(pv::OwnedCallback<> onPlayEnd) {
  if (isPassing_) return;
  passTimeout_ = scheduleOnce(ConstVars::PASS_TIMEOUT_TIME, [this] { stopPass(); });
  isPassing_ = true;
  setModelStatus(ModelStatus::STAY);
  // This call is independent of the timeout, and stopPass does not cancel it.
  scheduleOnce(ConstVars::PASS_ACTION_TIME, std::move(onPlayEnd));
  dispatchEvent(MAP_ENTITY_PASS_EFFECT, {.isStart = true});
}

void PlayerEntityData::stopPass() {
  passTimeout_.stop();
  dispatchEvent(MAP_ENTITY_PASS_EFFECT, {.isStart = false});
  isPassing_ = false;
}
