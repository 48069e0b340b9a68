/*
 * Turns the data of a moving entity into a figure on the map. Events from the data's dispatcher
 * move the view, change its bars and attach effects at once, while facing, status, name, ring and
 * scale only set dirty flags. The frame update works these off, the action before the run speed
 * that depends on it. Binding data or returning to the stage copies the state afresh, and leaving
 * the stage takes down the effects, timers and foot ring.
 */
#include "app/modules/Map/EntityClass/MoveableEntity.h"

#include "app/common/ModelUrls.h"
#include "app/gamebase/map/MapUtil.h"
#include "app/gamebase/map/SceneInfo.h"
#include "app/gamebase/pvui/basic/TouchLayer.h"
#include "app/gamebase/pvui/public/Aura.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Map/Components/Headwear/HeadwearEntity.h"
#include "app/modules/Map/Crowding.h"
#include "app/modules/Map/EntityData/MoveableEntityData.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Map/MapEvents.h"
#include "app/modules/Setting/SettingCache.h"
#include "config/Buffs.h"
#include "config/Consts.h"
#include "engine/nodes/SkeletonAnimation.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/Action.h"

using namespace pv;

namespace MapDefines {
namespace {

constexpr std::string_view RUN_ACTION = "move";
constexpr double AFTERIMAGE_GAP = 16;

// Pairs a property of the record with the skin slot that it fills.
struct Look {
  Define::PropActor property;
  ModelSkeleton::Attachment part;
};
constexpr Look LOOKS[] = {{Define::PropActor::P_CLOTHES, ModelSkeleton::SKL_ATTACHMENT_CLOTHING},
                          {Define::PropActor::P_HAIR, ModelSkeleton::SKL_ATTACHMENT_HAIR},
                          {Define::PropActor::P_MOUTH, ModelSkeleton::SKL_ATTACHMENT_MOUTH},
                          {Define::PropActor::P_EYES, ModelSkeleton::SKL_ATTACHMENT_EYES},
                          {Define::PropActor::P_WEAPON, ModelSkeleton::SKL_ATTACHMENT_WEAPON}};

// Showing and hiding a state must both ask this, because the flag is drawn in the headwear and its
// entry in bufferEffectNodes_ is a null node.
bool isGuildWarFlag(int stateId) {
  return stateId == ConstConfig::getConstValueByName("GuildWarSlowDownSpeedBuffId");
}

}  // namespace

void MoveableEntity::build() {
  SpxEntity::build();
  setUpdate([this](double) {
    if (entityData_) _onFrameUpdate();
  });
}

std::shared_ptr<HeadwearBase> MoveableEntity::_initHeadwear() { return make<HeadwearEntity>(); }

// The cast is unchecked: it relies on the type test in setEntityData, and data must be bound.
MoveableEntityData& MoveableEntity::moveableData() const {
  return static_cast<MoveableEntityData&>(*entityData_);
}

// This holds only while _initHeadwear, also when overridden, returns a HeadwearEntity.
HeadwearEntity& MoveableEntity::entityHeadwear() const { return static_cast<HeadwearEntity&>(*headwear_); }

void MoveableEntity::setEntityData(const std::shared_ptr<EntityData>& data) {
  // The test comes before the base call, so data of a wrong type throws while the old binding is
  // still intact. Null passes the test.
  if (data && !dynamic_cast<MoveableEntityData*>(data.get()))
    throw Error("MoveableEntity:setEntityData param 'value' must be a MoveableEntityData!");
  SpxEntity::setEntityData(data);
  // A newly bound entity starts without a life bar until an event asks for it.
  entityHeadwear().setLifeBarVisible(false);
}

void MoveableEntity::_addListeners() {
  SpxEntity::_addListeners();
  using namespace EventType;
  auto& bus = dataBus();
  listen(bus, MAP_MOVE_ENTITY, &MoveableEntity::moveEntityHandler);
  listen(bus, MAP_SHOW_FOOT_SHADOW, &MoveableEntity::footShadowChangeHandler);
  listen(bus, MAP_CHANGE_ENTITY_FACE, &MoveableEntity::changeEntityFaceHandler);
  listen(bus, MAP_CHANGE_ENTITY_STATUS, &MoveableEntity::changeEntityStatusHandler);
  listen(bus, MAP_SET_ENTITY_LIFEBAR_VISIBLE, &MoveableEntity::setEntityLifebarVisibleHandler);
  listen(bus, MAP_SET_ENTITY_BLUEBAR_VISIBLE, &MoveableEntity::setEntityBluebarVisibleHandler);
  listen(bus, MAP_ADD_NODE_TO_ENTITY, &MoveableEntity::addNodeHandler);
  listen(bus, MAP_ADD_BUFFER_EFFECT_TO_ENTITY, &MoveableEntity::addBufferEffectHandler);
  listen(bus, MAP_REMOVE_BUFFER_EFFECT_FROM_ENTITY, &MoveableEntity::removeBufferEffectHandler);
  listen(bus, MAP_ENTITY_ADD_SHADOW_EFFECT, &MoveableEntity::addShadowEffectHandler);
  listen(bus, MAP_ENTITY_REMOVE_SHADOW_EFFECT, &MoveableEntity::removeShadowEffect);
  listen(bus, MAP_ENTITY_HIGHLIGHT_EFFECT, &MoveableEntity::highlightEffectHandler);
  listen(bus, MAP_SHIELD_SETTING_UPDATE_TO_ENTITY, &MoveableEntity::shieldSettingUpdateToEntityHandler);
}

void MoveableEntity::_showData() {
  SpxEntity::_showData();
  const auto& data = moveableData();
  // Set outright, since setFace and setModelStatus flag only a change, and new data may have the
  // same facing and status as the old.
  isActionDirty_ = isFootRingDirty_ = true;
  if (data.getBodyScale() != 1) isScaleDirty_ = true;  // a window may have scaled the node itself
  if (data.getSyncPos2View()) moveTo(data.getPixelPos());
  setFace(data.getFace());
  setModelStatus(data.getModelStatus());
  showLife();
  showBlue();
  // Icons are rebuilt from the record, as showBuffer only adds: a state that ended while the view
  // was off stage would otherwise stay.
  hideBuffers();
  for (const int stateId : data.getData()->buffers) showBuffer(stateId);
}

void MoveableEntity::_onEnterScene() {
  SpxEntity::_onEnterScene();
  // The figure may be drawn before its first update, and would show the wrong side and looks for a frame.
  if (entityData_) _onFrameUpdate();
}

void MoveableEntity::_onExitScene() {
  BaseEntity::_onExitScene();  // a moving view keeps its touch area and buff icons
  hideBuffers();
  removeShadowEffect();
  // The stopped timer can no longer end the flash, so the white is cleared by hand on the next
  // line.
  highlightTimer_.stop();
  viewPlayer_->setWhite(0);
  removeFootRingView();
}

Rect MoveableEntity::getDrawBounds() const {
  // Attached nodes can reach beyond the model, so the first one switches the view to the wide
  // default box for good.
  Rect box = hasAttachments_ ? BaseEntity::getDrawBounds() : SpxEntity::getDrawBounds();
  // The box grows by the height at which the body is carried: 800 with the container at 50 gives
  // 850.
  box.height += bodyContainer_->getPositionY();
  return box;
}

// The frame

void MoveableEntity::_onFrameUpdate() {
  // Each flag is cleared before its work runs, so a change made during that work is kept for the
  // next frame.
  if (std::exchange(isNameDirty_, false)) _undirtyName();
  if (std::exchange(isActionDirty_, false)) _undirtyAction();
  if (!entityData_) return;  // the end callback of the last action has removed the view
  if (std::exchange(isFootRingDirty_, false)) _undirtyFootRing();
  if (std::exchange(isScaleDirty_, false)) setScale(entityData_->getBodyScale());
  // Follows the action step, which sets runSpeed_.
  matchRunToSpeed();
  if (entityData_->getSyncPos2View()) prefetchNextFacing();  // a figure in a window does not walk
}

void MoveableEntity::_undirtyName() { SpxEntity::updateNameHandler(); }

void MoveableEntity::_undirtyAction() {
  // A runner who turns keeps his stride.
  const auto* before = getCurrentModel();
  // The time must be read before the action is named, because naming it may swap the model for
  // another facing.
  const double stride = before && getActionName() == RUN_ACTION ? before->getTime() : 0;
  // The dead fall once and stay down.
  const bool playOnce = moveableData().getModelStatus() == ModelStatus::DIE;
  setActionName(_createActionName(), playOnce);

  auto* model = getCurrentModel();
  // A speed of 0 switches matchRunToSpeed off for every action but the run.
  runSpeed_ = model && getActionName() == RUN_ACTION ? getModel().runSpeed : 0;
  // Removes the rate that the last run may have left on the model.
  if (model) model->setPlayRate(1);
  // A runner who turns 0.3 seconds into his stride has the new model advanced by 0.3 seconds.
  if (runSpeed_ > 0 && !model->isPaused()) model->update(stride);
}

std::string MoveableEntity::_createActionName() {
  // Models of other types get an empty action name and are not turned here.
  if (modelType_ != ModelSkeleton::MODEL_RES_SKELETON) return {};
  // Must come before getCurrentModel below, so that the animations are looked up on the model for
  // the new facing.
  changeFaceModel(entityData_->getFace());
  auto status = moveableData().getModelStatus();
  if (isAfloat_ && status == ModelStatus::RUN) status = ModelStatus::STAY;  // the raft moves
  std::string name = ModelUtil::getStatusNameByStatus(status, modelType_);
  const auto* model = getCurrentModel();
  // Death keeps its name even if the model lacks that animation, or the dead would stand idle.
  if (status == ModelStatus::DIE || !model || model->isHaveAnimation(name)) return name;
  // The first of these that the model has is taken. If it has neither, the missing name is
  // returned after all.
  for (const char* fallback : {"idle", "fight_idle"})
    if (model->isHaveAnimation(fallback)) return fallback;
  return name;
}

/// The feet push as fast as the ground passes, so the figure does not slide.
void MoveableEntity::matchRunToSpeed() {
  auto* model = getCurrentModel();
  if (runSpeed_ == 0 || !model) return;
  if (getActionName() != RUN_ACTION) {  // replaced from outside
    runSpeed_ = 0;
    return model->setPlayRate(1);
  }
  const double speed = moveableData().getSpeedLength();
  // With run speed 200, model scale 1.5 and body scale 1 the natural speed is 300. Moving at 150
  // then plays at rate 0.5, while 1200 would need 4 and is held at 3. Standing still gives 1.
  const double natural = runSpeed_ * modelScale_ * entityData_->getBodyScale();
  model->setPlayRate(speed > 0 ? std::clamp(speed / natural, 0.25, 3.0) : 1);
}

// Facing and status

bool MoveableEntity::setFace(ModelFaces face) {
  // The old value is swapped out and compared, so setting the same facing again costs no new
  // action.
  if (std::exchange(face_, face) == face) return false;
  isActionDirty_ = true;
  return true;
}

bool MoveableEntity::setModelStatus(ModelStatus status, bool replay, double playRate) {
  // Stored even when the method then returns false. A replay flags the action although the status
  // is the same.
  playRate_ = playRate;
  if (std::exchange(modelStatus_, status) == status && !replay) return false;
  isActionDirty_ = true;
  return true;
}

void MoveableEntity::changeEntityFaceHandler(const EventType::MapChangeEntityFace& event) {
  setFace(event.face);
}

void MoveableEntity::changeEntityStatusHandler(const EventType::MapChangeEntityStatus& event) {
  setModelStatus(event.status, event.replay, event.playRate.value_or(1));
}

void MoveableEntity::changeModel(std::int64_t modelId) {
  SpxEntity::changeModel(modelId);
  // Before binding there is no state to put on the new model.
  if (!entityData_) return;
  _setBodyPartsTouchable(entityData_->getTouchable());
  setFace(entityData_->getFace());
  setModelStatus(moveableData().getModelStatus());
  // The new model needs its action even when facing and status are unchanged.
  isActionDirty_ = true;
}

// Looks

bool MoveableEntity::isLook(Define::PropActor property) {
  return std::ranges::count(LOOKS, property, &Look::property) > 0;
}

void MoveableEntity::wearLooks() {
  const auto& looks = moveableData().getData()->weapons;
  for (const auto& [property, part] : LOOKS) {
    const auto look = looks.find(static_cast<int>(property));
    // A missing part is set to 0 rather than skipped, so that a skin worn earlier comes off.
    changeSkin(part, look == looks.end() ? 0 : look->second);
  }
}

// Position

void MoveableEntity::moveEntityHandler(const EventType::MapMoveEntity& event) { moveTo(event.pixelPos); }

void MoveableEntity::moveTo(const MapPoint& position) {
  setPosition(position.point());
  // Depth only matters among the entities of a scene, so a view without a parent or scene keeps
  // its order.
  if (getParent() && Cache::mapCache().getCurSceneInfo()) setLocalZOrder(depthOf(*entityData_, position));
  _onPositionChanged();
}

void MoveableEntity::_onPositionChanged() {
  const SceneInfo* scene = Cache::mapCache().getCurSceneInfo();
  // The tile comes from the data and not from the position just applied, so the data has to be up
  // to date before the move is announced.
  const bool covered = scene && scene->isCoverKingPlayer(entityData_->getTilePos());
  updateOpacity(covered ? PLAYER_COVER_OPACITY : 255);
  // The ring may hang on the map instead of this view, so it is given the opacity separately.
  if (footRingView_) footRingView_->setOpacity(modelOpacity_);
}

/// Turns the body's touch area on or off. The carriage that the player rides in has it off, or it would take
/// the taps in the middle of the screen.
void MoveableEntity::_setBodyPartsTouchable(bool touchable) {
  if (imageTouchNode_) imageTouchNode_->setVisible(touchable);
}

void MoveableEntity::footShadowChangeHandler() { setShadow(moveableData().getFootShadow()); }

void MoveableEntity::setBodyShieldedHandler() {
  SpxEntity::setBodyShieldedHandler();
  isFootRingDirty_ = true;
}

void MoveableEntity::_showFootRingView() {
  if (!footRingView_) return;
  // As a child the ring lies at -1, behind the body at 5. On the map's ground layer it does not
  // leave with this view, which is why _onExitScene removes it.
  if (moveableData().getFootRingAddToEntity())
    addChild(footRingView_, -1);
  else
    EventDispatcher::dispatchEvent(EventType::MAP_ADD_NODE_TO_MAP,
                                   {.node = footRingView_, .layer = MapLayers::GROUND});
}

// Headwear

void MoveableEntity::_updateProperty(const EventType::MapUpdateEntityProperty& change) {
  SpxEntity::_updateProperty(change);
  const auto* property = std::get_if<Define::PropertyIndex>(&change.property);
  // Changes whose property is of another kind are left to the base class.
  if (!property) return;
  using enum Define::PropertyIndex;
  if (*property == P_HP || *property == P_MAXHP) showLife();
  if (*property == P_MP || *property == P_MAXMP) showBlue();
  if (*property == Define::ENTITY_NAME) isNameDirty_ = true;
}

void MoveableEntity::showLife() {
  const auto& record = *moveableData().getData();
  entityHeadwear().updateLife(record.hp, record.maxHp);
}

void MoveableEntity::showBlue() {
  const auto& record = *moveableData().getData();
  entityHeadwear().updateBlue(record.mp, record.maxMp);
}

void MoveableEntity::setEntityLifebarVisibleHandler(const EventType::MapSetEntityLifebarVisible& event) {
  // The king's bar stays hidden whatever the event asks. The blue bar follows the same rule.
  entityHeadwear().setLifeBarVisible(event.visible && !entityData_->getIsKing());
}

void MoveableEntity::setEntityBluebarVisibleHandler(const EventType::MapSetEntityBluebarVisible& event) {
  entityHeadwear().setBlueBarVisible(event.visible && !entityData_->getIsKing());
}

void MoveableEntity::shieldSettingUpdateToEntityHandler(
    const EventType::MapShieldSettingUpdateToEntity& event) {
  if (event.settingKey == "hidePlayerInfo")
    headwear_->setNameShielded(Cache::settingCache().server.hidePlayerInfo);
}

void MoveableEntity::setGuildWarGuildName(const std::string& name) {
  entityHeadwear().setGuildWarGuildName(name);
}

// Attached effects

void MoveableEntity::addNodeHandler(const EventType::MapAddNodeToEntity& event) {
  if (event.node) attach(event.node, event.pointKey, event.layer);
}

void MoveableEntity::attach(const Ptr& node, std::string_view pointName, MapLayers place) {
  // Without a point name the node keeps the position that it came with.
  if (!pointName.empty()) node->setPosition(getCustomPointByKey(pointName));
  hasAttachments_ = true;
  // The body is at 5, so front nodes go to 6 and those for any other place to 3.
  addChild(node, place == MapLayers::ENTITY_FRONT ? BODY_Z + 1 : BODY_Z - 2);
}

void MoveableEntity::addBufferEffectHandler(const EventType::MapAddBufferEffectToEntity& event) {
  showBuffer(event.buffId);
}

void MoveableEntity::showBuffer(int stateId) {
  const auto* state = buffsReader::getBuffsConfig(stateId);
  // An unknown state is ignored, and so is one already shown: adding it twice gives one effect,
  // and one removal ends it.
  if (!state || bufferEffectNodes_.contains(stateId)) return;
  if (isGuildWarFlag(stateId)) {
    entityHeadwear().setSpxStateSrc(ResManager::getResSub(ResType::COPY, ResType::GUILD_WAR, "qizi"));
    // The null entry marks the flag as shown, so that hideBuffer finds it.
    bufferEffectNodes_[stateId] = nullptr;
  } else if (const Model* model = ModelUrls::getStateModelInfo(state->stateModel)) {
    const auto effect = UIPublic::newEndlessEffect(model->src, model->action);
    effect->setScale(model->scale);
    attach(effect, model->hitPlace, static_cast<MapLayers>(model->addPlace));
    bufferEffectNodes_[stateId] = effect;
  }
}

void MoveableEntity::removeBufferEffectHandler(const EventType::MapRemoveBufferEffectFromEntity& event) {
  hideBuffer(event.buffId);
}

void MoveableEntity::hideBuffer(int stateId) {
  // Taking the entry out first makes hiding a state that is not shown do nothing.
  const auto shown = bufferEffectNodes_.extract(stateId);
  if (!shown) return;
  // The flag has to be told apart before the node is used, since its node is null.
  if (isGuildWarFlag(stateId))
    entityHeadwear().setSpxStateSrc("");
  else
    shown.mapped()->removeFromParent();
}

// Each call erases the entry it is given, so the loop ends.
void MoveableEntity::hideBuffers() {
  while (!bufferEffectNodes_.empty()) hideBuffer(bufferEffectNodes_.begin()->first);
}

// Afterimages and the flash

void MoveableEntity::addShadowEffectHandler(const EventType::MapEntityAddShadowEffect& event) {
  // Missing or negative times fall back to an image every 0.1 seconds that fades in 1 second.
  addShadowEffect(event.interval > 0 ? event.interval : 0.1, event.fadeOutTime > 0 ? event.fadeOutTime : 1);
}

void MoveableEntity::addShadowEffect(double interval, double fadeTime) {
  // Runs until removeShadowEffect, which leaving the stage also calls.
  shadowTimer_ = schedule([this, fadeTime] { dropAfterimage(fadeTime); }, interval);
}

// A skeleton model gives a snapshot. Otherwise the texture and anchor of the main view are copied,
// or of the image view if there is none. Null means that nothing is loaded to copy.
Node::Ptr MoveableEntity::newAfterimage() const {
  if (const auto* model = getCurrentModel()) return model->snapshot();
  const auto& picture = mainView_ ? mainView_ : imageView_;
  if (!picture) return nullptr;
  auto copy = make<Sprite>();
  copy->setTexture(picture->texture());
  copy->setAnchorPoint(picture->getAnchorPoint());
  return copy;
}

void MoveableEntity::dropAfterimage(double fadeTime) {
  // The timer may fire while the data is gone, the body is hidden or no scene can take the image.
  if (!entityData_ || !bodyContainer_->isShown() || !Cache::mapCache().getCurSceneInfo()) return;
  // The image is placed on the map and not in this view, so the offsets of the nodes between are
  // added: y 300, container 20 and figure 5 give 325.
  const Point place = getPosition() + bodyContainer_->getPosition() + viewPlayer_->getPosition();
  if (Point::distance(place, lastAfterimage_) < AFTERIMAGE_GAP) return;  // a slow one would leave a smear
  const auto image = newAfterimage();
  if (!image) return;
  // Noted only once there is an image, so a failed try does not use up the gap.
  lastAfterimage_ = place;
  image->setName("afterimage");
  image->setPosition(place);
  // The figure's own horizontal scale counts here, so a negative one mirrors the image too.
  image->setScaleX(modelScale_ * viewPlayer_->getScaleX() * getScaleX());
  image->setScaleY(modelScale_ * getScaleY());
  // Faint from the start, and behind the figure, which would be lost in its own trail.
  image->setOpacity(modelOpacity_ * 0.4);
  // The image removes itself after fading, so it can outlast this view without being tracked.
  image->runAction(Act::sequence({Act::fadeTo(fadeTime, 0), Act::removeSelf()}));
  const auto z = MapUtil::getZOrderByPixelPos(entityData_->getPixelPos()) - 1;
  EventDispatcher::dispatchEvent(EventType::MAP_ADD_NODE_TO_MAP,
                                 {.node = image, .layer = MapLayers::ENTITY, .zOrder = z});
}

void MoveableEntity::highlightEffectHandler() {
  viewPlayer_->setWhite(0.7);
  // Kept in a member so that leaving the stage can stop it.
  highlightTimer_ = scheduleOnce(0.2, [this] { viewPlayer_->setWhite(0); });
}

}  // namespace MapDefines
