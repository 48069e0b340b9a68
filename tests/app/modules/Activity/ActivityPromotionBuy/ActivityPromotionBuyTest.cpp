/*
 * Covers two shops with special offers: one limits the pieces per player, the other shares a stock
 * among all. Purchases go from the tile through a keypad to one common request, and the cases
 * compare that request, the bag and the balance. Other players buy by calling the server directly,
 * which shows how an open page copes with news, and the same way is used to check that the server
 * enforces the rules without help from the page.
 */
#include "ActivityTest.h"
#include "app/modules/Player/PlayerCache.h"
#include "engine/scene/Touch.h"
#include "rules/Formations.h"
#include "schema/remote/panicbuy.h"

using namespace standin;
using Proto::Game::IPanicBuyProxy;

namespace {

constexpr int SALE = 2024, SHOP = 2025, SPENDING = 2001;
constexpr int PEONY = 30430003, SWORD = 21012;

struct PromotionBuy : ActivityTest {
  // The client's own view of the money, so it also proves that the payment was pushed back.
  static std::int64_t balance() { return Cache::playerCache().getMoney().diamond; }
};
using PromotionBuyScreens = PromotionBuy;

}  // namespace

TEST_F(PromotionBuy, ChargesThePriceOfTheTileForEachPieceUpToTheLimit) {
  give(role(), {ingots(200)});
  enterGame();
  openActivity(SALE);
  EXPECT_TRUE(has("限购：20") && has("原价：10") && has("现价：5"));
  const std::int64_t before = balance();
  tap("红芍药/../buy");
  tap("keypad/3");
  tap("keypad/../buy");
  wait();
  const auto ask = server().last<IPanicBuyProxy::buyNewPromotionAndShopItem>();
  EXPECT_EQ(ask.type, SALE);
  EXPECT_EQ(ask.itemCode, PEONY);
  EXPECT_EQ(ask.itemNum, 3);
  EXPECT_EQ(bagOf(role()).count(PEONY), 3);
  // Three pieces at the reduced price of 5, not at the original 10; the limit falls from 20 to 17.
  EXPECT_EQ(balance(), before - 15);
  EXPECT_TRUE(has("限购：17"));
  EXPECT_FALSE(has("keypad"));
}

TEST_F(PromotionBuy, SaysWhatAPlayerCannotPay) {
  // The sword is offered from level 35, so without this there would be no tile to tap.
  raiseToLevel(role(), 35);
  enterGame();
  openActivity(SHOP);
  tap("落霞剑/../buy");
  tap("keypad/../buy");
  EXPECT_TRUE(has("元宝不足"));
  wait();
  // The client refuses by itself: no request may leave it.
  EXPECT_TRUE(server().received.all<IPanicBuyProxy::buyNewPromotionAndShopItem>().empty());
}

TEST_F(PromotionBuy, OffersOnlyWhatIsOfUseToTheRole) {
  constexpr int WATER_FORMATION = 3;
  const auto offers = [this](const char* item) {
    wait();
    return has(item);
  };
  enterGame();
  openActivity(SHOP);
  EXPECT_TRUE(offers("老山参") && !offers("回汀阵图") && !offers("落霞剑"));
  raiseToLevel(role(), 20);
  openActivity(SHOP);
  EXPECT_TRUE(offers("老山参") && offers("回汀阵图") && !offers("落霞剑"));
  // Once the formation is known its chart is of no use, so the offer goes although the level still
  // fits.
  teachFormation(role(), WATER_FORMATION);
  openActivity(SHOP);
  EXPECT_FALSE(offers("回汀阵图"));
}

/// The stock is one for all, and a page that is open follows it.
TEST_F(PromotionBuy, ASoldOutArticleCannotBeBought) {
  raiseToLevel(role(), 35);
  enterGame();
  openActivity(SHOP);
  EXPECT_TRUE(has("剩余：8"));
  // Eight different buyers are needed for the stock of 8, as the server refuses two swords in one
  // request.
  for (int buyer = 1; buyer <= 8; ++buyer) {
    OtherPlayer& other = join("买家" + std::to_string(buyer));
    raiseToLevel(other.role(), 35);
    give(other.role(), {ingots(1000)});
    other.call(IPanicBuyProxy::buyNewPromotionAndShopItem{.type = SHOP, .itemCode = SWORD, .itemNum = 1});
  }
  wait();
  EXPECT_TRUE(has("剩余：0"));
  tap("落霞剑/../buy");
  EXPECT_FALSE(has("keypad"));
}

TEST_F(PromotionBuy, ATapCountsThoughSomebodyElseBuysMeanwhile) {
  raiseToLevel(role(), 35);
  enterGame();
  openActivity(SHOP);
  OtherPlayer& other = join("买家");
  raiseToLevel(other.role(), 35);
  give(other.role(), {ingots(1000)});
  const pv::Rect button = find("落霞剑/../buy")->screenRect();
  const pv::Point middle{button.x + button.width / 2, button.y + button.height / 2};
  // The press and the release are sent apart so that the purchase of the other player falls
  // between them. If the update replaced the button, the press would be lost and no keypad would
  // open.
  pv::TouchDispatch::down(0, middle);
  other.call(IPanicBuyProxy::buyNewPromotionAndShopItem{.type = SHOP, .itemCode = SWORD, .itemNum = 1});
  waitFor("剩余：7");
  pv::TouchDispatch::up(0, middle);
  EXPECT_TRUE(has("keypad"));
}

TEST_F(PromotionBuy, WhatOthersBuyDoesNotTurnThePage) {
  enterGame();
  openActivity(SALE);
  const auto place = [this] { return find("洗髓丹/../buy")->screenRect(); };
  // Scrolls the page away from its start; an update that rebuilt the list would jump back and move
  // the button.
  drag({600, 500}, {200, 500});
  wait(1);
  const pv::Rect before = place();
  OtherPlayer& other = join("买家");
  give(other.role(), {ingots(10)});
  other.call(IPanicBuyProxy::buyNewPromotionAndShopItem{.type = SALE, .itemCode = PEONY, .itemNum = 1});
  wait(1);
  EXPECT_EQ(place(), before);
}

TEST_F(PromotionBuy, TheServerRefusesWhatIsNotOnOffer) {
  OtherPlayer& stone = join("石头");
  // Plenty of money, so that no refusal below can come from the price.
  give(stone.role(), {ingots(10000)});
  EXPECT_THROW(stone.call(IPanicBuyProxy::buyNewPromotionAndShopItem{SHOP, SWORD, 1}), Refusal) << "level 35";
  raiseToLevel(stone.role(), 35);
  // Zero, negative and too many pieces, an article from the other shop, an activity that is no
  // shop, and an unknown one.
  const IPanicBuyProxy::buyNewPromotionAndShopItem asks[] = {{SHOP, SWORD, 0},     {SHOP, SWORD, -1},
                                                             {SHOP, SWORD, 2},     {SHOP, PEONY, 1},
                                                             {SPENDING, PEONY, 1}, {0, SWORD, 1}};
  for (const auto& ask : asks) EXPECT_THROW(stone.call(ask), Refusal) << ask.type << " " << ask.itemNum;
  EXPECT_EQ(bagOf(stone.role()).count(SWORD), 0);
}

TEST_F(PromotionBuyScreens, Purchase) {
  enterGame(demoRole());
  openActivity(SALE);
  tap("红芍药/../buy");
  wait();
  shoot("activity/promotion_purchase");
}
