/*
 * Pays ingots for a larger amount of bound ones, with a limited number of tries. The tests compare
 * the role's balances and the requests around the taps; coins flying over the effect layer tell
 * whether a tap was accepted.
 */
#include "ActivityTest.h"
#include "app/managers/LayerManager.h"
#include "schema/remote/player.h"

using namespace standin;
using GoldHand = ActivityTest;

namespace {

constexpr int GOLD_HAND = 3143;

std::size_t flyingCoins() { return LayerManager::layers().effectLayer->getChildren().size(); }

}  // namespace

TEST_F(GoldHand, TurnsIngotsIntoMoreBoundOnes) {
  give(role(), {ingots(30)});
  enterGame();
  openActivity(GOLD_HAND);
  EXPECT_TRUE(has("还能点5次"));
  const auto bound = getProperty(role(), PropActor::P_BIND_YB);
  tap("点一点");
  // Short enough for the 10 coins to be still in flight. One tap costs 20 of the 30 ingots and
  // pays 20 x 3 = 60 bound ones.
  wait(0.1);
  EXPECT_EQ(flyingCoins(), 10u);
  EXPECT_EQ(getProperty(role(), PropActor::P_YB), 10);
  EXPECT_EQ(getProperty(role(), PropActor::P_BIND_YB), bound + 60);
  EXPECT_TRUE(has("还能点4次"));
  const auto page = Cache::activityCache().getActivityById(activity(GOLD_HAND).id);
  EXPECT_FALSE(page->canGet()) << "no dot leads to what costs ingots";
  // Lets the first coins leave the layer, or they would be counted after the refused tap.
  wait(3);
  tap("点一点");
  wait(0.1);
  EXPECT_EQ(flyingCoins(), 0u) << "too few ingots";
  EXPECT_TRUE(has("元宝不足"));

  setProgress(role(), activity(GOLD_HAND), pv::Json().set("num", 5));
  wait();
  const auto claims = server().received.all<Proto::Game::IPlayerProxy::getActiveReward>().size();
  tap("点一点");
  EXPECT_TRUE(has("点金的次数用完了"));
  EXPECT_EQ(server().received.all<Proto::Game::IPlayerProxy::getActiveReward>().size(), claims);
}

TEST_F(GoldHand, ItsMultipleMayBeAFraction) {
  pv::Json rules = activity(GOLD_HAND).viewData();
  // 5 x 1.5 = 7.5 is paid as 7, so the fraction is cut off.
  activity(GOLD_HAND).showContent.set("viewData", rules.set("cost", 5).set("times", 1.5));
  give(role(), {ingots(5)});
  enterGame();
  openActivity(GOLD_HAND);
  EXPECT_TRUE(has("1.5倍"));
  const auto bound = getProperty(role(), PropActor::P_BIND_YB);
  press("点一点");
  EXPECT_EQ(getProperty(role(), PropActor::P_BIND_YB), bound + 7);
}

TEST_F(GoldHand, EachOfSeveralQuickTapsCounts) {
  give(role(), {ingots(80)});
  enterGame();
  openActivity(GOLD_HAND);
  // No wait between taps: 80 ingots pay for exactly four at 20, and each must send its own
  // request.
  for (int touch = 0; touch < 4; ++touch) tap("点一点");
  wait();
  EXPECT_EQ(server().received.all<Proto::Game::IPlayerProxy::getActiveReward>().size(), 4u);
  EXPECT_TRUE(has("还能点1次"));
}
