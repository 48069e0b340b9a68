// Who is the friend and who the enemy of the player's own entity.
#include <algorithm>

#include "app/common/HttpUtil.h"
#include "app/common/StringUtil.h"
#include "app/gamebase/map/MapUtil.h"
#include "app/gamebase/map/SceneInfo.h"
#include "app/modules/Map/EntityData/EntityWorld.h"
#include "app/modules/Map/EntityData/KingPlayerEntityData.h"
#include "app/modules/Map/EntityData/MonsterEntityData.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Player/PlayerCache.h"
#include "engine/core/Log.h"
#include "schema/remote/bossdef.h"
#include "schema/remote/mappublic.h"

using namespace MapDefines;
using namespace Proto::Public;
using Define::EEntityType;
using Define::number;

namespace {

constexpr int NOT_A_TARGET = 100800;  // text
// Compared with the id of the monster's table row. A monster without a row gives -1 and matches
// neither.
constexpr int PROTECTED_BOSSES[] = {401020009, 401030012};
// The first level that gets past the check in isEnemy: 34 is refused, 35 goes on to the owner.
constexpr int LEVEL_FOR_PROTECTED_BOSSES = 35;
constexpr EBossType PEACEFUL_BOSS_TYPES[] = {EBossType::EBossTypeMarch, EBossType::EBossTypeLoveTaskCar,
                                             EBossType::EBossTypeCollection,
                                             EBossType::EBossTypeMulCollection, EBossType::EBossTypeCoin};

// The cast is unchecked, so a class may return true from getIsServerEntity only if it derives from
// MoveableEntityData. Null for the rest, which each caller has to handle.
const MoveableEntityData* asServerEntity(const EntityData& entity) {
  return entity.getIsServerEntity() ? static_cast<const MoveableEntityData*>(&entity) : nullptr;
}

void reportSelfOwnership(const MoveableEntityData& entity) {
  struct SelfOwnership {
    bool isReported = false;
  };
  const MapPoint tile = entity.getTilePos();
  const std::string text =
      formatText("~~ERROR~~~出问题了！！！该实体(%s-%s)的归属实体居然是它自己~~~~~position:(%s, %s, %s)",
                 entity.getData()->entityName, entity.getData()->handle, tile.mapId, tile.x, tile.y);
  // The exchange returns the old flag, so the first case goes to HttpUtil and later ones only to
  // the log.
  if (std::exchange(pv::moduleState<SelfOwnership>().isReported, true))
    pv::Log::error(text);
  else
    HttpUtil::reportBug(BugInfoType::PIM_ERROR, text);
}

/// The first owner that is on the map. `visited` ends the search among owners that own each other.
EntityData::Ptr findOwner(const MoveableEntityData& entity, std::vector<const EntityData*>& visited) {
  // Added before the owners are looked at, so an entity can't be its own owner. If A and B own
  // each other, A yields B, and B then yields null because A is already in the list.
  visited.push_back(&entity);
  for (const SEntityId& id : entity.getData()->toEntitys) {
    EntityData::Ptr owner = EntityWorld::get().getEntityDataByEntityId(id);
    // Only reported here. The next condition skips the entity, and the loop goes on to its other
    // owners.
    if (owner.get() == &entity) reportSelfOwnership(entity);
    if (owner && std::ranges::count(visited, owner.get()) == 0) return owner;
  }
  return nullptr;
}

}  // namespace

// Guild id 0 counts as no guild, so two entities without one are not allies. isSameForce treats
// force 0 alike.
bool KingPlayerEntityData::isSameGuild(const EntityData& other) const {
  const auto* entity = asServerEntity(other);
  return entity && getData()->guildId != 0 && getData()->guildId == entity->getData()->guildId;
}

bool KingPlayerEntityData::isSameForce(const EntityData& other) const {
  const auto* entity = asServerEntity(other);
  return entity && getData()->force != 0 && getData()->force == entity->getData()->force;
}

// Unlike guild and force, an entity that is not pushed by the server counts as the same here, and
// 0 has no special meaning.
bool KingPlayerEntityData::isSameServer(const EntityData& other) const {
  const auto* entity = asServerEntity(other);
  return !entity || getData()->serverId == entity->getData()->serverId;
}

bool KingPlayerEntityData::isMyPet(const SEntityId& petId) const {
  return EntityUtil::isPetABelongToB(petId, getEntityId());
}

// Returns the id of the text that says why the player is spared, or 0 if nothing spares them.
// isFriend only tests for 0, while isEnemy passes the id on to refuse.
int KingPlayerEntityData::findAlliance(const MoveableEntityData& player) const {
  const SceneInfo* scene = Cache::mapCache().getCurSceneInfo();
  // A scene with a fight mode decides alone, and the player's own mode is then ignored. Without a
  // scene the mode is 0 and the player's choice applies.
  if (const int sceneMode = scene ? scene->getFightMode() : 0; sceneMode > 0) {
    // The scene mode is a set of bits, so several sides can be spared at once. The order of the
    // tests picks the text: someone of the same force and guild gets 100846 if both bits are set.
    const auto protects = [sceneMode](EFightMode side) { return (sceneMode & number(side)) != 0; };
    if (protects(EFightMode::EFightModeForce) && isSameForce(player)) return 100846;    // own force
    if (protects(EFightMode::EFightModeGuild) && isSameGuild(player)) return 100847;    // own guild
    if (protects(EFightMode::EFightModeTeam) && isSameTeam(player)) return 100848;      // own team
    if (protects(EFightMode::EFightModeServer) && isSameServer(player)) return 100849;  // own server
    return 0;
  }
  // The player's mode is a single value, compared as a whole and not by bits.
  const auto isMode = [this](EPlayerFightMode mode) { return getData()->fightMode == number(mode); };
  if (isMode(EPlayerFightMode::EPlayerFightModePeace)) return 100842;                         // peace mode
  if (isMode(EPlayerFightMode::EPlayerFightModeTeam) && isSameTeam(player)) return 100843;    // team mode
  if (isMode(EPlayerFightMode::EPlayerFightModeGuild) && isSameGuild(player)) return 100844;  // guild mode
  return 0;
}

// Each question starts with an empty list, since owners visited for an earlier one would be
// skipped. Null is neither friend nor enemy.
bool KingPlayerEntityData::isFriend(const EntityData* other) const {
  std::vector<const EntityData*> visited;
  return other && isFriend(*other, visited);
}

// Not the opposite of isEnemy: a player in a safe zone of a PK map can be refused as an enemy
// without being a friend.
bool KingPlayerEntityData::isFriend(const EntityData& other, std::vector<const EntityData*>& visited) const {
  const auto* entity = asServerEntity(other);
  if (other.getIsKing() || !entity || isRelated2Me(entity->getEntityId())) return true;
  // Players are judged by themselves, never by an owner. Where PK is not allowed, they are all
  // friends.
  if (other.getEntityType() == EEntityType::enActor)
    return !MapUtil::isCanPKMap(Cache::mapCache().getCurSceneInfo()) || findAlliance(*entity) != 0;
  // Anything else takes the side of its owner, through as many owners as it needs. Without an
  // owner left to ask, it is no friend.
  const EntityData::Ptr owner = findOwner(*entity, visited);
  return owner && isFriend(*owner, visited);
}

bool KingPlayerEntityData::isEnemy(const EntityData* other, Tips tips) const {
  std::vector<const EntityData*> visited;
  return other && isEnemy(*other, tips, visited);
}

bool KingPlayerEntityData::isEnemy(const EntityData& other, Tips tips,
                                   std::vector<const EntityData*>& visited) const {
  // Leaves before any refusal, so the player's own entity brings up no text.
  if (other.getIsKing()) return false;
  const auto* entity = asServerEntity(other);
  if (!entity || isRelated2Me(entity->getEntityId())) return refuse(NOT_A_TARGET, tips);

  if (other.getEntityType() == EEntityType::enActor) {
    const SceneInfo* scene = Cache::mapCache().getCurSceneInfo();
    if (!MapUtil::isCanPKMap(scene)) return false;
    // The tile of the target counts, not the one the player stands on.
    if (scene && scene->getIsPermitTypeByPos(other.getTilePos(), GridPermitTypes::CANNOT_ATTACK))
      return refuse(100850, tips);  // in a safe zone
    // Placed between two rules on purpose of order: fighting back overrides an alliance, but not a
    // safe zone.
    if (Cache::playerCache().isEntityInCanFightBackDict(entity->getEntityId())) return true;
    const int alliance = findAlliance(*entity);
    return alliance == 0 || refuse(alliance, tips);
  }

  const auto* monster = dynamic_cast<const MonsterEntityData*>(entity);
  if (monster && other.getEntityType() == EEntityType::enMonster) {
    // An answer here is final, whether true or false. Only an empty result lets the checks below
    // decide.
    if (const auto isSiegeEnemy = featureQueries<FightEffects>().isSiegeWarEnemy(*monster))
      return *isSiegeEnemy;
    if (std::ranges::count(PEACEFUL_BOSS_TYPES, static_cast<EBossType>(*monster->getMonsterType())) > 0)
      return refuse(NOT_A_TARGET, tips);
    if (std::ranges::count(PROTECTED_BOSSES, monster->getBossCode()) > 0 &&
        getData()->level < LEVEL_FOR_PROTECTED_BOSSES)
      return refuse(100811, tips);  // level too low
  }
  // A monster without an owner is an enemy. Otherwise the owner decides, silently, so that no text
  // about the owner appears for a click on what it owns. A monster owned by a guild mate in guild
  // mode is thus spared, if the scene sets no mode.
  const EntityData::Ptr owner = findOwner(*entity, visited);
  return !owner || isEnemy(*owner, Tips::silent, visited);
}
