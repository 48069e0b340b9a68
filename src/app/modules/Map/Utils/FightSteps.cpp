// The effects of an attack on the map: the wind-up, the throw and the hit.
#include "app/common/ModelUrls.h"
#include "app/gamebase/map/ConstVars.h"
#include "app/gamebase/map/MapUtil.h"
#include "app/gamebase/map/SceneInfo.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/basic/SpxSprite.h"
#include "app/gamebase/pvui/extends/Particle.h"
#include "app/modules/Map/Components/EffectPlayer.h"
#include "app/modules/Map/EntityData/PlayerEntityData.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Map/Utils/FightUtil.h"
#include "app/modules/Setting/SettingCache.h"
#include "config/Skills.h"
#include "engine/scene/Action.h"
#include "engine/scene/Scene.h"

using namespace pv;

namespace MapDefines::FightUtil {
namespace {

using Cache::mapCache;

// Compared with `sameSkillId`, not with the skill's own id, so each skill that shares this id
// dashes.
constexpr int DASH_SKILL = 222001;
// Longest time a dash may take. A glide that has not reported its arrival by then is ended by the
// timer in `dash`, which puts the entity on its goal.
constexpr double DASH_GUARD_SECONDS = 1.5;

/// The `target` of an effect's row.
enum EffectTarget { ON_ATTACKER, ON_FIRST_TARGET, ON_EACH_TARGET };
/// The `throwKind` of a row. The odd ones are played for the first target only.
enum ThrowKind { SWING_FIRST = 1, SWING_EACH, MISSILE_FIRST, MISSILE_EACH, PIERCE_FIRST, PIERCE_EACH };

using Walker = std::shared_ptr<MoveableEntityData>;

// `shared_from_this` yields a pointer to the base class, hence the cast back. The entity must
// already be owned by a shared pointer, or the call throws.
Walker share(MoveableEntityData& entity) {
  return std::static_pointer_cast<MoveableEntityData>(entity.shared_from_this());
}

// The player's own character is exempt from both conditions, so its effects show even with the
// setting on.
bool areEffectsHidden(const EntityData& attacker) {
  return !attacker.getIsKing() &&
         (Cache::settingCache().server.hideSkillEffect || attacker.getBodyShielded());
}

// Wind-up and hit

void playSkillModelInfo(const Model& row, const Walker& attacker, const EntityData::Ptr& target,
                        std::optional<double> fixedAngle) {
  // The closure shares ownership of attacker and target, so both outlive the delay, but it holds
  // the row by reference: the row must stay in place until then. An attacker destroyed while the
  // delay ran plays nothing.
  const auto play = [&row, attacker, target, fixedAngle] {
    if (!attacker->isDestroyed()) make<EffectPlayer>()->play(row, *attacker, target.get(), fixedAngle);
  };
  if (row.delay > 0)
    timers().scheduleOnce(row.delay, play);
  else
    play();
}

// With no targets, rows on the attacker still play, with a null target, and rows for each target
// play nothing. A row with another `target` value is skipped.
void playSkillStepInfo(SkillSteps step, MoveableEntityData& attacker, const AttackParams& attack) {
  if (!attack.skillInfo || areEffectsHidden(attacker)) return;
  // Only the wind-up is turned to the attack's fixed angle. Later steps pass none and leave the
  // direction to `EffectPlayer`.
  const std::optional<double> angle = step == SkillSteps::READY ? attack.fixedAngle : std::nullopt;
  const EntityData::Ptr first = attack.targets.empty() ? nullptr : attack.targets.front();
  for (const Model* row : ModelUrls::getSkillStepModels(attack.skillInfo->map.skillEffect, step)) {
    if (row->target == ON_ATTACKER || row->target == ON_FIRST_TARGET)
      playSkillModelInfo(*row, share(attacker), first, angle);
    else if (row->target == ON_EACH_TARGET)
      for (const EntityData::Ptr& target : attack.targets)
        playSkillModelInfo(*row, share(attacker), target, angle);
  }
}

// The throw

MapPoint customPoint(const EntityData& entity, const std::string& key) {
  // A copy, so the offset below does not move the entity itself.
  MapPoint point = entity.getPixelPos();
  if (key.empty()) return point;
  const Point offset = mapCache().getEntityCustomPoint(entity.getUniqueKey(), key);
  point.offset(offset.x, offset.y);
  return point;
}

/// Puts the row's picture or animation on the map at `start`, turned to `angle`.
Node::Ptr addThrowNode(const Model& row, const MapPoint& start, double angle) {
  Node::Ptr node;
  // Angles of the map and rotations of nodes run in opposite senses, so the sign flips. At 30
  // degrees a picture gets -30, and an effect, with the further quarter turn below, gets -120.
  double rotation = -angle;
  if (row.src.ends_with(".sprite")) {
    node = PVUI::newSpxSprite({.src = row.src});
  } else if (row.src.ends_with(".effect")) {
    node = PVUI::newParticleEmitter({.src = row.src});
    rotation -= 90;  // effects point down
  } else {
    node = PVUI::newSprite({.anchorPoint = PVUI::POINT_CENTER, .src = row.src});
  }
  node->setName("throw");
  node->setScale(row.scale);
  node->setPosition(start.point());
  node->setRotation(rotation);
  EventDispatcher::dispatchEvent(EventType::MAP_ADD_NODE_TO_MAP, {node, MapLayers::EFFECT});
  return node;
}

/// An animation plays once; a picture stays for `seconds`.
void playSwing(const Model& row, const MapPoint& place, double angle, double seconds) {
  if (row.src.empty()) return;
  const Node::Ptr node = addThrowNode(row, place, angle);
  if (auto* const frames = dynamic_cast<SPXSprite*>(node.get())) {
    // The sprite stays until its first frame event, whatever the event's name, and `seconds` plays
    // no part here.
    frames->addFrameEventHandler(
        [](SPXSprite& sprite, const std::string&, int) { sprite.removeFromParent(); });
  } else if (auto* const effect = dynamic_cast<EffectNode*>(node.get())) {
    effect->removeAtEnd();
    effect->startEffect();
  } else {
    node->runAction(Act::sequence({Act::delay(seconds), Act::removeSelf()}));
  }
}

void playThrowItemEffect(const Model& row, const MapPoint& from, const MapPoint& to, double seconds) {
  if (row.src.empty()) return;
  // The picture is turned along its own flight path, worked out from the two points. It does not
  // use the facing of the attacker, as `directionTo` may.
  const Node::Ptr node = addThrowNode(row, from, MapUtil::getAngleBy2Pos(from, to));
  if (auto* const effect = dynamic_cast<EffectNode*>(node.get())) {
    effect->setMaxLoop(0);
    effect->startEffect();
  }
  node->runAction(Act::sequence({Act::moveTo(seconds, to.point()), Act::removeSelf()}));
}

/// Returns the seconds until the blow reaches that target.
double throwAt(const EntityData& target, const EntityData& attacker, const Model& row, double speed) {
  // A swing is measured between the two entities' positions but drawn at the attacker's hand
  // point. A missile or piercing throw is measured and drawn from the hand point, and its distance
  // runs to the target's own custom point.
  const bool isSwing = row.throwKind <= SWING_EACH;
  const MapPoint hand = customPoint(attacker, row.fromKey);
  const MapPoint start = isSwing ? attacker.getPixelPos() : hand;
  const MapPoint end = isSwing ? target.getPixelPos() : customPoint(target, row.toKey);
  const double distance = MapUtil::getDistanceBy2Pos(start, end);
  const double angle = directionTo(attacker, start, end);
  // A piercing throw flies one window width along the angle, past the target, and is drawn even at
  // close range. With a width of 1000 and a speed of 500 it flies for 2 seconds, while a target
  // 250 away is hit after 0.5.
  if (row.throwKind >= PIERCE_FIRST) {
    const Point way = MapUtil::calculateXYDisByAngle(winSize().width, angle);
    MapPoint beyond = start;
    beyond.offset(way.x, way.y);
    playThrowItemEffect(row, start, beyond, winSize().width / speed);
  } else if (distance > ConstVars::MIN_CREATE_EFFECT_DIS && isSwing) {
    playSwing(row, hand, angle, distance / speed);
  } else if (distance > ConstVars::MIN_CREATE_EFFECT_DIS) {
    playThrowItemEffect(row, start, end, distance / speed);
  }
  // The time is returned even if the target was too close for anything to be drawn. `speed` must
  // be above 0, which `mistakeIn` has checked.
  return distance / speed;
}

/// Returns the seconds until the first target is hit.
double throwAtTargets(const EntityData& attacker, const AttackParams& attack, const Model& row,
                      double speed) {
  // A result of 0 makes the caller play the hit at once. The check also keeps `front()` below from
  // being called on an empty list.
  if (attack.targets.empty() || row.throwKind < SWING_FIRST || row.throwKind > PIERCE_EACH) return 0;
  const double seconds = throwAt(*attack.targets.front(), attacker, row, speed);
  // Even kinds go on to the other targets. Their times are dropped, so all targets are hit in one
  // step, timed by the first.
  if (row.throwKind % 2 == 0)
    for (std::size_t i = 1; i < attack.targets.size(); ++i) throwAt(*attack.targets[i], attacker, row, speed);
  return seconds;
}

// Entities other than players have no such flag and are left alone.
void setIsTeleporting(EntityData& entity, bool teleporting) {
  if (auto* const player = dynamic_cast<PlayerEntityData*>(&entity)) player->setIsTeleporting(teleporting);
}

/// The attacker's node glides to the target. The guard ends the dash of an entity whose node does not.
void dash(EntityData& attacker, const EntityData& target, double speed) {
  const SceneInfo* scene = mapCache().getCurSceneInfo();
  // No dash onto a tile where attacking or walking is forbidden. The throw's effect and its timing
  // are not affected.
  if (!scene || scene->getIsPermitTypeByPos(target.getTilePos(),
                                            GridPermitTypes::CANNOT_ATTACK | GridPermitTypes::CANNOT_WALK))
    return;
  const MapPoint goal = target.getPixelPos();
  // Shared by the two copies of `arrive`, the guard's and the glide's. Whichever runs first sets
  // it, and the other then does nothing, so a late guard cannot pull the entity back to an old
  // goal.
  const auto isOver = std::make_shared<bool>(false);
  const auto arrive = [key = attacker.getUniqueKey(), goal, isOver] {
    // Looked up by key, dead or alive, because up to 1.5 seconds have passed. The flag must be
    // cleared for a dead entity too.
    const EntityData::Ptr dasher = mapCache().getEntityAliveOrDead(key);
    if (std::exchange(*isOver, true) || !dasher) return;
    setIsTeleporting(*dasher, false);
    // An entity that has changed maps meanwhile keeps its place, since the goal's coordinates
    // belong to the old map.
    if (dasher->getPixelPos().mapId == goal.mapId) dasher->setPixelPos(goal);
  };
  timers().scheduleOnce(DASH_GUARD_SECONDS, arrive);
  // Set before the event goes out, so that an arrival reported during the dispatch clears the flag
  // last.
  setIsTeleporting(attacker, true);
  attacker.dispatchEvent(EventType::MAP_TELEPORT_ENTITY_TO_POS, {goal, speed, timers().owned(arrive)});
}

/// Empty if the throw can be played.
std::string mistakeIn(const SkillThrowInfo& info) {
  // The fallbacks make a missing value a mistake as well: -1 fails the test for a time, 0 the one
  // for a speed. Other types pass, and `playThrow` returns 0 for them.
  if (info.type == SkillThrowInfo::FIXED_TIME && info.value.value_or(-1) < 0)
    return "When throwType is 0, fixedTime must >= 0";
  if (info.type == SkillThrowInfo::BY_SPEED && info.value.value_or(0) <= 0)
    return "When throwType is 1, speed must > 0";
  return {};
}

/// Plays the throw, and returns the seconds until the hit.
double playThrow(MoveableEntityData& attacker, const AttackParams& attack, const SkillThrowInfo& info) {
  const Skill::OnMap& skill = attack.skillInfo->map;
  // The time is configured in milliseconds: 2000 gives 2 seconds. Nothing is drawn for the throw
  // here. The value can be read without a check because `mistakeIn` ran first.
  if (info.type == SkillThrowInfo::FIXED_TIME) return *info.value / 1000;
  const Model* row = ModelUrls::getSkillStepModelInfo(skill.skillEffect, SkillSteps::THROW);
  if (info.type != SkillThrowInfo::BY_SPEED || !row) return 0;
  const double seconds = throwAtTargets(attacker, attack, *row, *info.value);
  if (skill.sameSkillId == DASH_SKILL && !attack.targets.empty())
    dash(attacker, *attack.targets.front(), *info.value);
  return seconds;
}

}  // namespace

void playReadyStepEffect(MoveableEntityData& attacker, const AttackParams& attack) {
  playSkillStepInfo(SkillSteps::READY, attacker, attack);
}

void playThrowStepEffect(MoveableEntityData& attacker, const AttackParams& attack) {
  // Hidden effects skip the flight time as well, so the results show at once.
  if (areEffectsHidden(attacker) || !attack.skillInfo || !attack.skillInfo->map.throwInfo)
    return playHitStepEffect(attacker, attack);
  const SkillThrowInfo& info = *attack.skillInfo->map.throwInfo;
  if (const std::string mistake = mistakeIn(info); !mistake.empty()) {
    playHitStepEffect(attacker, attack);  // else the held reports would never show
    throw Error("[t_skill] throwInfo config error! " + mistake +
                ", the error skillId is:" + std::to_string(attack.skillInfo->id) + ".");
  }
  const double seconds = playThrow(attacker, attack, info);
  if (seconds <= 0) return playHitStepEffect(attacker, attack);
  // The closure owns the attacker and a copy of the attack, since the caller's references may be
  // gone when the hit comes.
  timers().scheduleOnce(seconds,
                        [striker = share(attacker), attack] { playHitStepEffect(*striker, attack); });
}

// Hidden effects or a missing skill end only the first call. The held reports are played in any
// case, and after the hit effects have been started.
void playHitStepEffect(MoveableEntityData& attacker, const AttackParams& attack) {
  playSkillStepInfo(SkillSteps::HIT, attacker, attack);
  attacker.playSDoFights();
}

}  // namespace MapDefines::FightUtil
