// The rankings that the client has fetched. All kinds share one record, `TPlayerToplist`.
#pragma once

#include <map>
#include <optional>
#include <vector>

#include "app/gamedefine/server/Rankings.h"
#include "app/managers/Cache.h"
#include "schema/remote/standin.h"

using RankEntry = Proto::Public::TPlayerToplist;

struct RankList {
  std::vector<RankEntry> entries;  // the first position first
  std::optional<RankEntry> mine;   // nothing if the player is not on the list
  int version = 0;

  /// Null for a position, from 1, that nobody holds.
  const RankEntry* at(int position) const;
};

class RankCache {
 public:
  /// Null until it was fetched: raise `RANK_GET_RANK_DATA_RES`.
  const RankList* getRandDataByKey(RankKind kind) const;
  void setRankList(RankKind kind, RankList list) { lists_[kind] = std::move(list); }

  /// Whether a toplist compares stages, so that its values are stage × 100 + star.
  static bool hasType(RankKind kind);

  /// The layout of a toplist's page: 1 is the usual one, 2 shows a model.
  int getTemplateType(RankKind kind) const {
    return withModel_.contains(kind) && withModel_.at(kind) ? 2 : 1;
  }
  void setTemplateType(RankKind kind, bool isNew) { withModel_[kind] = isNew; }

 private:
  std::map<RankKind, RankList> lists_;
  std::map<RankKind, bool> withModel_;
};

namespace Cache {
inline RankCache& rankCache() { return ofRole<RankCache>(); }
}  // namespace Cache
