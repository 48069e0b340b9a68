#include "app/modules/Rank/RankController.h"

#include "app/modules/Rank/RankCache.h"
#include "engine/core/Limits.h"
#include "schema/remote/toplist.h"

using Proto::Game::EImmediateToplistCode;
using Proto::Game::IToplistProxy;

namespace {

constexpr std::size_t MAX_ROWS = 5000;

EImmediateToplistCode codeOf(RankKind kind) {
  using enum EImmediateToplistCode;
  switch (kind) {
    case RankKind::RANK_POWER:
      return EImmediateToplistCodePlayerWarfare;
    case RankKind::RANK_LEVEL:
      return EImmediateToplistCodePlayerLevel;
    case RankKind::RANK_GUILD:
      return EImmediateToplistCodeGuild;
    case RankKind::RANK_MOUNT:
      return EImmediateToplistCodePlayerMount;
    case RankKind::RANK_PET_LIGHT:
      return EImmediateToplistCodePetLight;
    case RankKind::RANK_WEAPON_STAGE:
      return EImmediateToplistCodeWeaponUpgrade;
    case RankKind::RANK_WING_STAGE:
      return EImmediateToplistCodeWingUpgrade;
    case RankKind::RANK_FOOT_STAGE:
      return EImmediateToplistCodeTrackUpgrade;
    case RankKind::RANK_LIGHT_STAGE:
      return EImmediateToplistCodeLightUpgrade;
    case RankKind::RANK_HALO_STAGE:
      return EImmediateToplistCodeHaloUpgrade;
    case RankKind::RANK_PET_STAGE:
      return EImmediateToplistCodePetUpgrade;
    case RankKind::RANK_SEND_FLOWER:
      return EImmediateToplistCodeProtectFlowerDaily;
    case RankKind::RANK_REC_FLOWER:
      return EImmediateToplistCodeFlowerDaily;
  }
  return {};
}

}  // namespace

void RankController::fetch(const EventType::RankGetRankDataRes& request) {
  const auto keep = [kind = request.key,
                     done = request.onSuccess](const IToplistProxy::getImmediateToplistInfo::Results& found) {
    const auto rows = pv::Limit::first(found.toplists, MAX_ROWS, "rows of a ranking");
    RankList list{.entries = {rows.begin(), rows.end()}, .version = found.version};
    if (const RankEntry* mine = list.at(found.rank))
      list.mine = *mine;
    else if (found.rank > 0)
      list.mine = RankEntry{.rank = found.rank};  // his row is behind those that were sent
    Cache::rankCache().setRankList(kind, list);
    done(list);
  };
  Proxy::invoke(IToplistProxy::getImmediateToplistInfo{.toplistCode = static_cast<int>(codeOf(request.key))},
                {.onSuccess = owned(keep)});
}
