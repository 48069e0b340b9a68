/*
 * Covers the limited sale of activity 2037, where a purchase has to pass the player's VIP level, a
 * question and the stock shared by the whole server. `sevRec` carries that stock as the level and
 * the number sold, so "1,30#" shows as 30 of 50. Purchases of others reach the open page as new
 * progress.
 */
#include "ActivityTest.h"
#include "engine/scene/Touch.h"
#include "rules/dungeon/Dungeons.h"
#include "schema/remote/player.h"

using namespace standin;
using Proto::Game::IPlayerProxy;

namespace {

constexpr int SALE = 2037;

struct VipSale : ActivityTest {
  std::size_t purchases() { return server().received.all<IPlayerProxy::getActiveReward>().size(); }
};

}  // namespace

TEST_F(VipSale, SellsToVipsOfTheLevelAfterAQuestion) {
  give(role(), {ingots(100)});
  enterGame();
  openActivity(SALE);
  EXPECT_TRUE(has("成为贵宾[1]"));
  setVipLevel(role(), 1);
  wait();
  // The first pack can be bought now, so the first button of this kind belongs to a pack of a
  // higher level.
  EXPECT_TRUE(has("等级不足[1]"));
  EXPECT_TRUE(has("全服已售 17/50"));
  tap("购买");
  waitFor("花40元宝，买下贵宾1级特惠吗？");
  // The question alone must not send anything.
  EXPECT_EQ(purchases(), 0u);
  tap("yes");
  wait();
  EXPECT_EQ(server().last<IPlayerProxy::getActiveReward>().jsonStr, R"({"condt":1,"totalNum":1})");
  EXPECT_EQ(getProperty(role(), PropActor::P_YB), 60);
  EXPECT_TRUE(has("已买 1/2"));
  EXPECT_TRUE(has("全服已售 18/50"));
}

TEST_F(VipSale, WhatOthersBuyDoesNotTakeTheButtonFromUnderAFinger) {
  setVipLevel(role(), 1);
  enterGame();
  openActivity(SALE);
  const pv::Rect button = find("购买")->screenRect();
  const pv::Point finger{button.x + button.width / 2, button.y + button.height / 2};
  input([&] { pv::TouchDispatch::down(0, finger); });
  // Stands for a purchase by someone else while the finger is down. If the page built its button
  // anew here, lifting the finger would no longer count as a tap.
  setProgress(role(), activity(SALE), progressOf(role(), activity(SALE)).set("sevRec", "1,30#"));
  wait();
  EXPECT_TRUE(has("全服已售 30/50"));
  input([&] { pv::TouchDispatch::up(0, finger); });
  EXPECT_TRUE(has("花40元宝，买下贵宾1级特惠吗？"));
}

TEST_F(VipSale, TheLastPackGoesToTheFirstBuyer) {
  setVipLevel(role(), 1);
  activity(SALE).progress.set("sevRec", "1,49#");
  enterGame();
  openActivity(SALE);
  EXPECT_TRUE(has("购买"));
  OtherPlayer& stone = join("石头");
  setVipLevel(stone.role(), 1);
  // Enough for two packs at 40, and a player may buy two. The second purchase can therefore fail
  // for want of stock alone, and the 40 left over show that it was not charged.
  give(stone.role(), {ingots(80)});
  const IPlayerProxy::getActiveReward purchase{.activeCode = SALE, .jsonStr = R"({"condt":1,"totalNum":1})"};
  stone.call(purchase);
  wait();
  EXPECT_FALSE(has("购买"));
  EXPECT_TRUE(has("全服已售 50/50"));
  EXPECT_THROW(stone.call(purchase), Refusal);
  EXPECT_EQ(getProperty(stone.role(), PropActor::P_YB), 40);
}
