/*
 * Keeps the learned formations and the line-ups by type. A full report sets the flag that opens
 * the cache, and until then single formations and line-ups are ignored. The getters return
 * pointers into the containers, or null where nothing is stored.
 */
#include "app/modules/Method/MethodCache.h"

#include "app/managers/Cache.h"

using namespace Protos;

MethodCache& Cache::methodCache() { return ofRole<MethodCache>(); }

void MethodCache::setMethodData(const ServerRetBattleArrayInfo& message) {
  hasState_ = true;
  learned_ = message.zfList;
  // The map is replaced as a whole, so line-ups of other types are forgotten until they are stored
  // again.
  lineUps_ = {{LineUpType::attack,
               {.zfPosList = message.zfPosList,
                .battleArrayId = message.battleArrayId,
                .actorPosIdx = message.actorPosIdx}}};
}

void MethodCache::setOnlyMethod(const ServerSendBattleArrayInfo& message) {
  if (!hasState_) return;
  const auto known =
      std::ranges::find(learned_.rbegin(), learned_.rend(), message.battleArrayInfo.id, &CommZFData::id);
  if (known == learned_.rend())
    learned_.push_back(message.battleArrayInfo);
  else
    *known = message.battleArrayInfo;
}

void MethodCache::setLineUp(LineUpType type, const LineUp& lineUp) {
  // Adds the line-up or overwrites the one stored for that type.
  if (hasState_) lineUps_[type] = lineUp;
}

const CommZFData* MethodCache::getOnlyMethod(std::int64_t id) const {
  const auto learned = std::ranges::find(learned_, id, &CommZFData::id);
  return learned == learned_.end() ? nullptr : &*learned;
}

const MethodCache::LineUp* MethodCache::getLineUp(LineUpType type) const {
  const auto lineUp = lineUps_.find(type);
  return lineUp == lineUps_.end() ? nullptr : &lineUp->second;
}

bool MethodCache::isInLineUp(std::int64_t knightId) const {
  // An attack line-up that is not known yet counts as one without the knight.
  const LineUp* attackers = getLineUp(LineUpType::attack);
  return attackers && std::ranges::count(attackers->zfPosList, knightId, &CommZFPosData::id) > 0;
}
