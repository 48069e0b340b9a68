/*
 * Draws a player as a body with separate part models, and adds jumps, rafts, meditation and
 * teleports. Many changes only set dirty flags, which _onFrameUpdate settles: looks first, then
 * the base's update, then depth and position of the parts. Moves arrive in _onPositionChanged,
 * which works out the height of a jump and whether the player is afloat. Body, mount, shadow and
 * headwear are not nested in each other, so each has to be told of the height or visibility that
 * concerns it.
 */
#include "app/modules/Map/EntityClass/PlayerEntity.h"

#include "app/gamebase/map/ConstVars.h"
#include "app/gamebase/map/SceneInfo.h"
#include "app/gamebase/pvui/basic/SpxSprite.h"
#include "app/gamebase/pvui/basic/Tips.h"
#include "app/gamebase/pvui/public/Aura.h"
#include "app/gamebase/pvui/public/GlobalUtilUI.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Combat/CombatEvents.h"
#include "app/modules/Map/Components/Headwear/HeadwearPlayer.h"
#include "app/modules/Map/Components/QueueTextEffectPlayer.h"
#include "app/modules/Map/Crowding.h"
#include "app/modules/Map/EntityData/PlayerEntityData.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Map/MapEvents.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Setting/SettingCache.h"
#include "engine/nodes/SkeletonAnimation.h"
#include "engine/scene/Action.h"

using namespace pv;
using Define::PropActor;

namespace MapDefines {
namespace {

enum ActionTag { REST_ACTION_TAG = 100, PASS_ACTION_TAG };
constexpr double JUMP_MAX_H = 200;
constexpr double JUMP_SHOW_RATIO = 0.2;  // of a jump, at each end, in which the shadow fades
constexpr Point ROLE_MOUNT_STATUS_P{0, 94};
constexpr int CHARGE_FRAME = 4;

// Squeezes the width to 0 while fading out, or widens it back to 1 while fading in; the height
// stays at full scale.
Action::Ptr passAction(bool vanish) {
  constexpr double time = ConstVars::PASS_ACTION_TIME;
  return Act::ease(Act::spawn({Act::scaleTo(time, vanish ? 0 : 1, 1), Act::fadeTo(time, vanish ? 0 : 255)}),
                   Ease::expoOut);
}

}  // namespace

std::shared_ptr<HeadwearBase> PlayerEntity::_initHeadwear() { return make<HeadwearPlayer>(); }

PlayerEntityData& PlayerEntity::playerData() const { return static_cast<PlayerEntityData&>(*entityData_); }

// This check is what makes the static_cast in playerData valid. Null passes it and is left to the
// base class.
void PlayerEntity::setEntityData(const std::shared_ptr<EntityData>& data) {
  if (data && !dynamic_cast<PlayerEntityData*>(data.get()))
    throw Error("PlayerEntity:setEntityData param 'value' must be a PlayerEntityData!");
  MoveableEntity::setEntityData(data);
}

void PlayerEntity::_addListeners() {
  MoveableEntity::_addListeners();
  using namespace EventType;
  auto& bus = dataBus();
  listen(bus, MAP_ENTITY_PASS_EFFECT, &PlayerEntity::playPassingEffectHandler);
  listen(bus, MAP_TELEPORT_ENTITY_TO_POS, &PlayerEntity::teleportEntity2PosHandler);
  listen(bus, MAP_PLAY_ATTR_TEXT_EFFECT, &PlayerEntity::playAttrTextEffectHandler);
  listen(bus, MAP_SHOW_PASSPOWER_EFFECT, &PlayerEntity::showPassPowerHandler);
  listen(bus, MAP_HIDE_PASSPOWER_EFFECT, &PlayerEntity::clearPassPowerEff);
  listen(bus, MAP_SHOW_FLUTTER_ITEM, &PlayerEntity::showFlutterItemHandler);
}

void PlayerEntity::_showData() {
  MoveableEntity::_showData();
  const auto& data = playerData();
  // The work itself waits for the next _onFrameUpdate.
  areSkinsDirty_ = isPartDepthDirty_ = isPartPositionDirty_ = true;
  if (!data.getIsKing()) {
    headwear_->setNameShielded(Cache::settingCache().server.hidePlayerInfo);
  } else if (!textEffectPlayer_) {
    textEffectPlayer_ = make<QueueTextEffectPlayer>();
    addChild(textEffectPlayer_, HEADWEAR_Z + 1);
  }
  if (data.getIsJumping()) addShadowEffect(0.03, 0.3);
  // The power transfer may have begun before the data had a view.
  using enum Proto::Public::EMoveStatus;
  if (data.getMoveStatus() == EMoveStatusPassPower || data.getMoveStatus() == EMoveStatusRecvPower)
    showPassPowerHandler();
  entityHeadwear().setOfflineHangup(data.getData()->hook);
}

void PlayerEntity::_onExitScene() {
  MoveableEntity::_onExitScene();
  clearPassPowerEff();
}

void PlayerEntity::_onTapHandler() {
  if (!entityData_) return;
  const auto handle = playerData().getData()->handle;
  // The own player is no opponent, so a tap on it starts nothing.
  if (handle != Cache::playerCache().getEntityInfo().handle)
    EventDispatcher::dispatchEvent(EventType::COMBAT_START_COMBAT, {.handle = handle});
}

// The frame

void PlayerEntity::_onFrameUpdate() {
  // Each flag is cleared before its work runs, so a mark set during that work survives. Depth and
  // position come last, so marks left by the looks or the base's update are settled in the same
  // frame.
  if (std::exchange(areSkinsDirty_, false)) wearLooks();
  MoveableEntity::_onFrameUpdate();
  if (std::exchange(isPartDepthDirty_, false)) _undirtyPartDepth();
  if (std::exchange(isPartPositionDirty_, false)) _undirtyPartPosition();
}

void PlayerEntity::_updateProperty(const EventType::MapUpdateEntityProperty& change) {
  MoveableEntity::_updateProperty(change);
  const auto* property = std::get_if<PropActor>(&change.property);
  // Only a mark is set, so several changed looks in one frame cost a single wearLooks.
  if (property && (*property == PropActor::P_CHANGE_MODEL || isLook(*property))) areSkinsDirty_ = true;
}

bool PlayerEntity::setFace(ModelFaces face) {
  if (!MoveableEntity::setFace(face)) return false;
  isPartDepthDirty_ = isPartPositionDirty_ = true;
  return true;
}

bool PlayerEntity::setModelStatus(ModelStatus status, bool replay, double playRate) {
  // Read before the base class replaces the status; afterwards the end of a rest could not be
  // recognised.
  const bool wasResting = modelStatus_ == ModelStatus::REST;
  if (!MoveableEntity::setModelStatus(status, replay, playRate)) return false;
  isPartDepthDirty_ = isPartPositionDirty_ = true;
  if (wasResting && status != ModelStatus::REST && shadowView_) shadowView_->setOpacity(255);
  return true;
}

void PlayerEntity::_undirtyAction() {
  MoveableEntity::_undirtyAction();
  if (!entityData_) return;
  // A jump leaves the bobbing as it is. Otherwise either the body or the rider on a mount may be
  // the one at rest.
  if (!playerData().getIsJumping())
    setBobbing(modelStatus_ == ModelStatus::REST || parts_.riderStatus == ModelStatus::REST);
  playPartActions();
}

void PlayerEntity::setBobbing(bool on) {
  // Without this test each repeated call would add another endless action to the body.
  if (std::exchange(isBobbing_, on) == on) return;
  if (on) {
    // One cycle takes 6 seconds at an even pace: 10 up in 1.5, 20 down in 3, and 10 up again in
    // 1.5.
    const auto cycle =
        Act::sequence({Act::moveTo(1.5, offsetPos_ + Point{0, 10}), Act::moveTo(3, offsetPos_ - Point{0, 10}),
                       Act::moveTo(1.5, offsetPos_)});
    bodyContainer_->runAction(Act::repeatForever(cycle), REST_ACTION_TAG);
  } else {
    // The action can stop anywhere in its cycle, so the position is marked dirty to bring the body
    // back to its offset.
    bodyContainer_->stopActionByTag(REST_ACTION_TAG);
    removeNode(parts_.meditation);
    isPartPositionDirty_ = true;
  }
}

void PlayerEntity::_onBodyContainerVisibleChanged(bool visible) {
  MoveableEntity::_onBodyContainerVisibleChanged(visible);
  if (visible) isActionDirty_ = true;
}

void PlayerEntity::setBodyShieldedHandler() {
  BaseEntity::setBodyShieldedHandler();
  // The mount is a child of the entity, not of the body, and would stay visible next to a hidden
  // one.
  if (mountContainer_) mountContainer_->setVisible(bodyContainer_->isVisible());
}

// Position

void PlayerEntity::_onPositionChanged() {
  MoveableEntity::_onPositionChanged();
  followJump();
  boardRaft();
  if (entityData_->getIsKing()) EventDispatcher::dispatchEvent(EventType::ACTOR_POS_CHANGED);
}

/// Only the owners of one come onto the water, unless they fly over it.
void PlayerEntity::boardRaft() {
  const SceneInfo* scene = Cache::mapCache().getCurSceneInfo();
  // An unknown scene counts as dry land, and a jumping player as not afloat.
  const bool isAfloat = scene && scene->isWater(entityData_->getTilePos()) && !playerData().getIsJumping();
  if (std::exchange(isAfloat_, isAfloat) == isAfloat) return;
  isActionDirty_ = true;
  // The shadow sprite is also the raft, and showShadow picks the picture by isAfloat_, so the flag
  // has to be updated first.
  if (hasShadow_) showShadow();
}

// Derives height and shadow from the share of the jump's distance already covered. The first call
// after a jump still finds jumpingY_ set and runs with done at 1, which puts the body on the
// ground and the shadow back to 255; later calls return early.
void PlayerEntity::followJump() {
  const auto& data = playerData();
  const auto& jump = data.getJumpData();
  double done = 1;
  if (data.getIsJumping()) {
    // A jump without length would divide by zero below.
    if (jump.getDistance() <= 0) return;
    done =
        std::min(Point::distance(*jump.getFromPos(), data.getPixelPos().point()) / jump.getDistance(), 1.0);
  } else if (jumpingY_ == 0) {
    return;
  }
  // A quarter of the way gives 4 * 200 * 0.25 * 0.75 = 150, and the middle gives the full 200.
  jumpingY_ = 4 * JUMP_MAX_H * done * (1 - done);  // free fall
  isPartPositionDirty_ = true;
  // At a tenth of the way the shadow has lost half its opacity (0.1 / 0.2), and at a fifth all of
  // it; the landing mirrors this.
  if (shadowView_) shadowView_->setOpacity(255 * (1 - std::min(done, 1 - done) / JUMP_SHOW_RATIO));
}

void PlayerEntity::_undirtyPartPosition() {
  bodyContainer_->setPosition(offsetPos_.x, offsetPos_.y + jumpingY_);
  resetHeadwearPos();
  if (parts_.wing) parts_.wing->setPosition(getCustomPointByKey("wing"));
  if (parts_.halo) parts_.halo->setPosition(getCustomPointByKey("halo"));
}

// Unlike the base version this adds the jump: a model 150 high at a lift of 200 carries its name
// at 350. A height of 0 means that no model has been measured, and the headwear keeps its place.
void PlayerEntity::resetHeadwearPos() {
  if (modelSize_.height == 0) return;
  const double top = modelSize_.height + jumpingY_;
  headwear_->setPositionY(top);
  // The floating texts begin above the name, not across it.
  if (textEffectPlayer_)
    textEffectPlayer_->setPositionY(top + headwear_->getNameViewSize().height + headwear_->getTitleHeight());
}

// Part models

void PlayerEntity::setParts(Parts parts) {
  const auto onBody = [](const Parts& of) {
    return std::array<Ptr, 5>{of.ribbon, of.weapon, of.wing, of.halo, of.meditation};
  };
  // The old parts must leave the body before parts_ is overwritten, since nothing else here
  // remembers them.
  for (const auto& part : onBody(parts_))
    if (part) part->removeFromParent();
  removeNode(mountContainer_);

  parts_ = std::move(parts);
  for (const auto& part : onBody(parts_))
    if (part) bodyContainer_->addChild(part);
  // The mount gets a container of its own because its scale must not reach the body. A cover
  // without a mount is not added.
  if (parts_.mount) {
    mountContainer_ = make<Node>();
    mountContainer_->setCascadeOpacityEnabled(true);
    mountContainer_->setCascadeColorEnabled(true);
    mountContainer_->setScale(parts_.mountScale);
    mountContainer_->setVisible(bodyContainer_->isVisible());
    mountContainer_->addChild(parts_.mount);
    if (parts_.mountCover) mountContainer_->addChild(parts_.mountCover);
    addChild(mountContainer_, 1);  // between shadow and body
  }
  // This also marks the positions dirty, so just action and depth remain to be marked.
  updateOffsetPos();
  isActionDirty_ = isPartDepthDirty_ = true;
}

void PlayerEntity::updateOffsetPos() {
  offsetPos_ = {};
  isPartPositionDirty_ = true;
  if (!parts_.mount) return;
  const Point shadow = parts_.mountShadowPoint;
  // The second term makes up for the scaled mount. With the shadow point at (0, 20), the rider
  // point at (0, 100) and a scale of 1.5, the offset is (0, 80) + (0, 74) * 0.5 = (0, 117); at
  // scale 1 it is (0, 80).
  offsetPos_ = parts_.mountRiderPoint - shadow + (ROLE_MOUNT_STATUS_P - shadow) * (parts_.mountScale - 1);
  for (const auto& part : {parts_.mount, parts_.mountCover})
    if (part) part->setPosition(-shadow.x, -shadow.y);
}

void PlayerEntity::playPartActions() {
  const auto play = [this](const PartModel& part, const std::string& action) {
    if (!part) return;
    part->setAction(action);
    part->setPlayRate(playRate_);
  };
  // The mount must get its action before the rider's status replaces the action name below. The
  // parts on the body then follow the rider's name.
  play(parts_.mount, getActionName());
  play(parts_.mountCover, getActionName());
  if (parts_.riderStatus != ModelStatus::NONE)
    setActionName(ModelUtil::getStatusNameByStatus(parts_.riderStatus, modelType_));

  const std::string& action = getActionName();
  if (parts_.ribbon) {
    // A ribbon that lacks the action is hidden, and otherwise starts again from its first frame.
    parts_.ribbon->setVisible(parts_.ribbon->hasAction(action));
    play(parts_.ribbon, action);
    parts_.ribbon->gotoAndPlay(0);
  }
  play(parts_.weapon, action);
  const bool byCareer = modelStatus_ == ModelStatus::ATTACK;
  // Wings have one attack per career: career 2 adds "_2" to the action name.
  play(parts_.wing, byCareer ? action + "_" + std::to_string(playerData().getData()->career) : action);
}

void PlayerEntity::_undirtyPartDepth() {
  const bool fromBehind = face_ == ModelFaces::FACE_BL || face_ == ModelFaces::FACE_BR;
  const auto outwards = fromBehind ? std::array{parts_.ribbon, parts_.weapon, parts_.wing}
                                   : std::array{parts_.weapon, parts_.wing, parts_.ribbon};
  // Counts away from the body's own order. With the body at 0, a view from behind puts ribbon,
  // weapon and wing at 1, 2 and 3; from the front, weapon, wing and ribbon get -1, -2 and -3. A
  // missing part uses up no step.
  auto z = viewPlayer_->getLocalZOrder();
  for (const auto& part : outwards)
    if (part) part->setLocalZOrder(fromBehind ? ++z : --z);
}

// Effects

void PlayerEntity::playPassingEffectHandler(const EventType::MapEntityPassEffect& event) {
  runAction(passAction(event.isStart), PASS_ACTION_TAG);
  if (footRingView_) footRingView_->runAction(passAction(event.isStart), PASS_ACTION_TAG);

  const auto& at = entityData_->getPixelPos();
  const auto burst = GlobalUtil::playEffect(
      {.x = at.x,
       .y = at.y,
       .src = {ResManager::getRes(ResType::MAP, event.isStart ? "boss_dead" : "boss_born")}});
  // The burst goes to the map, where the squeezing and fading of this node do not reach it.
  EventDispatcher::dispatchEvent(EventType::MAP_ADD_NODE_TO_MAP, {.node = burst});
}

void PlayerEntity::teleportEntity2PosHandler(const EventType::MapTeleportEntityToPos& event) {
  const double distance = Point::distance(getPosition(), event.pixelPos.point());
  // At speed 500 a distance of 1000 takes 2 seconds; a distance of 20 would take 0.04 and is
  // raised to 0.1. A speed of 0 or less also gives 0.1.
  const double duration = event.speed > 0 ? std::max(distance / event.speed, 0.1) : 0.1;
  holdChargePose(true);
  addShadowEffect(0.02, 0.5);
  // The event is captured by copy because the action outlives this call. Depth is computed from
  // the target since only the view has been moved here, and the caller's onEnd comes last, when
  // pose and shadow effect are back to normal.
  const auto arrive = [this, event] {
    setLocalZOrder(depthOf(*entityData_, event.pixelPos));
    holdChargePose(false);
    playerData().setModelStatus(ModelStatus::STAY);
    removeShadowEffect();
    if (event.onEnd) event.onEnd();
  };
  runAction(Act::sequence({Act::moveTo(duration, event.pixelPos.point()), Act::call(arrive)}));
}

void PlayerEntity::holdChargePose(bool hold) {
  setModelPaused(hold);
  if (!parts_.weapon) return;
  parts_.weapon->setVisible(!hold);
  if (hold)
    parts_.weapon->gotoAndStop(CHARGE_FRAME);
  else
    parts_.weapon->play();
}

/// Giver and receiver look the same.
void PlayerEntity::showPassPowerHandler() {
  // Both _showData and the event can ask for the effect; one that is still on the map is kept.
  if (passPowerEff_ && passPowerEff_->getParent()) return;
  passPowerEff_ = UIPublic::newEndlessEffect("EffectSystem/Effect/buff_tycc.effect");
  passPowerEff_->setPosition(entityData_->getPixelPos().point());
  passPowerEff_->setScale(0.7);
  EventDispatcher::dispatchEvent(EventType::MAP_ADD_NODE_TO_MAP,
                                 {.node = passPowerEff_, .layer = MapLayers::GROUND});
}

void PlayerEntity::playAttrTextEffectHandler(const EventType::MapPlayAttrTextEffect& event) {
  // Only the own player has a text player, and a change of 0 shows no text.
  if (textEffectPlayer_ && event.value != 0)
    textEffectPlayer_->pushData(
        {.attrText = event.attrName, .value = event.value, .isPercent = event.isPercent});
}

void PlayerEntity::showFlutterItemHandler(const EventType::MapShowFlutterItem& event) {
  PVUI::showFlutterItem(event.iconPath, 0, modelSize_.height, shared_from_this());
}

}  // namespace MapDefines
