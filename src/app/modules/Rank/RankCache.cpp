/*
 * Finds stored rankings by kind and rows by position, and tells which kinds compare stages.
 */
#include "app/modules/Rank/RankCache.h"

#include "config/EntryAt.h"

const RankEntry* RankList::at(int position) const { return config::entryAt(entries, position); }

const RankList* RankCache::getRandDataByKey(RankKind kind) const {
  const auto list = lists_.find(kind);
  // Points into the map, so a later `setRankList` for this kind changes what the caller sees.
  return list == lists_.end() ? nullptr : &list->second;
}

bool RankCache::hasType(RankKind kind) {
  switch (kind) {
    case RankKind::RANK_PET_STAGE:
    case RankKind::RANK_WING_STAGE:
    case RankKind::RANK_FOOT_STAGE:
    case RankKind::RANK_LIGHT_STAGE:
    case RankKind::RANK_HALO_STAGE:
      return true;
    default:
      return false;
  }
}
