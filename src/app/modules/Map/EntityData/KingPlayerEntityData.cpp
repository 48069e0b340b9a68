/*
 * Adds to the general player entity what the player's own figure needs. init connects it to the
 * player cache and to the tick that counts idle time, and destroy takes it off again. The end of a
 * walk, attacks and changes of status run through the base class first and then go out as events
 * on the global bus. The joystick only stores an angle, which a timer turns into straight legs
 * through updateMoveData. In the gates the first failed check decides the answer and the tip.
 */
#include "app/modules/Map/EntityData/KingPlayerEntityData.h"

#include <charconv>
#include <cmath>
#include <numbers>

#include "app/common/langReader.h"
#include "app/gamebase/map/ConstVars.h"
#include "app/gamebase/map/MapUtil.h"
#include "app/gamebase/map/SceneInfo.h"
#include "app/managers/MsgManager.h"
#include "app/managers/SoundManager.h"
#include "app/modules/AutoFight/AutoFightCache.h"
#include "app/modules/MainUI/MainUICache.h"
#include "app/modules/MainUI/SkillBtnEvents.h"
#include "app/modules/Map/EntityData/EntityWorld.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Map/MapEvents.h"
#include "app/modules/Map/Utils/FlyTextUtil.h"
#include "app/modules/Meditate/MeditateEvents.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/Cache/ServerTimeCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "config/Skills.h"
#include "schema/remote/mappublic.h"

using namespace EventType;
using namespace MapDefines;
using Define::PropertyIndex;
using enum Proto::Public::EMoveStatus;

namespace {

// A longer frame is cut to this, so after a stall of 2 s the king walks on by half a second's way
// instead of leaping ahead.
constexpr double MAX_STEP_TIME = 0.5;      // seconds of walking in one frame
constexpr double JOYSTICK_INTERVAL = 0.1;  // seconds
constexpr int MIN_JOYSTICK_MOVE_DIS = 5;   // pixels

// Without a current scene nothing is forbidden.
bool sceneForbidsZazen() {
  const SceneInfo* scene = Cache::mapCache().getCurSceneInfo();
  return scene && (scene->getRestrictionType() &
                   Define::number(Proto::Public::EMapRestrictionType::EMapRestrictionTypeZazen));
}

}  // namespace

KingPlayerEntityData::KingPlayerEntityData() : beginZazenTime_(pv::steadyMilliseconds()) {
  setBindLife2View(false);
}

void KingPlayerEntityData::init() {
  // This comes first, because _onPixelPosChange ignores everything until the flag is set. A
  // position given before init has therefore not been reported yet, and the next line makes up for
  // it.
  isOnMap_ = true;
  if (getPixelPos() != MapPoint{}) _onPixelPosChange();  // it was placed before
  // shared_from_this needs an owning shared_ptr, so this cannot move into the constructor.
  Cache::playerCache().setKingEntity(std::static_pointer_cast<KingPlayerEntityData>(shared_from_this()));
  // The scene is asked once, here. Where meditation is forbidden the tick is not even listened to.
  if (!sceneForbidsZazen())
    listen(Cache::serverTimeCache().seconds(), ServerTimeCache::SECOND, &KingPlayerEntityData::autoZazenTick);
}

void KingPlayerEntityData::destroy() {
  PlayerEntityData::destroy();
  isOnMap_ = false;
  SoundManager::stopSound(walkSoundId_);
  // Another king may have registered in the meantime; the check keeps this one from removing it.
  if (PlayerCache& player = Cache::playerCache(); player.getKingEntity().get() == this)
    player.setKingEntity({});
}

// Gates

bool KingPlayerEntityData::refuse(int textId, Tips tips) {
  // The result is false with or without a tip, so a gate can refuse and return in one statement.
  if (tips == Tips::show) MsgManager::showRollTipsMsg(langReader::getString(textId));
  return false;
}

// The order of the checks picks the tip: a king who is both dead and attacking is told that he is
// dead.
bool KingPlayerEntityData::getMoveable(Tips tips) const {
  if (getIsDead()) return refuse(100900, tips);       // dead
  if (getIsAttacking()) return refuse(100901, tips);  // attacking
  if (getIsPassing()) return refuse(100902, tips);    // in a teleport
  return true;
}

bool KingPlayerEntityData::getCtrlMoveable(Tips tips) const {
  if (getIsJumping() || getIsReady2Jump()) return refuse(100905, tips);  // jumping
  if (getIsPassing()) return refuse(100902, tips);                       // in a teleport
  if (getIsTeleporting()) return refuse(100904, tips);                   // blinking
  if (Cache::playerCache().getIsFollow()) return refuse(100908, tips);   // following somebody
  return true;
}

bool KingPlayerEntityData::canAttack(Tips tips) const {
  if (getIsDead()) return refuse(100824, tips);                         // dead
  if (getIsAttacking()) return refuse(100826, tips);                    // attacking
  if (getIsPassing()) return refuse(100830, tips);                      // in a teleport
  if (getIsJumping()) return refuse(100831, tips);                      // jumping
  if (getIsTeleporting()) return refuse(100829, tips);                  // blinking
  if (!hasEquip(PropertyIndex::P_WEAPON)) return refuse(100823, tips);  // no weapon
  return true;
}

bool KingPlayerEntityData::hasEquip(Define::PropActor part) const {
  const auto look = getWeapons().find(number(part));
  // A part that is listed with the value 0 counts as empty, just like one that is not listed.
  return look != getWeapons().end() && look->second != 0;
}

// Walking

void KingPlayerEntityData::updateMoveData(MoveInfo moveInfo) {
  PlayerEntityData::updateMoveData(std::move(moveInfo));
  // Any new walk, a joystick leg included, gives up the target that the auto fight was attacking.
  Cache::autoFightCache().attackingEntity.reset();
}

void KingPlayerEntityData::stopMove() {
  // This must be read before the base class stops the walk, since afterwards there is no way left
  // to find.
  const bool wasOnTheWay = remainMovingPoint();
  PlayerEntityData::stopMove();
  if (wasOnTheWay && !getIsDead()) {
    EventDispatcher::dispatchEvent(MAP_KING_RUN_END, {.isArrived = false});
    EventDispatcher::dispatchEvent(MAP_STOP_MOVE_REQ);
  }
  // Done even if the king stood still, so that no old path remains. It also sets the speed scale
  // back to 1.
  updateWalkingMovePoints({});
}

void KingPlayerEntityData::stopAndReport() {
  const bool wasOnTheWay = remainMovingPoint();
  stopMove();
  // A leg from the position to itself reports standing still. It is sent for a dead king too, for
  // whom stopMove sends no events.
  if (wasOnTheWay) doStartMoveReq(getPixelPos(), getPixelPos());
}

void KingPlayerEntityData::updateWalkingMovePoints(std::vector<MapPoint> path) {
  walkingMovePoints_ = std::move(path);
  speed_.setScale(1);
}

// Adds up the path point by point, starting at the king. From (0, 0) along (30, 0) and (30, 40)
// the result is 30 + 40 = 70, or 30 with (30, 0) as the stop point. A stop point that is not on
// the path leaves the full length.
double KingPlayerEntityData::getLeftMovingDistance(const std::optional<MapPoint>& stopPoint) const {
  double distance = 0;
  const MapPoint* from = &getPixelPos();
  for (const MapPoint& point : getMovingPath()) {
    distance += MapUtil::getDistanceBy2Pos(*from, point);
    if (stopPoint && MapUtil::isEqualPoint(point, *stopPoint)) break;
    from = &point;
  }
  return distance;
}

// Needs a head point, as it is dereferenced unchecked. A point marked needPass is not walked to:
// the king asks for a passage instead and takes no step in this call.
void KingPlayerEntityData::_walk2HeadPos(double time) {
  const MapPoint head = *moveData_.getHeadPoint();
  if (!head.needPass) return PlayerEntityData::_walk2HeadPos(std::min(time, MAX_STEP_TIME));
  const SceneInfo* scene = Cache::mapCache().getCurSceneInfo();
  // The gate is looked up by the tile where it comes out, since the head point is the far side. If
  // none matches, the request carries id 0.
  const auto* teleport = scene ? scene->getTeleportInfoByToPos(MapUtil::pixel2TilePos(head)) : nullptr;
  EventDispatcher::dispatchEvent(MAP_PASS_REQ, {.type = Proto::Public::EPassTypeEx::EPassTypeExTeleport,
                                                .id = teleport ? teleport->id : 0});
}

void KingPlayerEntityData::_onArriveLastGrid() {
  PlayerEntityData::_onArriveLastGrid();
  EventDispatcher::dispatchEvent(MAP_KING_RUN_END, {.isArrived = true});
  // What has been opened on the way stays open.
  EventDispatcher::dispatchEvent(MAP_UPDATE_TAP_POINT_SIGN, {.visible = false, .foldsPanels = false});
}

void KingPlayerEntityData::_onPixelPosChange() {
  if (!isOnMap_) return;
  updateStepSound();
  EventDispatcher::dispatchEvent(MAP_POS_UPDATE, {getPixelPos()});
  const std::string funcData = getTileFuncData();
  // The previous text starts out unset, which differs even from an empty string, so the first tile
  // is reported in any case. Later only a change is.
  if (std::exchange(prevGridFuncData_, funcData) != funcData)
    EventDispatcher::dispatchEvent(MAP_GRID_FUNC_DATA_CHANGED, {funcData});
}

void KingPlayerEntityData::doStartMoveReq(const MapPoint& srcPos, const MapPoint& destPos) {
  EventDispatcher::dispatchEvent(MAP_START_MOVE_REQ, {srcPos, destPos});
}

void KingPlayerEntityData::_onModelStatusChange(ModelStatus, ModelStatus) { updateStepSound(); }

void KingPlayerEntityData::updateStepSound() {
  const SceneInfo* scene = Cache::mapCache().getCurSceneInfo();
  const bool isOnRaft = scene && scene->isWater(getTilePos());
  const bool isHeard = getModelStatus() == ModelStatus::RUN && !isOnRaft;
  // Called for each change of position and of model status, so it must do nothing while the answer
  // stays the same; otherwise the sound would be resumed at every step.
  if (std::exchange(areStepsHeard_, isHeard) == isHeard) return;
  if (!isHeard) return SoundManager::pauseSound(walkSoundId_);
  // The sound of steps may have ended: none is started while muted, and a guide stops all sounds.
  if (!SoundManager::resumeSound(walkSoundId_))
    walkSoundId_ = SoundManager::playSound("walk", /*isLoop=*/true);
}

// Joystick

void KingPlayerEntityData::startAngleMove() {
  // Steering by hand takes over from whatever the map's AI was about to do.
  clearJobs();
  // A second call keeps the running timer and its rhythm.
  if (!angleMoveTimer_.isRunning())
    angleMoveTimer_ = schedule([this] { doMoveByAngle(); }, JOYSTICK_INTERVAL);
}

void KingPlayerEntityData::moveByAngle(double angle) {
  if (!getCtrlMoveable() || !getMoveable()) return;
  if (angle == moveAngle_ && remainMovingPoint()) return;
  // Worked out before the angle is stored, because the first push of the stick is recognised by
  // the missing old angle.
  const bool startsNow = !moveAngle_ || !remainMovingPoint();
  moveAngle_ = angle;
  // A turn during a walk is only noted here and picked up by the timer. If the stick passes 10, 20
  // and 30 degrees between two ticks, a single leg at 30 is begun.
  isMoveAngleDirty_ = true;
  if (startsNow) doMoveByAngle();
}

void KingPlayerEntityData::stopAngleMove() {
  angleMoveTimer_.stop();
  stopAndReport();  // or the server would take the player through a gate at the end of the last leg
  // With the angle gone, the next push counts as a start and gets its leg at once, even in the
  // same direction.
  moveAngle_.reset();
  prevMoveAngle_.reset();
}

void KingPlayerEntityData::doMoveByAngle() {
  if (!std::exchange(isMoveAngleDirty_, false) || !moveAngle_) return;
  // The stick may have turned away and back between two ticks; the current leg then already fits
  // and goes on.
  if (moveAngle_ == prevMoveAngle_ && remainMovingPoint()) return;
  prevMoveAngle_ = moveAngle_;
  if (const auto target = getMaxReachablePixelPos(*moveAngle_)) updateMoveData({.points = {*target}});
}

// Tries the ray pixel by pixel and returns the last sample before a blocked tile. At angle 0 from
// x = 100, a blocked tile from x = 110 stops the search at n = 10 and gives 109, if the maximum
// reaches that far. One from x = 105 stops it at n = 5, which is too short a leg, so the result is
// empty.
std::optional<MapPoint> KingPlayerEntityData::getMaxReachablePixelPos(double angle) const {
  const SceneInfo* scene = Cache::mapCache().getCurSceneInfo();
  if (!scene) return {};
  const MapPoint& from = getPixelPos();
  const double radians = angle * std::numbers::pi / 180;
  const double dx = std::cos(radians);
  const double dy = std::sin(radians);
  std::optional<MapPoint> reached, testedTile;
  for (int n = 1; n <= ConstVars::MAX_JOYSTICK_MOVE_DIS; ++n) {
    const MapPoint sample{
        .mapId = from.mapId, .x = std::floor(from.x + dx * n), .y = std::floor(from.y + dy * n)};
    const MapPoint tile = scene->pixel2TilePos(sample);
    // Neighbouring samples mostly share a tile, so a tile is tested only on entering it. The first
    // sample is tested too, since testedTile is still unset.
    if (tile != testedTile && !scene->isCanMove(tile))
      return n > MIN_JOYSTICK_MOVE_DIS ? reached : std::nullopt;
    testedTile = tile;
    reached = sample;
  }
  return reached;
}

// Fighting

void KingPlayerEntityData::_startAttack(const AttackParams& params) {
  PlayerEntityData::_startAttack(params);
  if (const Skill* skill = params.skillInfo) {
    SoundManager::playSound(skill->id);
    // Sound belongs to every skill, but the cooldown and the request only to an attack that asks
    // for them.
    if (params.needReq) {
      EventDispatcher::dispatchEvent(SKILL_BTN_START_CD, {SkillBtnTypes::SKILL, skill->id});
      EventDispatcher::dispatchEvent(MAP_FIGHT_REQ,
                                     {skill, params.targets, ModelUtil::formatAngle(getSpeedAngle())});
    }
  }
  // Also sent for an attack without a skill, so it pairs with the end event in _endAttack.
  EventDispatcher::dispatchEvent(MAP_KING_ATTACK_START);
}

void KingPlayerEntityData::_endAttack(const AttackParams& params) {
  PlayerEntityData::_endAttack(params);
  EventDispatcher::dispatchEvent(MAP_KING_ATTACK_END);
}

// Meditation

bool KingPlayerEntityData::startZazen() {
  if (sceneForbidsZazen()) return refuse(116226, Tips::show);  // not in this place
  if (getIsZazening()) return refuse(116216, Tips::show);      // meditating already
  if (!canAutoZazen(Tips::show)) return false;
  // This only asks for meditation. The status itself arrives later through _onMoveStatusChange.
  EventDispatcher::dispatchEvent(ZAZEN_START);
  return true;
}

void KingPlayerEntityData::stopZazen() { EventDispatcher::dispatchEvent(ZAZEN_END); }

bool KingPlayerEntityData::canAutoZazen(Tips tips) const {
  // These two lines refuse without a tip even under Tips::show; only fighting is explained.
  if (getModelStatus() != ModelStatus::STAY || getData()->level < 1) return false;
  if (!getMoveable() || !getCtrlMoveable() || getMoveStatus() != EMoveStatusNormal) return false;
  if (getData()->fighting != 0) return refuse(116214, tips);  // fighting
  return true;
}

void KingPlayerEntityData::beginIdleTime() { beginZazenTime_ = pv::steadyMilliseconds(); }

void KingPlayerEntityData::autoZazenTick() {
  // Each tick with a hindrance restarts the clock, so the whole waiting time must pass after the
  // last one.
  if (Cache::mainUICache().isMapCovered() || !canAutoZazen(Tips::silent)) return beginIdleTime();
  if (pv::steadyMilliseconds() - beginZazenTime_ < ConstVars::AUTO_START_ZAZEN_TIME) return;
  // Without this restart the request would be repeated at every tick until the status changes.
  beginIdleTime();
  EventDispatcher::dispatchEvent(ZAZEN_START);
}

void KingPlayerEntityData::_onMoveStatusChange(const StatusChange& change) {
  const bool meditates = EntityUtil::isZazenStatus(Define::number(change.status));
  PlayerEntityData::_onMoveStatusChange(change);
  if (change.prevStatus == EMoveStatusJump && change.status != EMoveStatusJump)
    Cache::mapCache().resumeJob();  // the take-off has ended the walk
  const bool meditated = EntityUtil::isZazenStatus(Define::number(change.prevStatus));
  // Fires on entering, leaving or switching the kind of meditation. From single to double it
  // reports isDouble true and isEnd false; from double to normal both are the other way round. A
  // repeated status stays silent.
  if (change.status != change.prevStatus && (meditates || meditated))
    EventDispatcher::dispatchEvent(
        ZAZEN_STATUS_CHANGE, {.isDouble = change.status == EMoveStatusDoubleZazen, .isEnd = !meditates});
}

// What the player cache reports

void KingPlayerEntityData::setData(std::shared_ptr<SEntityInfo> record) {
  PlayerEntityData::setData(std::move(record));
}

void KingPlayerEntityData::updateProperty(EntityProperty property, const PropertyValue& value) {
  PlayerEntityData::updateProperty(property, value);
}

void KingPlayerEntityData::changeMoveStatus(int status, const std::string& jump) {
  // The jump text goes with the status here, because the property update below can carry just the
  // number.
  appendThing(StatusChange{.status = static_cast<EMoveStatus>(status), .jump = jump});
  updateProperty(Proto::Public::EEntityAttribute::EAttributeStatus, std::int64_t{status});
}

void KingPlayerEntityData::_updateProperty(PropertyIndex property, const PropertyValue& value) {
  PlayerEntityData::_updateProperty(property, value);
  if (property != PropertyIndex::P_JINGJIE_TITLE) return;
  // The cache comes before the views, so it already holds the new title when they refresh.
  Cache::playerCache().setHeroTitleEquip(numberOf(value));
  refreshView(UIMap::HERO_NAME_INFO, TitleViewUpdate::marks);
  refreshView(UIMap::HERO_INFO, HeroInfoUpdate::values);
}

void KingPlayerEntityData::clearJobs() { EntityWorld::get().clearJobs(); }

void KingPlayerEntityData::playKingAttrChangeEffect(const std::string& name, std::int64_t change,
                                                    bool isPercent) {
  MapDefines::FlyTextUtil::playKingAttrChangeEffect(name, change, isPercent);
}

void KingPlayerEntityData::playFPTextEffect(std::int64_t from, std::int64_t to) {
  MapDefines::FlyTextUtil::playFPTextEffect(from, to);
}

void KingPlayerEntityData::playUpgradeEffect() { MapDefines::FlyTextUtil::playUpgradeEffect(); }

void KingPlayerEntityData::playExpEffect(const std::string& uniqueKey, std::int64_t exp) {
  // The key of most entities is their handle.
  std::int64_t handle = 0;
  const char* const end = uniqueKey.data() + uniqueKey.size();
  // Only a key that is a number to its last character is a handle: "123" is looked up as 123,
  // while "12a" stops at the letter and stays a text key.
  const bool isHandle = std::from_chars(uniqueKey.data(), end, handle).ptr == end;
  // The dead are searched as well, since experience may come from something just killed. If the
  // giver is not found, nothing is shown.
  if (const auto giver = Cache::mapCache().getEntityAliveOrDead(isHandle ? EntityKey(handle) : uniqueKey))
    MapDefines::FlyTextUtil::playExpEffect(giver->getPixelPos(), exp);
}

void KingPlayerEntityData::showFlutterItem(const std::string& iconPath) {
  // Uses the entity's own bus, so after destroy the icon is dropped.
  dispatchEvent(MAP_SHOW_FLUTTER_ITEM, {iconPath});
}
