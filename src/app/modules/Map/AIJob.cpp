/*
 * Holds what depends on a job's type: whether the player is in range, whether the job has to wait,
 * and what is done on arrival. AI.cpp calls `isInRange`, `isHeldUp` and `doWhenReach` in that
 * order, and starts again from the first after a wait. Targets are mostly looked up afresh in the
 * map cache, because the entity in the job may come from the tables or have left. The boss search
 * differs: `isInRange` itself selects the boss, and `doWhenReach` attacks whatever is selected.
 * Most actions leave as events.
 */
#include "app/modules/Map/AIJob.h"

#include <limits>

#include "app/gamebase/map/ConstVars.h"
#include "app/gamebase/map/MapUtil.h"
#include "app/gamedefine/server/SystemParamDef.h"
#include "app/modules/Combat/CombatEvents.h"
#include "app/modules/GameGuide/GuideController.h"
#include "app/modules/Map/EntityData/KingPlayerEntityData.h"
#include "app/modules/Map/EntityData/MonsterEntityData.h"
#include "app/modules/Map/EntityData/StaticEntityData.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Map/MapEvents.h"
#include "app/modules/Map/MapFightQueries.h"
#include "app/modules/Map/MapGotoEvents.h"
#include "app/modules/Map/MapRequestEvents.h"
#include "app/modules/Map/Utils/FightUtil.h"
#include "app/modules/Map/Utils/SkillUtil.h"
#include "app/modules/Meditate/MeditateEvents.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/Quest/QuestCache.h"
#include "app/modules/Quest/QuestEvents.h"
#include "engine/core/Log.h"
#include "schema/remote/zazenpublic.h"

namespace MapDefines::AI {
namespace {

using Define::EEntityType;
using EventDispatcher::dispatchEvent;
using namespace EventType;

/// The accepted entity that is nearest by `distanceOf`.
template <class Entity>
std::shared_ptr<Entity> findNearest(EEntityType type, auto accepts, auto distanceOf) {
  std::shared_ptr<Entity> nearest;
  // Infinity lets the first accepted entity win against nothing.
  double least = std::numeric_limits<double>::infinity();
  for (const auto& [key, any] : Cache::mapCache().getAllEntities()) {
    if (any->getEntityType() != type) continue;
    auto entity = std::dynamic_pointer_cast<Entity>(any);
    if (!entity || !accepts(*entity)) continue;
    const double distance = distanceOf(*entity);
    // Of equally near entities the first one visited stays.
    if (distance >= least) continue;
    least = distance;
    nearest = std::move(entity);
  }
  return nearest;
}

/// The job's target as the map has it now; null if it has left or not come into view yet.
EntityData::Ptr liveTarget(const AIData& job) {
  // An entity from the tables can't be found by its key, so its type, id and tile lead to the live
  // one. Others are found by their unique key.
  const auto place = job.getEntity<StaticEntityData>();
  if (place && place->getData().isConfig)
    return findLiveEntity(place->getEntityType(), place->getEntityId(), place->getTilePos());
  return Cache::mapCache().getEntityDataByUniqueKey(job.getEntity()->getUniqueKey());
}

/// The player with whom to meditate, while he is on the map.
std::shared_ptr<MoveableEntityData> livePartner(const AIData& job) {
  // The cast passes null on, so a partner who has left and a target that can't move both give
  // null.
  return std::dynamic_pointer_cast<MoveableEntityData>(liveTarget(job));
}

/// 0 for an entity that the client has created from the tables.
std::int64_t handleOf(const EntityData& live) {
  const EntityKey key = live.getUniqueKey();
  const auto* handle = std::get_if<std::int64_t>(&key);
  return handle ? *handle : 0;
}

/// 0 for a monster, which has none.
int configIdOf(const EntityData& entity) {
  const auto* configured = dynamic_cast<const StaticEntityData*>(&entity);
  return configured ? configured->getEntityId() : 0;
}

/// The skill of an `ATTACK` job; null if it starts a turn-based fight.
const Skill* skillOf(const AIData& job) {
  // The pointer form of `any_cast` gives null for an empty or different content instead of
  // throwing. The type must match exactly: a stored `Skill*` wouldn't be found. The job doesn't
  // own the skill.
  const auto* skill = std::any_cast<const Skill*>(&job.getInfoEx());
  return skill ? *skill : nullptr;
}

// Compares pixels, not tiles. A player on the right tile but off its centre hasn't arrived, and
// `findWay` lets him go the last few pixels.
bool standsOnCentre(const KingPlayerEntityData& king, const MapPoint& tile) {
  return MapUtil::isEqualPoint(king.getPixelPos(), MapUtil::tile2PixelPos(tile));
}

// Besides testing, this selects the boss, but only when it returns true, since it runs at each
// step of the walk.
bool searchBoss(const AIData::BossCenter& center, const KingPlayerEntityData& king) {
  if (pv::Point::distance(king.getPixelPos().point(), center.pixel) > ConstVars::FIND_BOSS_ATTACK_RANGE)
    return false;
  const std::optional<int> ownForce = featureQueries<FightEffects>().getStormFieldForce();
  // In a storm field the force alone decides and `bossCode` is ignored. Elsewhere code 0 accepts
  // any monster.
  const auto qualifies = [&](const EntityData& entity) {
    const auto* monster = dynamic_cast<const MonsterEntityData*>(&entity);
    if (!monster) return false;
    if (ownForce) return FightUtil::isStormFieldEnemy(*monster, *ownForce);
    return center.bossCode == 0 || monster->getBossCode() == center.bossCode;
  };
  const auto nearest = FightUtil::getNearbyEntities(
      {.entityTypes = {{EEntityType::enMonster, {}}}, .pixelRange = ConstVars::FIND_BOSS_ATTACK_RANGE}, 1,
      qualifies);
  const EntityData::Ptr boss = nearest.empty() ? nullptr : nearest.front();
  // Without a boss the player walks on to the centre tile. There the search ends as an arrival,
  // with a null selection.
  if (!boss && !MapUtil::isEqualPoint(king.getTilePos(), center.tile)) return false;
  dispatchEvent(MAP_CHANGE_SELECTED_ENTITY, {boss});
  return true;
}

void updateKingFace(KingPlayerEntityData& king, const EntityData& entity) {
  if (king.getMoveStatus() == Proto::Public::EMoveStatus::EMoveStatusDoubleZazen) return;
  // Two equal points give no direction to turn to.
  if (MapUtil::isEqualPoint(king.getPixelPos(), entity.getPixelPos())) return;
  king.setSpeedAngle(MapUtil::getAngleBy2Pos(king.getPixelPos(), entity.getPixelPos()));
}

// Opens the first listed view only. A name that `findView` doesn't know is logged, and nothing
// opens.
void openNamedView(const NpcRow& npc) {
  if (npc.openUI.empty()) return;
  if (const auto view = findView(npc.openUI.front())) return openDimmedView(*view);
  pv::Log::line("NPC " + std::to_string(npc.id) + " names the unknown view " + npc.openUI.front());
}

// The order of the tests matters for an NPC of several types: fight comes before teleport,
// teleport before view, and talk is left for the rest.
void talkTo(const EntityData& live) {
  const NpcRow* npc = scenesReader::findNpcInfo(configIdOf(live));
  if (!npc) return;
  if (npc->hasType(Define::NPC_TYPE_FIGHT)) return dispatchEvent(COMBAT_START_COMBAT, {handleOf(live)});
  if (npc->hasType(Define::NPC_TYPE_TELEPORT)) {
    const int system = npc->teleportParams.empty() ? 0 : npc->teleportParams.front().sys;
    if (system == static_cast<int>(Define::ETelportNpcType::teleQiyu))
      return openDimmedView(UIMap::ADVETUREVIEW);
    return openDimmedView(UIMap::SCENECHOOSE, npc->id);
  }
  if (npc->hasType(Define::NPC_TYPE_NPCOPENUI)) return openNamedView(*npc);
  dispatchEvent(TASK_TALK_TO_NPC, {npc->id, handleOf(live)});
}

void attack(const EntityData::Ptr& live, const Skill* skill) {
  if (!skill) return dispatchEvent(COMBAT_START_COMBAT, {handleOf(*live)});
  FightUtil::findEntitiesAndFire(*skill, live);
}

void collect(const EntityData& live) {
  const auto [questId, targetId] = Cache::questCache().getCollectQuestID(configIdOf(live));
  dispatchEvent(COMMON_REP_COLLECT_MONSTER, {handleOf(live), live.getTilePos(), questId, targetId});
}

// Either asks for a new walk or agrees to the application, never both.
void sitDown(const AIData& job, KingPlayerEntityData& king) {
  const std::string& applyId = std::get<AIData::Partner>(job.getData()).applyId;
  const MapPoint& seat = king.getTilePos();
  if (const auto partner = livePartner(job)) {
    const MapPoint& tile = partner->getTilePos();
    // The larger of the two offsets counts, so a partner 1 tile across and 2 down is 2 away. A job
    // ordered here replaces the current one before this one has ended, which `endJob` allows for.
    if (std::max(std::abs(tile.x - seat.x), std::abs(tile.y - seat.y)) > SEAT_REACH)
      return dispatchEvent(MAP_GOTO_AND_ZAZEN, {partner, applyId});  // he has walked on
  }
  // Also reached when the partner is no longer on the map, so the direction comes from the job's
  // own entity, not the live one.
  updateKingFace(king, *job.getEntity<EntityData>());
  dispatchEvent(MEDITATE_REPLY_PLAYER_EVENT, {applyId, Proto::Public::EZazenResult::EZazenResultAgree});
}

void attackSelectedBoss(int bossCode) {
  // Null if the player reached the centre without finding a boss; then nothing happens.
  const EntityData::Ptr boss = Cache::mapCache().selectedEntityData;
  if (!boss) return;
  // Such a boss is gathered, not fought, so this turns into a new job.
  if (EntityUtil::isCollectBoss(*boss)) return dispatchEvent(MAP_GOTO_AND_COLLECT, {boss});
  dispatchEvent(GUIDE_REACH_BOSS, {bossCode});
  FightUtil::kingFire({.skillInfo = featureQueries<MapFightQueries>().getNextSkillInfo(), .target = boss});
}

}  // namespace

// Several entities may share one config id, so the one nearest to `tile` is taken. Null if none is
// on the map.
EntityData::Ptr findLiveEntity(EEntityType type, int entityId, const MapPoint& tile) {
  return findNearest<StaticEntityData>(
      type, [&](const StaticEntityData& entity) { return entity.getEntityId() == entityId; },
      [&](const EntityData& entity) { return MapUtil::getDistanceBy2Pos(entity.getTilePos(), tile); });
}

bool isInRange(const AIData& job, const KingPlayerEntityData& king) {
  const MapPoint& tile = king.getTilePos();
  const MapPoint& target = job.getPoint();
  // Tile coordinates mean nothing across maps, so a target in another scene is never in range.
  if (tile.mapId != target.mapId) return false;
  switch (job.getType()) {
    using enum AITypes;
    case NIL:
      return target.point() == pv::Point{-1, -1} || standsOnCentre(king, target);  // (-1, -1): anywhere
    case ZAZEN:
      return standsOnCentre(king, target);
    case ATTACK:
      // With a skill, its reach to the live target decides. Without one the player has to come as
      // close as for a talk.
      if (const Skill* skill = skillOf(job)) {
        const auto live = liveTarget(job);
        return live && SkillUtil::isEntityInAttackDistance(*live, *skill);
      }
      [[fallthrough]];
    case TALK_TO_NPC:
    case NPC_OPEN_UI:
      // `target` is the tile that `findWay` chose for the approach, once it has run. The NPC must
      // also be on the map, or there would be nobody to act on.
      return MapUtil::isAInNpcRange(tile, target) && liveTarget(job);
    case COLLECT: {
      const auto live = liveTarget(job);
      // Measured to the plant's live tile, not to the job's point.
      return live && MapUtil::isAInCollectRange(tile, live->getTilePos());
    }
    case PASS:
    case PASS_TEMP:
      return MapUtil::isAInTeleportRange(tile, target);
    case FIND_BOSS_ATTACK:
      return searchBoss(std::get<AIData::BossCenter>(job.getData()), king);
    case DOUBLE_MOUNT:
      break;
  }
  return false;
}

bool isMereWalk(const AIData& job) {
  using enum AITypes;
  return job.getType() == NIL || job.getType() == ZAZEN || job.getType() == PASS ||
         job.getType() == PASS_TEMP;
}

// `ZAZEN` must be tested first: it counts as a mere walk, which the last line exempts from
// waiting. A partner who has left holds nothing up.
bool isHeldUp(const AIData& job) {
  if (job.getType() == AITypes::ZAZEN) {
    const auto partner = livePartner(job);
    return partner && partner->remainMovingPoint();
  }
  return !isMereWalk(job) && GuideController::get().isShown();
}

void doWhenReach(const AIData& job, KingPlayerEntityData& king) {
  switch (job.getType()) {
    using enum AITypes;
    case ATTACK:
      // The target is looked up once more, as it may have vanished since the range check. In that
      // case nothing is done, here and in the two cases below.
      if (const auto live = liveTarget(job)) attack(live, skillOf(job));
      break;
    case TALK_TO_NPC:
      if (const auto live = liveTarget(job)) {
        updateKingFace(king, *live);
        talkTo(*live);
      }
      break;
    case COLLECT:
      if (const auto live = liveTarget(job)) {
        updateKingFace(king, *live);
        collect(*live);
      }
      break;
    case ZAZEN:
      sitDown(job, king);
      break;
    case PASS:
    case PASS_TEMP: {
      // Uses the job's own entity without a live lookup; its config id is what the server is asked
      // for.
      const auto teleport = job.getEntity<EntityData>();
      updateKingFace(king, *teleport);
      dispatchEvent(MAP_PASS_REQ, {Proto::Public::EPassTypeEx::EPassTypeExTeleport, configIdOf(*teleport)});
      break;
    }
    case FIND_BOSS_ATTACK:
      attackSelectedBoss(std::get<AIData::BossCenter>(job.getData()).bossCode);
      break;
    case NPC_OPEN_UI:
      // The callback may be empty.
      if (const auto& open = job.getCallFunc()) open();
      break;
    // Nothing to do by type; `act` still runs the job's own arrival callback afterwards.
    case NIL:
    case DOUBLE_MOUNT:
      break;
  }
}

}  // namespace MapDefines::AI
