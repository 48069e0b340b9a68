// Whom a skill may hit on the map, and what happens when the player fires one.
#include <algorithm>

#include "app/common/langReader.h"
#include "app/gamebase/map/MapUtil.h"
#include "app/globalvar/Settings.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Map/EntityData/KingPlayerEntityData.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Map/MapGotoEvents.h"
#include "app/modules/Map/Utils/FightRange.h"
#include "app/modules/Map/Utils/FightUtil.h"
#include "app/modules/Map/Utils/SkillUtil.h"
#include "engine/scene/Action.h"
#include "schema/remote/skilldef.h"

namespace MapDefines::FightUtil {
namespace {

using Cache::mapCache;
using Define::EEntityType;
using Define::number;
using EventDispatcher::dispatchEvent;
using namespace EventType;
using enum Proto::Public::ESkillTargetType;

constexpr double OUTLINE_SECONDS = 2;

// A type of its own, so that `timers()` can ask `moduleState` for an owner that belongs to this
// module.
struct Timers : pv::Owner {};

// `targetType` is a set of bits, so one skill can aim at several groups at once, such as enemies
// and players.
bool aimsAt(const Skill& skill, Proto::Public::ESkillTargetType bit) {
  return (skill.map.targetType & number(bit)) != 0;
}

// The cast relies on each server entity being a `MoveableEntityData`. The test before it keeps
// other entities out, and they count as alive.
bool isDead(const EntityData& entity) {
  return entity.getIsServerEntity() && static_cast<const MoveableEntityData&>(entity).getIsDead();
}

// The list of boss types narrows monsters only. For another kind, being a key of the map is
// enough, whatever its list holds.
bool isOfTypes(const EntityData& entity, const EntityTypes& types) {
  if (types.empty()) return true;
  const auto bossTypes = types.find(entity.getEntityType());
  if (bossTypes == types.end()) return false;
  if (entity.getEntityType() != EEntityType::enMonster || bossTypes->second.empty()) return true;
  return std::ranges::count(bossTypes->second, entity.getMonsterType()) > 0;
}

/// A skill that names no kind takes all.
bool takesKindOf(const Skill& skill, const EntityData& target) {
  const bool players = aimsAt(skill, ESkillTargetTypePlayer);
  const bool bosses = aimsAt(skill, ESkillTargetTypeBoss);
  const bool pets = aimsAt(skill, ESkillTargetTypePet);
  const EEntityType kind = target.getEntityType();
  return (!players && !bosses && !pets) || (players && kind == EEntityType::enActor) ||
         (bosses && kind == EEntityType::enMonster) || (pets && kind == EEntityType::enPet);
}

// The order of the tests matters. The player and the player's own followers are accepted first,
// without regard to their kind. On the storm battlefield the force then decides alone, so the
// skill's enemy, friend and kind bits are not asked. Elsewhere an enemy or friend must also be of
// a kind the skill takes. A null, dead or non-server target, or one on another map, is refused
// before all that.
bool isEligibleTarget(const KingPlayerEntityData& king, const Skill& skill, EntityData* target, Tips tips) {
  if (!target || !target->getIsServerEntity() || isDead(*target)) return false;
  if (target->getTilePos().mapId != king.getTilePos().mapId) return false;
  auto& walker = static_cast<MoveableEntityData&>(*target);
  if (aimsAt(skill, ESkillTargetTypeSelf) && target == &king) return true;
  if (aimsAt(skill, ESkillTargetTypeMaster) && walker.getMaster().get() == &king) return true;
  if (const std::optional<int> ownForce = featureQueries<FightEffects>().getStormFieldForce())
    return isStormFieldEnemy(walker, *ownForce);
  // An enemy of the wrong kind is refused here and does not fall through to the friend test.
  // `tips` is passed on only in this test, so the refusals above are silent.
  if (aimsAt(skill, ESkillTargetTypeEnemy) && king.isEnemy(target, tips)) return takesKindOf(skill, *target);
  return aimsAt(skill, ESkillTargetTypeFriend) && king.isFriend(target) && takesKindOf(skill, *target);
}

/// The nearest target that the skill can hit, however far away, since the player will walk there.
EntityData::Ptr getEligibleTargetInScreen(KingPlayerEntityData& king, const Skill& skill) {
  // A skill that may aim at the player takes the player, even if an enemy is near.
  if (aimsAt(skill, ESkillTargetTypeSelf)) return king.shared_from_this();
  // The list comes sorted by distance, so the first match is the nearest.
  for (const Found& found : getEntitiesInRange(king.getPixelPos(), {}))
    if (isEligibleTarget(king, skill, found.entity.get(), Tips::silent)) return found.entity;
  return nullptr;
}

// The outline removes itself after `OUTLINE_SECONDS`, so nobody needs to keep it.
void showRange(const FightRange& range) {
  const pv::Node::Ptr outline = range.newOutline();
  outline->runAction(pv::Act::sequence({pv::Act::delay(OUTLINE_SECONDS), pv::Act::removeSelf()}));
  dispatchEvent(MAP_ADD_NODE_TO_MAP, {outline, MapLayers::GROUND});
}

/// The entities that one blow hits. Only a group skill has a direction.
AttackParams completionEligibleTargets(const KingPlayerEntityData& king, const Skill& skill,
                                       const EntityData::Ptr& target, std::optional<double> fixedAngle) {
  using namespace Proto::Public;
  AttackParams blow{.skillInfo = &skill};
  // The chosen target goes first, whether or not it lies in the range, and only its death is
  // checked. The throw is timed by this first entry.
  if (target && !isDead(*target)) blow.targets.push_back(target);
  if (skill.map.targetNumber != number(ESkillTargetNumber::ESkillTargetNumberGroup)) return blow;

  const bool isAroundTarget =
      target && skill.map.centerPoint == number(ESkillCenterPoint::ESkillCenterPointTarget);
  const MapPoint& center = isAroundTarget ? target->getPixelPos() : king.getPixelPos();
  // A given angle wins, which keeps the later blows of a channelled skill in line with the first.
  // Otherwise it points from the player to the target. Without a target both points coincide, and
  // `directionTo` falls back on the player's facing.
  blow.fixedAngle = fixedAngle.value_or(
      directionTo(king, king.getPixelPos(), target ? target->getPixelPos() : king.getPixelPos()));
  const FightRange range(skill.map, center.point(), *blow.fixedAngle);
  if (settings().SHOW_MAP_GRID) showRange(range);
  for (const auto& [entity, distance] : getEntitiesInRange(center, {})) {
    // The chosen target counts towards the limit: with a `goalNum` of 3 it leaves room for the two
    // nearest others.
    if (std::ssize(blow.targets) >= skill.map.goalNum) break;
    // The target is already in the list, and without this test it would be hit twice.
    if (entity != target && range.contains(entity->getPixelPos().point()) &&
        isEligibleTarget(king, skill, entity.get(), Tips::silent))
      blow.targets.push_back(entity);
  }
  return blow;
}

/// The later blows of a channelled skill gather their targets anew, and send no request.
void channel(const Skill& skill, const EntityData::Ptr& target, std::optional<double> angle) {
  if (skill.map.leadTime <= 0) return;
  for (int blow = 1; blow < skill.map.leadCount; ++blow) {
    // `leadTime` is in milliseconds and is shared out evenly. With 3000 and a count of 3 the later
    // blows come after 1 and 2 seconds, the first having been struck by `findEntitiesAndFire`.
    const double seconds = skill.map.leadTime / 1000.0 * blow / skill.map.leadCount;
    // The skill is held by reference and must outlive the timers. The player is fetched anew for
    // each blow, and if gone the blow is dropped.
    timers().scheduleOnce(seconds, [&skill, target, angle] {
      if (const auto king = mapCache().kingEntityData)
        king->attack(completionEligibleTargets(*king, skill, target, angle));
    });
  }
}

void goToTarget(const Skill& skill, const EntityData::Ptr& target) {
  dispatchEvent(MAP_CHANGE_SELECTED_ENTITY, {target});
  if (EntityUtil::isCollectBoss(*target))
    dispatchEvent(MAP_GOTO_AND_COLLECT, {.target = target, .triggerByUser = true});
  else
    dispatchEvent(MAP_GOTO_AND_ATTACK, {.target = target, .triggerByUser = false, .skillInfo = &skill});
}

}  // namespace

pv::Owner& timers() { return pv::moduleState<Timers>(); }

double directionTo(const EntityData& attacker, const MapPoint& from, const MapPoint& to) {
  return MapUtil::isEqualPoint(from, to) ? ModelUtil::getAngleByFace(attacker.getFace())
                                         : MapUtil::getAngleBy2Pos(from, to);
}

bool isStormFieldEnemy(const MoveableEntityData& entity, int ownForce) {
  constexpr int MAX_OPEN_FORCE = 10;  // those above it cannot be attacked yet
  // Force 10 can still be an enemy, while 11 cannot, even though it differs from the own force.
  const int force = entity.getData()->force;
  return force != ownForce && force <= MAX_OPEN_FORCE;
}

std::vector<Found> getEntitiesInRange(const MapPoint& center, const Search& search) {
  std::vector<Found> found;
  for (const auto& [key, entity] : mapCache().getAllEntities()) {
    const double distance = MapUtil::getDistanceBy2Pos(center, entity->getPixelPos());
    // Without a limit the distance is compared with itself, which always passes.
    if (distance <= search.pixelRange.value_or(distance) && !isDead(*entity) &&
        isOfTypes(*entity, search.entityTypes))
      found.push_back({entity, distance});
  }
  if (!search.needSort) return found;
  std::ranges::sort(found, {}, [&search](const Found& one) {
    // False sorts before true, so with `playerFirst` a pet at 50 comes after a player at 200.
    // Monsters are not held back and mix with the players by distance.
    return std::pair(search.playerFirst && one.entity->getEntityType() == EEntityType::enPet, one.distance);
  });
  return found;
}

std::vector<EntityData::Ptr> getNearbyEntities(const Search& search, std::size_t num,
                                               const std::function<bool(const EntityData&)>& filter) {
  const auto king = mapCache().kingEntityData;
  if (!king) return {};
  std::vector<EntityData::Ptr> nearby;
  // The first `num` are the nearest only if the search sorts. Otherwise they come in the order of
  // the entity map.
  for (const auto& [entity, distance] : getEntitiesInRange(king->getPixelPos(), search))
    if (nearby.size() < num && entity != king && (!filter || filter(*entity))) nearby.push_back(entity);
  return nearby;
}

void findEntitiesAndFire(const Skill& skillInfo, const EntityData::Ptr& target) {
  // Runs only when the receiver of the event below calls it, so the player is fetched and the
  // targets are gathered at that moment. The skill is held by reference and must still exist then.
  const auto fire = [&skillInfo, target] {
    const auto king = mapCache().kingEntityData;
    if (!king) return;
    AttackParams blow = completionEligibleTargets(*king, skillInfo, target, {});
    blow.needReq = true;
    king->attack(blow);
    // Passes on the angle the first blow settled on, not the empty one it was given.
    channel(skillInfo, target, blow.fixedAngle);
  };
  dispatchEvent(MAP_ASK_TO_BREAK_STATUS, {timers().owned(fire)});
}

void kingFire(const Fire& fire) {
  const Tips tips = fire.showErrorMsg ? Tips::show : Tips::silent;
  if (!fire.skillInfo || !SkillUtil::isSkillUseable(*fire.skillInfo, tips)) return;
  const Skill& skill = *fire.skillInfo;
  const auto king = mapCache().kingEntityData;
  if (!king || !king->canAttack(tips)) return;

  // A skill that needs no target drops the one it was given, so its blow is centred on the player
  // and follows the player's facing.
  EntityData::Ptr target = skill.map.needTarget ? fire.target : nullptr;
  if (skill.map.needTarget && !isEligibleTarget(*king, skill, target.get(), tips)) {
    // This return, like those above, leaves the tap sign as it is. The ways out below hide it,
    // even when no target was found.
    if (!fire.canRefind) return;
    target = getEligibleTargetInScreen(*king, skill);
  }
  // A skill on the player needs no walk either, so it fires from here like one without a target.
  if (!skill.map.needTarget || target == king)
    findEntitiesAndFire(skill, target);
  else if (target)
    goToTarget(skill, target);
  else if (fire.showErrorMsg)
    MsgManager::showRollTipsMsg(langReader::getString(100801));  // no target nearby
  dispatchEvent(MAP_UPDATE_TAP_POINT_SIGN, {.visible = false});
}

}  // namespace MapDefines::FightUtil
