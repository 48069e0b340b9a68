#include "app/modules/Rank/RankCache.h"

const RankEntry* RankList::at(int position) const {
  return position >= 1 && position <= std::ssize(entries) ? &entries[static_cast<std::size_t>(position - 1)]
                                                          : nullptr;
}

const RankList* RankCache::getRandDataByKey(RankKind kind) const {
  const auto list = lists_.find(kind);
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
