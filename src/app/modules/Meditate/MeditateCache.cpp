/*
 * Keeps what the steps of a meditation leave for one another, and builds the two lists that
 * windows show. Invitations are changed one by one as they come and go, while the list of players
 * to invite is rebuilt from the entities on the map at each request. Both list objects stay the
 * same for the life of the cache and only their content is replaced, so a holder of one need not
 * fetch it again.
 */
#include "app/modules/Meditate/MeditateCache.h"

#include <map>

#include "app/gamebase/map/EntityUtil.h"
#include "app/gamebase/map/MapUtil.h"
#include "app/managers/Cache.h"
#include "app/modules/FirendSystem/FirendSystemCache.h"
#include "app/modules/Map/EntityData/KingPlayerEntityData.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Player/PlayerCache.h"
#include "config/Consts.h"

using namespace Proto::Public;
using MeditateConfig::EMeditateModule;

MeditateCache& Cache::meditateCache() { return ofRole<MeditateCache>(); }

// Leaves the invitations and acceptedUnasked alone, since they can outlast a meditation; clear()
// drops those too.
void MeditateCache::endMeditation() {
  doubleMiniPlayer.reset();
  isStartMeditate = isSendEndMeditate = isResumeMount = false;
}

void MeditateCache::clear() {
  endMeditation();
  acceptedUnasked.clear();
  clearAskMeditateEntity();
  invitees_->setData({});
}

// Positions in the list start at 1. If A and B have invited and A invites again, the order stays
// A, B, but A's entry now carries the new applyId, the one a reply has to name.
void MeditateCache::addAskMeditateEntity(const SApplyZazen& apply) {
  const MeditateData invitation{EMeditateModule::EAskModule, apply.playerInfo, apply.applyId};
  for (int pos = 1; pos <= asks_->count(); ++pos)
    if (asks_->at(pos).miniPlayer.entityId == apply.playerInfo.entityId)
      return asks_->update(invitation, pos);
  asks_->insert(invitation);
}

// Stopping at the first hit is enough because addAskMeditateEntity keeps one entry per inviter,
// and it avoids walking on over positions that the removal has shifted.
bool MeditateCache::removeAskMeditateEntity(const SEntityId& inviter) {
  for (int pos = 1; pos <= asks_->count(); ++pos) {
    if (asks_->at(pos).miniPlayer.entityId != inviter) continue;
    asks_->remove(pos);
    return true;
  }
  return false;
}

const MeditateCache::List& MeditateCache::getCanMeditateListData() {
  updateCanMeditateListData();
  return invitees_;
}

void MeditateCache::updateCanMeditateListData() {
  const SEntityId ownId = Cache::playerCache().getEntityId();
  const auto king = Cache::mapCache().kingEntityData;
  const int minLevel = ConstConfig::getConstValueByName("ZazenLevel");
  // Friends come first, and whoever sits beside the player before those who are far.
  std::multimap<std::pair<bool, double>, MeditateData> players;
  for (const auto& entity : Cache::mapCache().getSpecifiedEntities(Define::EEntityType::enActor)) {
    const auto* player = dynamic_cast<const PlayerEntityData*>(entity.get());
    if (!player || player->getEntityId() == ownId || player->getData()->level < minLevel) continue;
    // Who already meditates in a pair is left out; who meditates alone can still be invited.
    if (player->getMoveStatus() == EMoveStatus::EMoveStatusDoubleZazen) continue;
    const auto card = MapDefines::EntityUtil::toSPublicMiniPlayer(*player->getData());
    const double distance =
        king ? MapDefines::MapUtil::getDistanceBy2Pos(king->getPixelPos(), player->getPixelPos()) : 0;
    // The key sorts false before true, so a friend at distance 300 (false, 300) precedes a
    // stranger at 10 (true, 10). It has to be a multimap, as players with equal keys must all
    // stay.
    players.emplace(std::pair(!Cache::firendSystemCache().isFriend(card), distance),
                    MeditateData{EMeditateModule::EInviteModule, card});
  }
  std::vector<MeditateData> sorted;
  for (auto& [place, player] : players) sorted.push_back(std::move(player));
  invitees_->setData(std::move(sorted));
}

// A missing entity and one that cannot move both end as a null pointer here, and so as false.
bool MeditateCache::judgePlayerState(const SEntityId& entityId, EMoveStatus state) {
  const MapCache& map = Cache::mapCache();
  const MapCache::Entity entity = entityId == Cache::playerCache().getEntityId()
                                      ? map.kingEntityData
                                      : map.getEntityDataByEntityId(entityId);
  const auto* player = dynamic_cast<const MoveableEntityData*>(entity.get());
  return player && player->getMoveStatus() == state;
}
