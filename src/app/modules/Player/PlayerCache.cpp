#include "app/modules/Player/PlayerCache.h"

#include "engine/core/Runtime.h"
#include "schema/binary/default.h"

PlayerCache& Cache::playerCache() { return pv::moduleState<PlayerCache>(); }

void PlayerCache::setLoginGameReturn(const Protos::ServerCreateMainActor& actorInfo) {
  entityInfo_ = {.handle = actorInfo.handle,
                 .level = actorInfo.level,
                 .entityName = actorInfo.actorName,
                 .sex = actorInfo.sex,
                 .modelId = static_cast<int>(actorInfo.modelId),
                 .hair = actorInfo.hair,
                 .eyes = actorInfo.eyes,
                 .mouth = actorInfo.mouth,
                 .clothes = actorInfo.clothes};
}
