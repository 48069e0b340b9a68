#include "app/modules/Player/PlayerCache.h"

#include "engine/core/Runtime.h"
#include "schema/binary/default.h"
#include "schema/remote/gamedef.h"

PlayerCache& Cache::playerCache() { return pv::moduleState<PlayerCache>(); }

std::optional<std::int64_t> PlayerCache::Money::of(Proto::Public::EPriceUnit unit) const {
  using enum Proto::Public::EPriceUnit;
  for (const auto& [known, balance] : {std::pair{EPriceUnitDiamond, diamond},
                                       {EPriceUnitDiamondBind, diamondBind},
                                       {EPriceUnitGoldBind, goldBind},
                                       {EPriceUnitHonour, honour},
                                       {EPriceUnitMerit, merit},
                                       {EPriceUnitReputation, reputation},
                                       {EPriceUnitNimbus, nimbus},
                                       {EPriceUnitArena, arena}})
    if (known == unit) return balance;
  return {};
}

void PlayerCache::setLoginGameReturn(const Protos::ServerCreateMainActor& actorInfo) {
  using enum Define::PropActor;
  entityInfo_ = {.handle = actorInfo.handle,
                 .level = actorInfo.level,
                 .entityName = actorInfo.actorName,
                 .actorId = actorInfo.actorId,
                 .serverId = static_cast<int>(actorInfo.serverId),
                 .sex = actorInfo.sex,
                 .modelId = static_cast<int>(actorInfo.modelId),
                 .power = actorInfo.fightValue,
                 .weapons = {{P_HAIR, actorInfo.hair},
                             {P_EYES, actorInfo.eyes},
                             {P_MOUTH, actorInfo.mouth},
                             {P_CLOTHES, actorInfo.clothes}}};
  money_ = {.diamond = actorInfo.YB, .diamondBind = actorInfo.bindYB, .goldBind = actorInfo.coin};
}
