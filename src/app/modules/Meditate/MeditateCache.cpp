#include "app/modules/Meditate/MeditateCache.h"

#include <algorithm>

#include "app/gamebase/map/EntityUtil.h"
#include "app/managers/Cache.h"
#include "app/modules/FirendSystem/FirendSystemCache.h"
#include "app/modules/Map/EntityData/KingPlayerEntityData.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Player/PlayerCache.h"
#include "config/Consts.h"

using namespace Proto::Public;
using MeditateConfig::EMeditateModule;

MeditateCache& Cache::meditateCache() { return ofRole<MeditateCache>(); }

void MeditateCache::endMeditation() {
  doubleMiniPlayer.reset();
  isStartMeditate = isSendEndMeditate = isResumeMount = false;
}

void MeditateCache::clear() {
  endMeditation();
  clearAskMeditateEntity();
  invitees_->setData({});
}

void MeditateCache::addAskMeditateEntity(const SApplyZazen& apply) {
  const MeditateData invitation{EMeditateModule::EAskModule, apply.playerInfo, apply.applyId};
  for (int pos = 1; pos <= asks_->count(); ++pos)
    if (asks_->at(pos).miniPlayer.entityId == apply.playerInfo.entityId)
      return asks_->update(invitation, pos);
  asks_->insert(invitation);
}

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
  const int minLevel = ConstConfig::getConstValueByName("ZazenLevel");
  std::vector<MeditateData> players;
  for (const auto& entity : Cache::mapCache().getSpecifiedEntities(Define::EEntityType::enActor)) {
    const auto* player = dynamic_cast<const PlayerEntityData*>(entity.get());
    if (!player || player->getEntityId() == ownId || player->getData()->level < minLevel) continue;
    if (player->getMoveStatus() == EMoveStatus::EMoveStatusDoubleZazen) continue;
    players.push_back(
        {EMeditateModule::EInviteModule, MapDefines::EntityUtil::toSPublicMiniPlayer(*player->getData())});
  }
  // The map's own order depends on the handles.
  std::ranges::stable_sort(players, std::greater{}, [](const MeditateData& each) {
    return std::pair(Cache::firendSystemCache().isFriend(each.miniPlayer), each.getPlayerLevel());
  });
  invitees_->setData(std::move(players));
}

bool MeditateCache::judgePlayerState(const SEntityId& entityId, EMoveStatus state) {
  const MapCache& map = Cache::mapCache();
  const MapCache::Entity entity = entityId == Cache::playerCache().getEntityId()
                                      ? map.kingEntityData
                                      : map.getEntityDataByEntityId(entityId);
  const auto* player = dynamic_cast<const MoveableEntityData*>(entity.get());
  return player && player->getMoveStatus() == state;
}
