/*
 * Runs a server entity's walks, attacks, turns and status changes one after another. Orders enter
 * through appendThing. A walk or an attack marks the to-do list as working, and finishThing
 * releases it on arrival, when the attack timer ends, or when move finds neither going on. Each
 * frame, move spends its time along the path, while attacks run on timers. The shared record holds
 * what the server said, and the model status, face and speed derived from it are kept beside it,
 * with events telling listeners of changes.
 */
#include "app/modules/Map/EntityData/MoveableEntityData.h"

#include <algorithm>

#include "app/gamebase/map/MapUtil.h"
#include "app/modules/Map/EntityData/EntityWorld.h"
#include "app/modules/Map/Utils/FightUtil.h"
#include "app/modules/Map/Utils/FlyTextUtil.h"
#include "config/Skills.h"
#include "schema/binary/default.h"

using namespace EventType;
using namespace MapDefines;
using Define::PropertyIndex;
using enum PropertyIndex;

namespace {

constexpr double REPORT_DISTANCE = 900;  // pixels
constexpr double MIN_TURN = 0.1;         // degrees
constexpr int SKILL_THAT_KEEPS_ITS_POSE = 222001;

/// Those that still wait are older than the next one, and would lead the entity back.
void dropWalks(MapDefines::TodoList<MoveableEntityData::TodoThing>& list) {
  // The other orders keep their sequence. The working flag must be carried over, or the new list
  // would look free and start its next order in the middle of the current one.
  MapDefines::TodoList<MoveableEntityData::TodoThing> others;
  others.setIsWorking(list.getIsWorking());
  while (auto thing = list.removeHeadThing())
    if (!std::holds_alternative<MoveInfo>(*thing)) others.appendThing(std::move(*thing));
  list = std::move(others);
}

}  // namespace

MoveableEntityData::MoveableEntityData()
    : EntityData(Define::EEntityType::enActor),
      data_(std::make_shared<SEntityInfo>()),
      hurtQueuePlayer_({.minTimeGap = 200, .maxLength = 10},
                       [this](HurtText text) { playHurtText(std::move(text)); }) {}

// The position comes from pixelPos, not from the message, and loses its fraction: 120.7 becomes
// 120.
std::shared_ptr<Proto::BroadCast::SEntityInfo> MoveableEntityData::newRecord(
    const Protos::ServerEntityAppear& message, const MapPoint& pixelPos) {
  auto record = std::make_shared<SEntityInfo>();
  record->handle = message.handle;
  record->entityType = message.entityType;
  record->actorId = message.entityId;
  record->code = static_cast<int>(message.code);
  record->modelId = static_cast<int>(message.modelId);
  record->entityName = message.entityName;
  record->level = message.level;
  record->mapId = pixelPos.mapId;
  record->x = static_cast<int>(pixelPos.x);
  record->y = static_cast<int>(pixelPos.y);
  record->dir = message.dir;
  record->speed = message.speed;
  record->status = message.status;
  record->standPoint = static_cast<int>(message.standPoint);
  record->hp = message.hp;
  record->maxHp = message.maxHp;
  record->mp = message.mp;
  record->maxMp = message.maxMp;
  record->attackSpeed = message.attackSpeed;
  // Only clones of players carry looks, stored under the number of the matching property.
  if (message.isCloneActor) {
    for (const auto& [part, look] : {std::pair{P_HAIR, message.hair},
                                     {P_WEAPON, message.weapon},
                                     {P_CLOTHES, message.clothes},
                                     {P_MOUTH, message.mouth},
                                     {P_EYES, message.eyes}})
      record->weapons[number(part)] = static_cast<int>(look);
  }
  return record;
}

// The record has to be in place first, because the death, speed and status calls below read or
// write it.
void MoveableEntityData::setData(std::shared_ptr<SEntityInfo> record) {
  data_ = std::move(record);
  hasDied_ = getIsDead();
  setEntityType(Define::EEntityType{data_->entityType});
  setPixelPos(
      {.mapId = data_->mapId, .x = static_cast<double>(data_->x), .y = static_cast<double>(data_->y)});
  face_ = ModelFaces{data_->dir};
  setSpeedLength(data_->speed);
  // Set directly and not through setSpeedAngle, which would send a face event and could replace
  // the recorded face by one of four.
  speed_.setAngle(ModelUtil::getAngleByFace(face_));
  // Brings the model in line with the record: under the normal move status an idle entity stands,
  // or lies dead if it has no life.
  _onMoveStatusChange({.status = getMoveStatus()});
}

Proto::Public::SEntityId MoveableEntityData::getEntityId() const { return EntityUtil::getEntityId(*data_); }

EntityData::Ptr MoveableEntityData::getMaster() {
  if (!data_->toEntitys.empty()) {
    if (auto master = EntityWorld::get().getEntityDataByEntityId(data_->toEntitys.front())) return master;
  }
  return shared_from_this();
}

// With the flag down, markAttackId holds back no further reports. Hurt texts still in the queue
// are dropped.
void MoveableEntityData::destroy() {
  EntityData::destroy();
  isThrowPending_ = false;
  hurtQueuePlayer_.clear();
}

// Status

void MoveableEntityData::setModelStatus(ModelStatus status, Playback playback) {
  // Death may be noticed here before updateLife hears of it. Remembering it lets a later rise of
  // life count as a revival.
  if (getIsDead()) hasDied_ = true;
  status = getIsDead() ? ModelStatus::DIE : ModelUtil::getAdjustedStatus(status, face_);
  // Stored before the event goes out, so listeners that ask for the status get the new one.
  const ModelStatus previous = std::exchange(modelStatus_, status);
  const bool changed = status != previous;
  // The path is dropped before listeners hear of the death.
  if (changed && status == ModelStatus::DIE) stopMove();
  // A replay sends the event even for an unchanged status, as for two attacks in a row. The hook
  // below runs only on a real change.
  if (changed || playback.replay)
    dispatchEvent(MAP_CHANGE_ENTITY_STATUS, {status, playback.replay, playback.playRate});
  if (changed) _onModelStatusChange(status, previous);
}

void MoveableEntityData::_onMoveStatusChange(const StatusChange& change) {
  if (change.status == EMoveStatus::EMoveStatusNormal) standIfIdle();
}

// A running walk or attack sets STAY itself when it ends, so it must not be cut short here.
void MoveableEntityData::standIfIdle() {
  if (!getIsMoving() && !getIsAttacking()) setModelStatus(ModelStatus::STAY);
}

// Walking

void MoveableEntityData::move(double time) {
  if (remainMovingPoint()) {
    if (!getIsMoving() || getIsDead()) setModelStatus(ModelStatus::RUN);  // the dead lose their path here
    // Tested again, because the call above may have turned RUN into DIE and emptied the path.
    if (remainMovingPoint()) _walk2HeadPos(time);
  } else if (getIsMoving()) {
    setModelStatus(ModelStatus::STAY);
    stopMove();  // first, or it would drop a walk that the arrival starts
    _onArriveLastGrid();
  } else if (todoList_.getIsWorking() && !getIsAttacking()) {
    finishThing();  // the walk ended without an arrival: by death, or stopped before its first step
  }
}

// Uses up the frame's time, passing several corners if it lasts. With 16 units and a corner 10
// away, the call for the next corner gets the remaining 6.
void MoveableEntityData::_walk2HeadPos(double time) {
  // Copies, since listeners and callbacks may move the entity or replace its path.
  const MapPoint head = *moveData_.getHeadPoint();
  const MapPoint start = getPixelPos();
  const double distance = MapUtil::getDistanceBy2Pos(start, head);
  // The zero test avoids 0 / 0 for a path point underfoot. A speed of 0 with some distance left
  // gives infinity, so the corner is not reached.
  const double timeNeeded = distance == 0 ? 0 : distance / getSpeedLength();
  reportMove(start, head);

  if (timeNeeded > time) {
    turnTowards(head);
    setPixelPos({.mapId = start.mapId,
                 .x = start.x + speed_.getSpeedX() * time,
                 .y = start.y + speed_.getSpeedY() * time});
  } else {
    // The corner goes first, so callbacks see only the path still ahead. They may also clear or
    // replace it, which is why it is tested again before walking on.
    moveData_.removeHeadPoint();
    setPixelPos(head);
    moveData_.runArrivePoint();
    if (remainMovingPoint()) _walk2HeadPos(time - timeNeeded);
  }
  moveData_.runUpdate();
}

// Reports the first step, each corner, and long legs in between. On a leg of 2000 pixels that is
// the start, the first frame at least 900 pixels from it, and the first one 900 pixels past that.
void MoveableEntityData::reportMove(const MapPoint& start, const MapPoint& head) {
  if (!lastReport_ || start == lastReport_->head)
    lastReport_ = {start, head};
  else if (MapUtil::getDistanceBy2Pos(start, lastReport_->src) >= REPORT_DISTANCE)
    lastReport_->src = start;
  else
    return;
  doStartMoveReq(start, head);
}

void MoveableEntityData::_onArriveLastGrid() { finishThing(); }

void MoveableEntityData::updateMoveData(MoveInfo moveInfo) {
  // A new direction must be reported, or the server goes on with the old one.
  if (moveInfo.mergeType != PointMergeTypes::APPEND) lastReport_.reset();
  moveData_.setMoveInfo(std::move(moveInfo));
  // The player's own entity keeps its path even when dead. Others jump to the end of it, read
  // before stopMove empties the path.
  if (getIsKing() || !getIsDead() || !remainMovingPoint()) return;
  setPixelPos(*moveData_.getTailPoint());
  stopMove();
}

// Leaves the model status alone. A status still at RUN with no path is what makes move report the
// arrival.
void MoveableEntityData::stopMove() {
  moveData_.removeAllPoints();
  lastReport_.reset();
}

void MoveableEntityData::turnTowards(const MapPoint& point) {
  setSpeedAngle(MapUtil::getAngleBy2Pos(getPixelPos(), point));
}

void MoveableEntityData::setSpeedAngle(double angle) {
  // Measured from the last accepted angle, so small turns add up: two of 0.06 degrees are ignored
  // once and then applied as 0.12.
  if (std::abs(angle - speed_.getAngle()) <= MIN_TURN) return;
  speed_.setAngle(angle);
  const ModelFaces face = ModelUtil::getFaceByAngle(angle, ModelUtil::FaceCount::four);
  // The exact angle steers the walk, while listeners hear only of a switch between the four faces.
  if (std::exchange(face_, face) != face) dispatchEvent(MAP_CHANGE_ENTITY_FACE, {face});
}

// The record keeps the value as sent, but a negative speed moves the entity as 0 would.
void MoveableEntityData::setSpeedLength(int pixelsPerSecond) {
  data_->speed = pixelsPerSecond;
  speed_.setLength(std::max(pixelsPerSecond, 0));
}

// The to-do list

void MoveableEntityData::appendThing(TodoThing thing) {
  auto* walk = std::get_if<MoveInfo>(&thing);
  // Also covers walks queued behind an attack. Waiting turns, attacks and status changes stay.
  if (walk && walk->mergeType == PointMergeTypes::REPLACE) dropWalks(todoList_);
  // Overtakes the queue. The list is still working on the current walk, which simply goes on along
  // the new path.
  if (walk && remainMovingPoint()) return updateMoveData(std::move(*walk));
  todoList_.appendThing(std::move(thing));
  checkAndDoHeadThing();
}

void MoveableEntityData::checkAndDoHeadThing() {
  // Turns and status changes finish at once, so the loop takes the next order. A walk or an attack
  // sets the flag, which ends the loop until finishThing.
  while (!todoList_.isEmpty() && !todoList_.getIsWorking()) {
    TodoThing thing = *todoList_.removeHeadThing();
    if (auto* walk = std::get_if<MoveInfo>(&thing)) {
      // Set before the walk begins, so an order appended by a listener meanwhile waits. The same
      // holds for the attack below.
      todoList_.setIsWorking(true);
      updateMoveData(std::move(*walk));
    } else if (const auto* params = std::get_if<AttackParams>(&thing)) {
      todoList_.setIsWorking(true);
      attack(*params);
    } else if (auto* change = std::get_if<StatusChange>(&thing)) {
      change->prevStatus = getMoveStatus();  // others may have been applied while it waited
      data_->status = Define::number(change->status);
      _onMoveStatusChange(*change);
    } else {
      setSpeedAngle(ModelUtil::getAngleByFace(std::get<ModelFaces>(thing)));
    }
  }
}

void MoveableEntityData::finishThing() {
  // Must come first, since checkAndDoHeadThing does nothing while the list is working.
  todoList_.setIsWorking(false);
  checkAndDoHeadThing();
}

// Fighting

void MoveableEntityData::attack(const AttackParams& params) {
  // An attack without a skill counts as aimed. A fixed angle beats the target, and a target on the
  // very same spot gives no direction, so the facing stays.
  const bool aims = !params.skillInfo || params.skillInfo->map.needTarget;
  if (params.fixedAngle)
    setSpeedAngle(*params.fixedAngle);
  else if (aims && !params.targets.empty() && params.targets.front()->getPixelPos() != getPixelPos())
    turnTowards(params.targets.front()->getPixelPos());
  // A path left over would make move switch the model back to RUN during the attack.
  stopMove();
  _startAttack(params);
}

void MoveableEntityData::_startAttack(const AttackParams& params) {
  endAttackTimer_.stop();  // the throw step of an earlier attack still plays
  FightUtil::playReadyStepEffect(*this, params);
  const Skill::Timing timing = SkillConfig::getAttackDelay(params.skillInfo);
  isThrowPending_ = true;
  // The callbacks keep copies of params, because the caller's object may be gone when they run.
  scheduleOnce(timing.throwDelay, [this, params] {
    isThrowPending_ = false;
    FightUtil::playThrowStepEffect(*this, params);
  });
  // Started before the status changes, so listeners already find the entity attacking.
  endAttackTimer_ = scheduleOnce(timing.endDelay, [this, params] { _endAttack(params); });
  setModelStatus(ModelStatus::ATTACK, {.replay = true, .playRate = timing.playRate});
}

void MoveableEntityData::_endAttack(const AttackParams& params) {
  // Stands before finishThing, which may start the next walk or attack at once and would otherwise
  // have its status overwritten.
  if (!params.skillInfo || params.skillInfo->id != SKILL_THAT_KEEPS_ITS_POSE)
    setModelStatus(ModelStatus::STAY);
  finishThing();
}

void MoveableEntityData::markAttackId(int attackId) {
  // Opens an empty entry that pushSDoFight then fills. Marking the same id again keeps the reports
  // already held.
  if (isThrowPending_) heldReports_.try_emplace(attackId);
}

void MoveableEntityData::pushSDoFight(const SDoFight& report, int mapId) {
  // Reports of an attack that was not marked play at once.
  if (const auto held = heldReports_.find(report.attackId); held != heldReports_.end())
    held->second.emplace_back(report, mapId);
  else
    FightUtil::playSDoFight(report, mapId);
}

void MoveableEntityData::playSDoFights() {
  // The map is emptied before anything plays, so a report pushed meanwhile can't disturb the loop
  // and plays directly. Attacks go by rising id, and their reports in order of arrival.
  for (const auto& [attackId, reports] : std::exchange(heldReports_, {})) {
    for (const auto& [report, mapId] : reports) FightUtil::playSDoFight(report, mapId);
  }
}

void MoveableEntityData::pushHurtEffectData(HurtText text) { hurtQueuePlayer_.pushData(std::move(text)); }

void MoveableEntityData::playHurtText(HurtText text) {
  const pv::Point offset = EntityWorld::get().getEntityCustomPoint(getUniqueKey(), getIsKing() ? "p3" : "p2");
  text.pixelPos = getPixelPos();
  text.pixelPos.offset(offset.x, offset.y);
  MapDefines::FlyTextUtil::playHurtEffect(text);
}

// Properties

void MoveableEntityData::updateProperty(EntityProperty property, const PropertyValue& value) {
  // The record is updated before the event, so listeners can read the new value from it.
  // Properties of another kind reach only the listeners.
  if (const auto* index = std::get_if<PropertyIndex>(&property)) _updateProperty(*index, value);
  dispatchEvent(MAP_UPDATE_ENTITY_PROPERTY, {property, value});
}

void MoveableEntityData::_updateProperty(PropertyIndex property, const PropertyValue& value) {
  if (property == P_HP) {
    updateLife(numberOf(value));
  } else if (property == P_MAXHP) {
    data_->maxHp = numberOf(value);
    EventDispatcher::dispatchEvent(MAP_ENTITY_LIFE_CHANGED, {this});
  } else if (property == P_MP) {
    data_->mp = numberOf(value);
  } else if (property == P_MAXMP) {
    data_->maxMp = numberOf(value);
  } else if (property == P_LEVEL) {
    data_->level = numberOf(value);
  } else if (property == P_SPEED) {
    setSpeedLength(numberOf(value));
  } else if (property == P_DIR) {
    data_->dir = numberOf(value);
    const ModelFaces face{data_->dir};
    // The player's own entity turns at once. Others queue the turn, so it doesn't twist them in
    // the middle of a walk or an attack, although the record already holds the new direction.
    if (getIsKing())
      setSpeedAngle(ModelUtil::getAngleByFace(face));
    else
      appendThing(face);
  } else if (property == Define::ENTITY_NAME) {
    data_->entityName = textOf(value);
  }
}

void MoveableEntityData::updateLife(int hp) {
  data_->hp = hp;
  // Acts only when crossing between life and death: 50 to 30 changes no status, 30 to 0 gives DIE,
  // 0 to 80 gives STAY. The life event below goes out in each case.
  if (std::exchange(hasDied_, getIsDead()) != getIsDead())
    setModelStatus(getIsDead() ? ModelStatus::DIE : ModelStatus::STAY);
  EventDispatcher::dispatchEvent(MAP_ENTITY_LIFE_CHANGED, {this});
}

void MoveableEntityData::addBuffer(int buffId) {
  // A buff is listed once, so repeats send no second event and one removal is enough.
  if (std::ranges::count(data_->buffers, buffId) > 0) return;
  data_->buffers.push_back(buffId);
  dispatchEvent(MAP_ADD_BUFFER_EFFECT_TO_ENTITY, {buffId});
}

void MoveableEntityData::removeBuffer(int buffId) {
  const auto found = std::ranges::find(data_->buffers, buffId);
  // Removing a buff that isn't there sends nothing. Otherwise the list is already up to date when
  // listeners hear of it.
  if (found == data_->buffers.end()) return;
  data_->buffers.erase(found);
  dispatchEvent(MAP_REMOVE_BUFFER_EFFECT_FROM_ENTITY, {buffId});
}

// Sends its event even if the value stays the same. Listeners read the new state from the entity,
// as the event carries none.
void MoveableEntityData::setFootShadow(bool shown) {
  showFootShadow_ = shown;
  dispatchEvent(MAP_SHOW_FOOT_SHADOW);
}
