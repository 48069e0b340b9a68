/*
 * Keeps a list of buffs for each entity and passes what the server adds, removes or replaces on to
 * the map as events. Buffs count either rounds or seconds: rounds are counted down in the record
 * itself, seconds are worked out from a deadline when somebody asks.
 */
#include "app/modules/Skill/BuffsCache.h"

#include <algorithm>

#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/managers/Cache.h"
#include "app/modules/Map/MapRequestEvents.h"
#include "config/Buffs.h"

namespace {

using Update = EventType::MapEntityUpdateBuff;

void tellMap(const Update& update) {
  EventDispatcher::dispatchEvent(EventType::MAP_ENTITY_UPDATE_BUFF, update);
}

}  // namespace

void BuffsCache::clear() { buffs_.clear(); }

// The map is told to start afresh before the new buffs are added, each with an event of its own.
// An empty list therefore just removes everything.
void BuffsCache::initEntityBuff(std::int64_t handle, const std::vector<Buff>& records) {
  buffs_.erase(handle);
  tellMap({handle, Update::Init{}});
  for (const Buff& record : records) addEntityBuff(handle, record);
}

void BuffsCache::addEntityBuff(std::int64_t handle, const Buff& record) {
  // The deadline starts now for every buff, but it is read only for those that count seconds.
  buffs_[handle].push_back({record, pv::Deadline(record.leftTime)});
  tellMap({handle, Update::Add{.buffHandle = record.buffHandle,
                               .leftTime = record.leftTime,
                               .buffId = static_cast<int>(record.buffId)}});
}

void BuffsCache::deleateEntityBuff(std::int64_t handle, std::uint32_t buffHandle) {
  // Checked first, so that asking for an unknown entity creates no empty list.
  if (buffs_.contains(handle)) {
    auto& list = buffs_.at(handle);
    const auto buff = std::ranges::find(list, buffHandle, &Buff::buffHandle);
    if (buff != list.end()) list.erase(buff);
  }
  // Sent even if no such buff was kept here, so the map can drop one that it still shows.
  tellMap({handle, Update::Delete{buffHandle}});
}

void BuffsCache::deleateEntityBuffByType(std::int64_t handle, int type) {
  if (buffs_.contains(handle))
    std::erase_if(buffs_.at(handle),
                  [type](const Buff& buff) { return buffsReader::isBuffsTypeEquality(buff.buffId, type); });
  tellMap({handle, Update::DeleteByType{type}});
}

std::vector<BuffsCache::Buff> BuffsCache::getEntityBuffs(std::int64_t handle) const {
  const auto found = buffs_.find(handle);
  if (found == buffs_.end()) return {};
  std::vector<Buff> buffs;
  for (const Kept& kept : found->second) {
    // Copies only the record and leaves the deadline behind.
    Buff& buff = buffs.emplace_back(kept);
    // A buff that arrived with 30 seconds and is read 12 seconds later reports 18. One that counts
    // rounds already holds its present number.
    if (!buff.isRoundBuff) buff.leftTime = static_cast<decltype(buff.leftTime)>(kept.end.secondsLeft());
  }
  return buffs;
}

void BuffsCache::scheduleBuffRound() {
  // Covers the round buffs of all entities, not just one. One with 1 left drops to 0 and stays in
  // the list, and no event is raised.
  for (auto& [handle, list] : buffs_)
    for (Kept& buff : list)
      if (buff.isRoundBuff && buff.leftTime > 0) --buff.leftTime;
}

BuffsCache& Cache::buffsCache() { return ofRole<BuffsCache>(); }
