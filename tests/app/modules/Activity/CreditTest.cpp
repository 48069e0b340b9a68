/*
 * Checks that credit owned before the entry shows no gain, while later gains do.
 */
#include "ActivityTest.h"
#include "app/modules/Player/PlayerCache.h"
#include "rules/activity/Credit.h"
#include "schema/remote/gamedef.h"

using Credit = ActivityTest;

TEST_F(Credit, IsNoGainAtTheEntryAndCanRunOut) {
  standin::changeCredit(role(), 30);
  enterGame();
  const auto balance = [] {
    return Cache::playerCache().getMoneyByUnit(Proto::Public::EPriceUnit::EPriceUnitCredit);
  };
  EXPECT_EQ(balance(), 30);
  EXPECT_FALSE(has("获得30信誉"));
  standin::changeCredit(role(), 12);
  waitFor("获得12信誉");
  // 30 + 12 = 42, so taking 43 is refused and leaves the balance whole.
  EXPECT_THROW(standin::changeCredit(role(), -43), standin::Refusal);
  EXPECT_EQ(balance(), 42);
}
