/*
 * Checks the rank lists by asking for them through the event dispatcher and reading the answers
 * from the rank cache. The fixture makes the round trip: it dispatches the request for a kind,
 * waits, then hands out the cached list. One test walks through thirteen kinds as the demo role,
 * the other calls the server's toplist proxy directly with a code far out of range.
 */
#include "GameTest.h"
#include "app/modules/Rank/RankCache.h"
#include "app/modules/Rank/RankEvents.h"
#include "schema/remote/toplist.h"

namespace {

struct Rankings : GameTest {
  const RankList& fetch(RankKind kind) {
    EventDispatcher::dispatchEvent(EventType::RANK_GET_RANK_DATA_RES, {.key = kind});
    wait();
    return *Cache::rankCache().getRandDataByKey(kind);
  }
};

}  // namespace

TEST_F(Rankings, EachKindListsThePeopleInOrder) {
  enterGame(demoRole());
  const std::string me = role().name();
  using enum RankKind;
  for (const RankKind kind : {RANK_POWER, RANK_LEVEL, RANK_GUILD, RANK_MOUNT, RANK_PET_LIGHT,
                              RANK_WEAPON_STAGE, RANK_WING_STAGE, RANK_FOOT_STAGE, RANK_LIGHT_STAGE,
                              RANK_HALO_STAGE, RANK_PET_STAGE, RANK_SEND_FLOWER, RANK_REC_FLOWER}) {
    SCOPED_TRACE(Define::number(kind));
    const RankList& list = fetch(kind);
    // The size is asserted first because at(2) is dereferenced below. Ranks count from 1, so at(2)
    // is the runner-up.
    ASSERT_GE(list.entries.size(), kind == RANK_GUILD ? 2u : 15u);
    EXPECT_TRUE(std::ranges::is_sorted(list.entries, std::greater(), &RankEntry::valueOne));
    EXPECT_EQ(list.at(2)->rank, 2);
  }
  EXPECT_TRUE(
      std::ranges::is_sorted(fetch(RankKind::RANK_WING_STAGE).entries, std::greater(), &RankEntry::valueTwo))
      << "the power of the wings grows with them";
  const RankList& levels = fetch(RankKind::RANK_LEVEL);
  ASSERT_TRUE(levels.mine);
  EXPECT_EQ(levels.mine->ownerName, me);
  // The player's own rank leads back to a row of the same list, whose value is the level, 40.
  EXPECT_EQ(levels.at(levels.mine->rank)->valueOne, 40);
  EXPECT_FALSE(fetch(RankKind::RANK_WING_STAGE).mine) << "the player has no wings";
}

TEST_F(Rankings, AnUnknownKindDoesNoHarm) {
  const auto list =
      join("石头").call(Proto::Game::IToplistProxy::getImmediateToplistInfo{.toplistCode = INT_MAX});
  EXPECT_EQ(list.rank, 0);
}
