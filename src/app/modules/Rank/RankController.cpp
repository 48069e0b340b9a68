/*
 * Answers a request for a ranking with a silent remote call, stores the result and hands it to the
 * requester.
 */
#include "app/modules/Rank/RankController.h"

#include "app/modules/Rank/RankCache.h"
#include "engine/core/Limits.h"
#include "schema/remote/toplist.h"

using Proto::Game::IToplistProxy;

namespace {

constexpr std::size_t MAX_ROWS = 5000;

}  // namespace

void RankController::fetch(const EventType::RankGetRankDataRes& request) {
  if (request.key == RankKind{}) return;
  const auto keep = [kind = request.key,
                     done = request.onSuccess](const IToplistProxy::getImmediateToplistInfo::Results& found) {
    const auto rows = pv::Limit::first(found.toplists, MAX_ROWS, "rows of a ranking");
    RankList list{.entries = {rows.begin(), rows.end()}, .version = found.version};
    // With 5000 rows kept, rank 6000 finds no row and takes the branch below; rank 0 leaves `mine`
    // empty.
    if (const RankEntry* mine = list.at(found.rank))
      list.mine = *mine;
    else if (found.rank > 0)
      list.mine = RankEntry{.rank = found.rank};  // his row is behind those that were sent
    // Stored before the callback, so that the requester can already read the ranking from the
    // cache.
    Cache::rankCache().setRankList(kind, list);
    done(list);
  };
  Proxy::invoke(IToplistProxy::getImmediateToplistInfo{.toplistCode = Define::number(request.key)},
                {.onSuccess = owned(keep), .isSilent = true});
}
