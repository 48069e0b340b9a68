/*
 * Derives ids, text keys and kinds from the records that describe entities. Most of it rests on
 * `getEntityId`, which builds an id from a broadcast record, and on `withType`, which turns a
 * player's id into that of the pet and back. Kind tests come in two layers: one takes a bare
 * number, the other takes an entity and first makes sure that it is a monster. Nothing here keeps
 * state.
 */
#include "app/gamebase/map/EntityUtil.h"

#include <algorithm>

#include "app/common/StringUtil.h"
#include "config/Scenes.h"
#include "schema/remote/bossdef.h"
#include "schema/remote/gamedef.h"

namespace MapDefines::EntityUtil {

using Proto::BroadCast::SEntityInfo;
using Proto::Public::SEntityId;
using Proto::Public::SPublicMiniPlayer;
using enum Define::EEntityType;
using enum Proto::Public::EBossType;

namespace {

template <class... Enum>
bool isOneOf(int number, Enum... values) {
  // The numbers come from records as plain integers, so each enumerator is cast before it is
  // compared.
  return ((number == static_cast<int>(values)) || ...);
}

// Changes its own copy; the caller's id stays as it was. The other fields are kept, because a pet
// and its player differ in the type alone.
SEntityId withType(SEntityId entityId, Define::EEntityType type) {
  entityId.type = static_cast<decltype(entityId.type)>(type);
  return entityId;
}

bool isMonsterOf(const MapEntity& entity, bool (*isType)(int)) {
  if (entity.getEntityType() != enMonster) return false;
  // A monster without a known type matches no kind.
  const auto bossType = entity.getMonsterType();
  return bossType && isType(*bossType);
}

}  // namespace

SEntityId getEntityId(const SEntityInfo& entityInfo) {
  const bool isMonster = entityInfo.entityType == Define::number(Define::EEntityType::enMonster);
  return {.type = static_cast<decltype(SEntityId::type)>(entityInfo.entityType),
          .id = static_cast<int>(isMonster ? entityInfo.handle : entityInfo.actorId)};
}

SPublicMiniPlayer toSPublicMiniPlayer(const SEntityInfo& entityInfo) {
  // Braced initialisation refuses narrowing, so these fields are cast one by one to whatever type
  // the card has. A value that doesn't fit is cut without notice.
  const auto narrow = []<class Field>(Field& field, std::int64_t value) {
    field = static_cast<Field>(value);
  };
  SPublicMiniPlayer card{.entityId = getEntityId(entityInfo),
                         .name = entityInfo.entityName,
                         .online = 1,
                         .mapId = entityInfo.mapId,
                         .photo = entityInfo.photo,
                         .guildName = entityInfo.guildName,
                         .actorId = entityInfo.actorId};
  narrow(card.sex, entityInfo.sex);
  narrow(card.camp, entityInfo.camp);
  narrow(card.career, entityInfo.career);
  narrow(card.careerEnable, entityInfo.careerEnable);
  narrow(card.level, entityInfo.level);
  narrow(card.VIP, entityInfo.VIP);
  narrow(card.vipLevel, entityInfo.vipLevel);
  narrow(card.avatarId, entityInfo.hair);  // see `PVUI::headOf`
  return card;
}

std::string getNpcName(int npcId) {
  const NpcRow* npc = scenesReader::findNpcInfo(npcId);
  return npc ? npc->name : "";
}

std::string entityId2UniqueKey(const SEntityId& entityId) {
  // An id of 7 with type 1 and no extras gives "e_7_1_0_0". The first letter keeps the keys of
  // entities, NPCs, teleports and drops apart. `int{}` compiles only while the field fits an int
  // without loss.
  return formatText("e_%d_%d_%d_%d", entityId.id, int{entityId.type}, int{entityId.typeEx},
                    int{entityId.typeEx2});
}

std::string npcInfo2UniqueKey(const NpcRow& npc) { return formatText("n_%d", npc.id); }

std::string teleportInfo2UniqueKey(const TeleportRow& teleport) {
  // The tile is part of the key, so teleports with one id at different places stay distinct.
  return formatText("p_%d_%d_%d", teleport.id, teleport.x, teleport.y);
}

std::string dropItem2UniqueKey(const DropItem& drop) {
  // Drops that agree in all four numbers share one key.
  return formatText("d_%d_%d_%d_%d", drop.type, drop.value, drop.x, drop.y);
}

std::string getPetKeyByPlayerEntityId(const SEntityId& entityId) {
  return isPlayerEntityType(entityId.type) ? entityId2UniqueKey(withType(entityId, enPet)) : "";
}

std::string getPlayerKeyByPetEntityId(const SEntityId& entityId) {
  return isPetEntityType(entityId.type) ? entityId2UniqueKey(withType(entityId, enActor)) : "";
}

bool isCollectBossType(int bossType) {
  // `EBossTypeCollection` is listed for pass bosses as well, so such a monster passes both tests.
  return isOneOf(bossType, EBossTypeCollection, EBossTypeMulCollection, EBossTypeOre);
}

bool isFightBossType(int bossType) {
  return isOneOf(bossType, EBossTypeNormal, EBossTypeMulKill, EBossTypeMechine, EBossTypeSpecialSummon,
                 EBossTypeDrama);
}

static bool isTrapBossType(int bossType) { return isOneOf(bossType, EBossTypeTrap); }
bool isCoinBossType(int bossType) { return isOneOf(bossType, EBossTypeCoin); }
bool isPassBossType(int bossType) { return isOneOf(bossType, EBossTypeCollection); }

bool isCollectBoss(const MapEntity& entity) { return isMonsterOf(entity, isCollectBossType); }
bool isTrapBoss(const MapEntity& entity) { return isMonsterOf(entity, isTrapBossType); }
bool isFightBoss(const MapEntity& entity) { return isMonsterOf(entity, isFightBossType); }
bool isCoinBoss(const MapEntity& entity) { return isMonsterOf(entity, isCoinBossType); }
bool isPassBoss(const MapEntity& entity) { return isMonsterOf(entity, isPassBossType); }

bool isPlayerEntityType(int entityType) { return isOneOf(entityType, enActor); }
bool isPetEntityType(int entityType) { return isOneOf(entityType, enPet); }

bool isZazenStatus(int status) {
  using enum Proto::Public::EMoveStatus;
  return isOneOf(status, EMoveStatusZazen, EMoveStatusDoubleZazen);
}

bool isABelongToB(const SEntityInfo& a, const SEntityInfo& b) {
  const SEntityId owner = getEntityId(b);
  // The owner's id is built by the same rule as all others: for a monster `b` the lists are
  // searched for its handle, not its role id.
  return std::ranges::count(a.toEntitys, owner) > 0 || std::ranges::count(a.toEntitys2, owner) > 0;
}

bool isAClonedFromB(const SEntityInfo& a, const SEntityInfo& b) {
  // A negative id alone is not enough: `b` must also be listed as an owner.
  return getEntityId(a).id < 0 && isABelongToB(a, b);
}

// Builds the id that the pet of `b` would have. The type that `b` came with plays no part.
bool isPetABelongToB(const SEntityId& a, const SEntityId& b) { return a == withType(b, enPet); }

}  // namespace MapDefines::EntityUtil
