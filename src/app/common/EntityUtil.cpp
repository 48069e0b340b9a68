/*
 * Turns the broadcast description of an entity into the smaller records used elsewhere: its id and
 * a player's card. Both functions only copy and convert fields, without looking anything up.
 */
#include "app/common/EntityUtil.h"

namespace MapDefines::EntityUtil {

using Proto::BroadCast::SEntityInfo;
using Proto::Public::SEntityId;
using Proto::Public::SPublicMiniPlayer;

SEntityId getEntityId(const SEntityInfo& entityInfo) {
  return {.type = static_cast<decltype(SEntityId::type)>(entityInfo.entityType),
          .id = static_cast<int>(entityInfo.actorId)};
}

SPublicMiniPlayer toSPublicMiniPlayer(const SEntityInfo& entityInfo) {
  // Takes the target type from the field itself, so a change of a field's type needs no change
  // here. The value must fit, as the cast doesn't check it.
  const auto narrow = []<class Field>(Field& field, std::int64_t value) {
    field = static_cast<Field>(value);
  };
  // Braces refuse narrowing conversions, so only fields that need no cast are set here and the
  // others follow through `narrow`. `online` is 1 whatever the entity says.
  SPublicMiniPlayer card{.entityId = getEntityId(entityInfo),
                         .name = entityInfo.entityName,
                         .online = 1,
                         .mapId = entityInfo.mapId,
                         .photo = entityInfo.photo,
                         .guildName = entityInfo.guildName,
                         .hook = entityInfo.hook,
                         .passPowerTime = entityInfo.passPowerTime,
                         .recvPowerTime = entityInfo.recvPowerTime};
  narrow(card.sex, entityInfo.sex);
  narrow(card.camp, entityInfo.camp);
  narrow(card.career, entityInfo.career);
  narrow(card.careerEnable, entityInfo.careerEnable);
  narrow(card.level, entityInfo.level);
  narrow(card.VIP, entityInfo.VIP);
  narrow(card.vipLevel, entityInfo.vipLevel);
  narrow(card.avatarId, entityInfo.avatarId);
  narrow(card.guildId, entityInfo.guildId);
  return card;
}

}  // namespace MapDefines::EntityUtil
