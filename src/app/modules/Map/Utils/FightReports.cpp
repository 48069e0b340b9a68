// The playback of the server's reports of fights on the map.
#include <cstdlib>
#include <numbers>

#include "RMIEngine/MessageManager.h"
#include "app/common/langReader.h"
#include "app/gamebase/map/ConstVars.h"
#include "app/gamebase/map/MapUtil.h"
#include "app/gamebase/map/SceneInfo.h"
#include "app/modules/MainUI/AvatarEvents.h"
#include "app/modules/Map/EntityData/KingPlayerEntityData.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Map/MapFightEvents.h"
#include "app/modules/Map/Utils/FightUtil.h"
#include "config/Scenes.h"
#include "config/Skills.h"
#include "engine/core/Clock.h"
#include "schema/remote/entityupdate.h"
#include "schema/remote/skilldef.h"

namespace MapDefines::FightUtil {
namespace {

using Cache::mapCache;
using Define::EEntityType;
using Define::number;
using EventDispatcher::dispatchEvent;
using namespace Proto::BroadCast;
using Proto::Public::EEntityAttribute;
using Proto::Public::EHurtType;
using Proto::Public::SEntityId;
using enum EEntityAttribute;

constexpr int UNANIMATED_SKILL = 214001;
constexpr int MAX_SLIDE_FRAMES = 20;
constexpr double REMOVAL_AFTER_SLIDE = 0.3, REMOVAL_WITHOUT_SLIDE = 0.4;  // seconds
constexpr double STRAIGHT_UP = 90;

using Walker = std::shared_ptr<MoveableEntityData>;

// The cast is not checked at run time, so the ids in fight reports must belong to entities that
// can move. An unknown id gives null, which callers have to test.
Walker findWalker(const SEntityId& id) {
  return std::static_pointer_cast<MoveableEntityData>(mapCache().getEntityAliveOrDead(id));
}

/// The last value of that attribute.
std::optional<int> valueOf(const auto& report, EEntityAttribute attribute) {
  // Staying empty tells an attribute that was not sent from one sent with the value 0.
  std::optional<int> value;
  for (const auto& update : report.propertyUpdates)
    if (update.attribute == attribute) value = update.value;
  return value;
}

// Without a king nothing concerns the player.
bool concernsPlayer(const SEntityId& id) {
  const auto king = mapCache().kingEntityData;
  return king && (id == king->getEntityId() || king->isRelated2Me(id));
}

void showLife(EntityData& entity) {
  entity.setHeadwearVisible(true);
  entity.dispatchEvent(EventType::MAP_SET_ENTITY_LIFEBAR_VISIBLE, {.visible = true});
}

// Accepts null, so callers may pass an attacker that was not found.
bool isPlayer(const Walker& entity) { return entity && entity->getEntityType() == EEntityType::enActor; }

// Numbers

/// The number that floats for a blow; nothing for a plain one without damage.
std::optional<HurtText> hurtTextOf(const SDoFight& report) {
  // A missing value counts as 0. The 64 bits let std::abs below take even the lowest int.
  const std::int64_t hurt = valueOf(report, EAttributeHurt).value_or(0);
  const std::optional<int> hurtType = valueOf(report, EAttributeHurtType);
  if (hurt == 0) {
    // An empty type differs from the dodge as well, so a report without damage and without a type
    // shows nothing.
    if (hurtType != number(EHurtType::EHurtTypeJouk)) return {};
    return HurtText{.text = langReader::getString(100008), .fntName = "fight_hurt_txt_jouk"};  // dodged
  }
  // Damage is positive and shown as a loss: 25 becomes "-25", while a heal of -25 becomes "+25".
  const std::string amount = (hurt > 0 ? "-" : "+") + std::to_string(std::abs(hurt));
  if (hurtType == number(EHurtType::EHurtTypeCrit))
    return HurtText{.text = langReader::getString(100009) + amount,  // critical hit
                    .needScale = true,
                    .fntName = "fight_hurt_txt_crit"};
  return HurtText{.text = amount, .fntName = hurt > 0 ? "fight_hurt_txt_normal" : "fight_attr_txt_green"};
}

/// Away from the attacker, both measured at the height of the victim's chest.
double awayFrom(const EntityData& attacker, const EntityData& victim) {
  MapPoint chest = victim.getPixelPos();
  chest.offset(mapCache().getEntityCustomPoint(victim.getUniqueKey(), "p2").x, 0);
  return directionTo(attacker, attacker.getPixelPos(), chest);
}

void showHurtText(const SDoFight& report, const Walker& attacker, MoveableEntityData& victim) {
  std::optional<HurtText> text = hurtTextOf(report);
  if (!text) return;
  // Flies up when there is no attacker, when the king is hit, or for a heal; otherwise it moves
  // away from the attacker. The case without an attacker has to be caught here, because the next
  // line dereferences it.
  text->isFlyUp = !attacker || victim.getIsKing() || valueOf(report, EAttributeHurt).value_or(0) < 0;
  text->moveAngle = (text->isFlyUp ? STRAIGHT_UP : awayFrom(*attacker, victim)) * std::numbers::pi / 180;
  victim.pushHurtEffectData(*text);
}

// Knock-back and death

std::optional<MapPoint> endPointOf(const SDoFight& report, const EntityData& victim) {
  // -1 stands for a missing value, so a report with only one of the two coordinates gives no end
  // point, just like one with a negative coordinate.
  const int x = valueOf(report, EAttributePointX).value_or(-1);
  const int y = valueOf(report, EAttributePointY).value_or(-1);
  if (x < 0 || y < 0) return {};
  return MapPoint{victim.getPixelPos().mapId, static_cast<double>(x), static_cast<double>(y)};
}

// Captures the key and not the entity, so the waiting timer does not keep the data alive.
void removeAfter(double seconds, const EntityData& dead) {
  timers().scheduleOnce(seconds, [key = dead.getUniqueKey()] { mapCache().removeDeadEntity(key); });
}

/// An entity that has not arrived after the last frame stays for the map cache to remove.
void slide(const Walker& dead, const MapPoint& end, int framesLeft) {
  // Each frame does one step and schedules the next. The start time is taken at registration, so a
  // step covers the time that really passed: at a speed of 500, 20 milliseconds make 10 pixels.
  timers().onNextFrame([dead, end, framesLeft, since = pv::steadyMilliseconds()] {
    // Ends the slide once the cache no longer holds this very object under its key, be it removed
    // or replaced.
    if (mapCache().getEntityAliveOrDead(dead->getUniqueKey()) != dead) return;
    const double step = ConstVars::ENTITY_DEAD_MOVE_SPEED * (pv::steadyMilliseconds() - since) / 1000;
    MapPoint position = dead->getPixelPos();
    const pv::Point way = end.point() - position.point();
    // Also catches a distance of 0, so the way normalized below has a length.
    if (way.length() <= step) {
      dead->setPixelPos(end);
      return removeAfter(REMOVAL_AFTER_SLIDE, *dead);
    }
    const pv::Point move = way.normalize(step);
    position.offset(move.x, move.y);
    dead->setPixelPos(position);
    // framesLeft counts the current frame, so a start value of 20 allows 20 steps.
    if (framesLeft > 1) slide(dead, end, framesLeft - 1);
  });
}

// An end at the present position yields no direction. The body is then turned opposite to the
// attacker's own angle, or left as it is if there is no attacker.
void knockDown(const Walker& dead, const Walker& attacker, const MapPoint& end) {
  if (!MapUtil::isEqualPoint(end, dead->getPixelPos()))
    dead->setSpeedAngle(MapUtil::getAngleBy2Pos(end, dead->getPixelPos()));
  else if (attacker)
    dead->setSpeedAngle(attacker->getSpeedAngle() + 180);
  dead->stopMove();
  slide(dead, end, MAX_SLIDE_FRAMES);
}

}  // namespace

// Gathers the targets first, since the attack needs them, then starts the attacker's animation and
// sends out the alerts. Targets that are not on the map are skipped.
void playSBeginFight(const SBeginFight& report) {
  if (!mapCache().kingEntityData) return;
  const Walker attacker = findWalker(report.fromEntity);
  AttackParams attack{
      .skillInfo = skillReader::getSkillConfig(valueOf(report, EAttributeAttackSkill).value_or(0)),
      .fixedAngle = valueOf(report, EAttributeOrientation)};
  bool isPlayersConcern = concernsPlayer(report.fromEntity);
  bool isAttackOnPlayer = false;
  for (const SEntityId& id : report.toEntitys) {
    // Judged by the id before the lookup, so the alert can go out even if the target has no entity
    // here.
    if (concernsPlayer(id)) {
      isPlayersConcern = true;
      isAttackOnPlayer = isPlayer(attacker);
    }
    const Walker target = findWalker(id);
    if (!target) continue;
    attack.targets.push_back(target);
    if (isPlayersConcern && !target->getIsDead()) showLife(*target);
  }

  if (!attacker) return;
  // Comes before the return below because the king's attacks need the mark too.
  attacker->markAttackId(report.attackId);
  if (attacker->getIsKing()) return;  // its attack has been playing since it fired
  // An attack without a skill configuration is still passed on. Only skills that share
  // UNANIMATED_SKILL skip this call, and the events below go out for them as well.
  if (!attack.skillInfo || attack.skillInfo->map.sameSkillId != UNANIMATED_SKILL) attacker->attack(attack);
  if (isAttackOnPlayer) dispatchEvent(EventType::MAP_SOMEONE_ATTACKING_ME, {attacker});
  if (isPlayersConcern) showLife(*attacker);
  // The static cast relies on isPlayer being tested first.
  if (isPlayer(attacker) && static_cast<const PlayerEntityData&>(*attacker).getIsTeamLeader())
    dispatchEvent(EventType::MAP_LEADER_FIGHTING, {attacker});
}

void playSDoFights(const SDoFights& reports) {
  const SceneInfo* scene = mapCache().getCurSceneInfo();
  if (!scene) return;
  const MQ::IMessageEx* extension = MQ::MessageManager::extension();
  // The id that came with the message takes precedence over the current scene's.
  const int mapId = extension ? extension->ex1 : scene->getMapId();
  for (const SDoFight& report : reports.doFights) {
    const Walker victim = findWalker(report.entity);
    const std::optional<int> life =
        valueOf(report, static_cast<EEntityAttribute>(Define::PropCreature::P_HP));
    // Life is updated at once, ahead of the display: with a known attacker the report goes to
    // pushSDoFight instead of being played here, and the data should not depend on that.
    if (victim && life) victim->updateProperty(Define::PropCreature::P_HP, *life);
    if (const Walker attacker = findWalker(report.fromEntity))
      attacker->pushSDoFight(report, mapId);
    else
      playSDoFight(report, mapId);  // bleeding or poison
  }
}

// Looks up both sides again by id, since either may have gone since the report came in. Without
// the victim nothing is shown; the attacker may be missing.
void playSDoFight(const SDoFight& report, int mapId) {
  const Walker attacker = findWalker(report.fromEntity);
  const Walker victim = findWalker(report.entity);
  if (!victim) return;
  const SceneRow* map = scenesReader::getSceneConfig(mapId);
  // On a map with petCopy set the numbers show for all fights, elsewhere only for those that
  // concern the player.
  if (concernsPlayer(report.fromEntity) || concernsPlayer(report.entity) || (map && map->petCopy))
    showHurtText(report, attacker, *victim);

  const std::optional<MapPoint> end = endPointOf(report, *victim);
  // The living, and players even when dead, are put at the end point at once and are not removed
  // here. Any other dead entity slides there first, or without an end point is removed after 0.4
  // seconds.
  if (!victim->getIsDead() || isPlayer(victim)) {
    if (end) victim->setPixelPos(*end);
  } else if (end) {
    knockDown(victim, attacker, *end);
  } else {
    removeAfter(REMOVAL_WITHOUT_SLIDE, *victim);
  }
}

}  // namespace MapDefines::FightUtil
