// How other features ask for a ranking.
#pragma once

#include "app/gamedefine/client/EventType.h"
#include "app/gamedefine/server/Rankings.h"
#include "engine/core/Owner.h"

struct RankList;

/// Fetches a ranking into the cache, and calls back once it is there.
struct EventType::RankGetRankDataRes {
  RankKind key = {};
  pv::OwnedCallback<const RankList&> onSuccess = {};
};
