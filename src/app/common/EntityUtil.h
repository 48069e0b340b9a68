// Conversions of the records that describe an entity.
#pragma once

#include "schema/remote/broadcast.h"

namespace MapDefines::EntityUtil {

/// The record has no entity id of its own: it is made of the role id and the entity type.
Proto::Public::SEntityId getEntityId(const Proto::BroadCast::SEntityInfo& entityInfo);
/// The card of a player who is on the map, and so online.
Proto::Public::SPublicMiniPlayer toSPublicMiniPlayer(const Proto::BroadCast::SEntityInfo& entityInfo);

}  // namespace MapDefines::EntityUtil
