// The keys of entities, their kinds and owners, and conversions of the records that describe them.
#pragma once

#include "app/gamebase/map/MapEntity.h"
#include "app/gamedefine/server/RoleDef.h"
#include "schema/remote/broadcast.h"

struct NpcRow;
struct TeleportRow;

namespace MapDefines::EntityUtil {

/// The record has no entity id of its own: it is made of the entity type and the role id. Monsters of one
/// row share that, so theirs is made of the handle.
Proto::Public::SEntityId getEntityId(const Proto::BroadCast::SEntityInfo& entityInfo);
/// The card of a player who is on the map, and so online.
Proto::Public::SPublicMiniPlayer toSPublicMiniPlayer(const Proto::BroadCast::SEntityInfo& entityInfo);
/// What a card can hold of a head id: the hairstyle. It is 0 for the id of another head.
inline std::int8_t toAvatarId(std::uint32_t head) {
  return static_cast<std::int8_t>(head <= Define::HAIRSTYLES ? head : 0);
}
/// The role id. A card that came by a remote call knows no more of it than the entity id holds.
inline std::int64_t getActorId(const Proto::Public::SPublicMiniPlayer& card) {
  return card.actorId != 0 ? card.actorId : card.entityId.id;
}
inline bool isMiniPlayerValid(const Proto::Public::SPublicMiniPlayer& card) { return card.entityId.id != 0; }
/// Empty for an id without a row.
std::string getNpcName(int npcId);

// All text keys of entities are made here.
std::string entityId2UniqueKey(const Proto::Public::SEntityId& entityId);
std::string npcInfo2UniqueKey(const NpcRow& npc);
std::string teleportInfo2UniqueKey(const TeleportRow& teleport);
struct DropItem {
  std::int64_t type = 0, value = 0, x = 0, y = 0;
};
std::string dropItem2UniqueKey(const DropItem& drop);
/// Empty unless the id is a player's.
std::string getPetKeyByPlayerEntityId(const Proto::Public::SEntityId& entityId);
/// Empty unless the id is a pet's.
std::string getPlayerKeyByPetEntityId(const Proto::Public::SEntityId& entityId);
inline bool isSameEntity(const Proto::Public::SEntityId& a, const Proto::Public::SEntityId& b) {
  return a == b;
}

// Tests of an `EBossType`.
bool isCollectBossType(int bossType);
bool isFightBossType(int bossType);
bool isCoinBossType(int bossType);
bool isPassBossType(int bossType);

// False for all but monsters.
bool isCollectBoss(const MapEntity& entity);
bool isTrapBoss(const MapEntity& entity);
bool isFightBoss(const MapEntity& entity);
bool isCoinBoss(const MapEntity& entity);
bool isPassBoss(const MapEntity& entity);

bool isPlayerEntityType(int entityType);
bool isPetEntityType(int entityType);
/// Whether an `EMoveStatus` is meditation, alone or with a partner. That of lovers does not count.
bool isZazenStatus(int status);

/// Whether `b` is in one of the owner lists of `a`.
bool isABelongToB(const Proto::BroadCast::SEntityInfo& a, const Proto::BroadCast::SEntityInfo& b);
bool isAClonedFromB(const Proto::BroadCast::SEntityInfo& a, const Proto::BroadCast::SEntityInfo& b);
bool isPetABelongToB(const Proto::Public::SEntityId& a, const Proto::Public::SEntityId& b);

}  // namespace MapDefines::EntityUtil
