/*
 * Tests the sale of looks, from the tab that appears at level 30 to the power a worn look gives.
 * The page draws its tiles from the activity's configuration or from a pushed offer, and a tap
 * leads through a question to the request. Some cases go past the page to the server's rules,
 * since the level has to hold there as well.
 */
#include "ActivityTest.h"
#include "app/gamebase/mvc/Feature.h"
#include "app/managers/ModuleManager.h"
#include "app/modules/Activity/ActivityPromotionBuyShape/ActivityPromotionBuyShapeCache.h"
#include "config/Attrs.h"
#include "config/Items.h"
#include "rules/Equipment.h"
#include "schema/remote/command.h"
#include "schema/remote/gamemsg.h"
#include "schema/remote/panicbuy.h"

using namespace standin;
using Proto::Command::EPublicCommand;
using Proto::Game::IPanicBuyProxy;
using Proto::Game::SNewPromotionBuyItemsMsg;

namespace {

constexpr int LOOKS = 2026, ROBE = 12101001, BLADE = 12011001, PET = 30111363;

struct PromotionBuyShape : ActivityTest {
  std::size_t purchases() {
    return server().received.all<IPanicBuyProxy::buyNewPromotionAndShopItem>().size();
  }
  void push(const SNewPromotionBuyItemsMsg& offer) {
    role().push(EPublicCommand::ECmdPublicPromotionBuyShopNewShape, offer);
    wait(0.1);
  }
};
using PromotionBuyShapeScreens = PromotionBuyShape;

}  // namespace

TEST_F(PromotionBuyShape, LooksAreOfferedAndSoldOnlyToThoseWhoCanWearThem) {
  constexpr int SALE = 2024;  // a tab of the same window
  raiseToLevel(role(), 29);
  enterGame();
  openActivity(SALE);
  EXPECT_FALSE(has("华裳特卖"));
  // The window is closed and opened again so that its tabs are chosen anew for level 30.
  ModuleManager::close(ModuleType::ACTIVITY);
  raiseToLevel(role(), 30);
  wait();
  openActivity(SALE);
  EXPECT_TRUE(has("华裳特卖"));

  OtherPlayer& stone = join("石头");
  give(stone.role(), {ingots(1000)});
  raiseToLevel(stone.role(), 29);
  // One level too low: the server refuses as well, and the 1000 ingots stay untouched.
  EXPECT_THROW(stone.call(IPanicBuyProxy::buyNewPromotionAndShopItem{LOOKS, ROBE, 1}), Refusal);
  EXPECT_EQ(stone.role().actor.YB, 1000);
}

TEST_F(PromotionBuyShape, AConfirmedPurchaseIsPaidOnce) {
  give(role(), {ingots(1000)});
  raiseToLevel(role(), 30);
  enterGame();
  openActivity(LOOKS);
  tap("立即购买[3]");
  tap("取消");
  // A cancelled question must not have sent anything.
  EXPECT_EQ(purchases(), 0u);
  tap("立即购买[3]");
  EXPECT_TRUE(has("花880元宝，买下这件外观吗？"));
  tap("购买");
  wait();
  EXPECT_EQ(purchases(), 1u);
  EXPECT_EQ(bagOf(role()).count(ROBE), 1);
  waitFor("获得" + rowOf(ROBE).name + "×1");
  // The stock is counted for all: one of 30 is gone.
  EXPECT_TRUE(has("限30人 余29件"));
  // The same look cannot be bought twice, and this is said without a question.
  tap("立即购买[3]");
  waitFor("现在不能购买");

  tap("立即购买[1]");  // more than is left
  // After 880 of 1000 ingots, 120 are left; the purchase is refused and the bag gets nothing.
  tap("购买");
  waitFor("元宝不足");
  EXPECT_EQ(bagOf(role()).count(BLADE), 0);
}

TEST_F(PromotionBuyShape, EachLookIsWornAndWorthThePowerThatItsTileNames) {
  constexpr int TILE_POWER = 1200;
  for (const int look : {BLADE, 12020001, 12031001, 12041001, ROBE}) {
    // A new role for each look, so that nothing worn before adds to the difference.
    Role& buyer = newRole(rowOf(look).name);
    raiseToLevel(buyer, 30);
    const std::int64_t before = buyer.actor.fightValue;
    give(buyer, {item(look)});
    // The look was given last, so it is the last stack in the bag.
    wear(buyer, bagOf(buyer).stacks.back().baseData.guid);
    // Wearing may bring more than the tile promises, but never less; the attributes alone must
    // give exactly the 1200.
    EXPECT_GE(buyer.actor.fightValue - before, TILE_POWER) << buyer.name();
    EXPECT_EQ(propCfgsReader::getPower(rowOf(look).attrs), TILE_POWER)
        << "in the tooltip of " << buyer.name();
  }
}

TEST_F(PromotionBuyShape, TilesFollowTheirPlaceInTheOffer) {
  activity(LOOKS).showContent.set("viewData", {});
  raiseToLevel(role(), 30);
  enterGame();
  // The cache is static and was filled on entering, so it is emptied before the page opens without
  // tiles.
  Cache::promotionBuyShapeCache() = {};
  openActivity(LOOKS);
  EXPECT_FALSE(has("立即购买"));
  // The unknown article gets no tile but keeps its index. The amounts sent next prove it: 9
  // belongs to the robe at index 2, while the 7 at index 0 must not slip to the tile of the pet.
  SNewPromotionBuyItemsMsg offer{.Items = {{.itemCode = 1, .totalNum = 1},  // unknown
                                           {.itemCode = PET, .canBuy = true, .totalNum = 2},
                                           {.itemCode = ROBE, .canBuy = true, .totalNum = 3}}};
  push(offer);
  EXPECT_TRUE(has("限2人 余0件") && has("限3人 余0件"));
  offer.Items[2].leftAmount = 9;
  offer.Items[0].leftAmount = 7;
  push(offer);
  EXPECT_TRUE(has("限2人 余0件") && has("限3人 余9件"));
  // An empty offer leaves the last one standing.
  push({});
  EXPECT_TRUE(has("限3人 余9件"));
}

TEST_F(PromotionBuyShapeScreens, Window) {
  enterGame(demoRole());
  const auto rows = Features::testRows();
  // Opens the window by the caption of its row in the list of features, as a player would reach
  // it, and not by the code of the activity.
  std::ranges::find(rows, "限时特卖", &Features::TestRow::caption)->open();
  wait(1);
  shoot("activity/promotion_looks_window");
  tap("立即购买[1]");
  wait();
  shoot("activity/promotion_looks_question");
  tap("取消");
  tap("close");
  wait();
  EXPECT_FALSE(has("立即购买"));
}
