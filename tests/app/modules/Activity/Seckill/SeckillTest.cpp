/*
 * Plays a timed sale from the client's side, tapping the window as a player would, and then checks
 * the requests that reached the server, the role's money and bag, and what is on the screen. Stock
 * counts are pushed by hand in the order of the slots, so the third number belongs to the slot
 * that is open at eight. Changes to the sale's data come before the window is opened or the role
 * joins. The second suite name shares the fixture and takes screenshots.
 */
#include "ActivityTest.h"
#include "app/managers/ModuleManager.h"
#include "engine/core/Clock.h"
#include "schema/remote/command.h"
#include "schema/remote/gamemsgex.h"
#include "schema/remote/interactive.h"
#include "schema/remote/player.h"

using namespace standin;
using Define::PropertyIndex;
using Proto::Command::EGateCommand;
using Proto::Game::IInteractiveProxy;
using Proto::Game::IPlayerProxy;
using Proto::Game::STimeLimitBuyInfos;

namespace {

constexpr int SALE = 2033, GEM = 25160;

/// It is eight in the morning: the third slot sells gems for 90, and the next one opens at nine.
struct FlashSale : ActivityTest {
  std::size_t purchases() { return server().received.all<IInteractiveProxy::buyTimeLimitBuyItem>().size(); }
  std::size_t questions() {
    return static_cast<std::size_t>(
        std::ranges::count(server().received.all<IPlayerProxy::getActiveInfo>(), SALE,
                           [](const auto& question) { return question.activeCode; }));
  }
  // Stands in for the message that follows other players' purchases. The numbers go by position,
  // and an empty list is allowed.
  void pushLeft(std::initializer_list<int> numbers) {
    STimeLimitBuyInfos stocks;
    for (const int left : numbers) stocks.timeLimitBuyInfos.push_back({.leftNum = left});
    role().push(EGateCommand::ECmdGateTimeLimitBuyPushInfo, stocks);
    wait();
  }
};
using FlashSaleScreens = FlashSale;

}  // namespace

TEST_F(FlashSale, APurchaseIsPaidAndArrives) {
  enterGame();
  give(role(), {ingots(200)});
  openActivity(SALE);
  tap("抢购");
  wait();
  // Slots count from zero, so the third is 2. One purchase costs 90 of the 200 ingots, which
  // leaves 110, and brings two gems.
  EXPECT_EQ(server().last<IInteractiveProxy::buyTimeLimitBuyItem>().index, 2);
  EXPECT_EQ(getProperty(role(), PropertyIndex::P_YB), 110);
  EXPECT_EQ(bagOf(role()).count(GEM), 2);
}

TEST_F(FlashSale, ARefusedPurchaseCanBeTriedAgain) {
  enterGame();
  openActivity(SALE);
  // No ingots were given, so the server refuses. The count rises from 1 to 2 because the button
  // must send a new request after a refusal. The pause keeps the two notices apart.
  for (const std::size_t tries : {1, 2}) {
    tap("抢购");
    waitFor("元宝不足");
    EXPECT_EQ(purchases(), tries);
    wait(5);
  }
  EXPECT_EQ(bagOf(role()).count(GEM), 0);
}

TEST_F(FlashSale, WhatOthersBuyLeavesTheRowWhereItIs) {
  enterGame();
  openActivity(SALE);
  // The list is dragged 400 to the left first, since a rebuilt list that jumps back to its start
  // would go unnoticed if it had never moved.
  drag({600, 700}, {200, 700});
  const pv::Rect card = find("洗髓丹")->screenRect();
  pushLeft({60, 120, 99});
  EXPECT_EQ(find("洗髓丹")->screenRect(), card);
}

TEST_F(FlashSale, MovesOnWhenASlotEnds) {
  enterGame();
  // The clock now shows 8:59:50, and the wait of 12 seconds below ends at 9:00:02, just past the
  // change of slots.
  skipTime(3600 - 10);
  openActivity(SALE);
  const std::size_t before = questions();
  EXPECT_FALSE(has("洗髓丹/../buy"));
  wait(12);
  EXPECT_EQ(questions(), before + 1);
  EXPECT_TRUE(has("洗髓丹/../buy"));
  EXPECT_FALSE(has("三品赤砂石/../buy"));
}

TEST_F(FlashSale, AFingerOnItsWayDoesNotBuyTheNextOffer) {
  enterGame();
  give(role(), {ingots(999)});
  skipTime(3600 - 10);
  openActivity(SALE);
  pushLeft({60, 120, 99});
  const pv::Rect buy = find("抢购")->screenRect();
  waitFor("洗髓丹/../buy");
  run(0.1);
  // The first tap lands where the old button was, a tenth of a second after the new offer appears,
  // and must send nothing. After a wait the same tap buys.
  for (const std::size_t bought : {0, 1}) {
    tap(pv::Point{buy.x + buy.width / 2, buy.y + buy.height / 2});
    wait();
    EXPECT_EQ(purchases(), bought);
  }
}

TEST_F(FlashSale, AsksOnlyOnceAfterTheEndOfTheLastSlot) {
  enterGame();
  Activity& sale = activity(SALE);
  sale.endDt = pv::Clock::now() + 10;
  // Code and number are strings here and the price is no number at all, so the window has to show
  // the price as it stands. The empty stock list makes it fall back on the amount, 7.
  sale.showContent.set("viewData", *pv::jsonDecode(R"({"data": [{"begin_dt": "2020-01-01 07:00:00",
      "code": "25160", "num": "2", "price": "九十", "disCount": 25, "amount": 7}]})"));
  pushActivity(role(), sale);
  openActivity(SALE);
  pushLeft({});
  EXPECT_TRUE(has("剩余7份"));
  EXPECT_TRUE(has("九十"));
  const std::size_t before = questions();
  wait(10);
  // Stock pushes that arrive after the end must not set off further questions.
  for (int round = 0; round < 3; ++round) pushLeft({3});
  wait(3);
  EXPECT_EQ(questions(), before + 1);
  EXPECT_TRUE(has("九十"));
}

TEST_F(FlashSale, ASoldOutSlotGivesWayToTheNext) {
  enterGame();
  openActivity(SALE);
  // The third slot is sold out an hour early. The fourth is marked as the current one, yet it
  // cannot be bought before nine.
  pushLeft({0, 0, 0, 150});
  EXPECT_FALSE(has("抢购"));
  EXPECT_TRUE(has("三品赤砂石/../上一场"));
  EXPECT_TRUE(has("洗髓丹/../敬请期待"));
  EXPECT_TRUE(has("洗髓丹/../now"));
}

TEST_F(FlashSale, TheServerSellsNoMoreThanItHas) {
  activity(SALE).showContent = *pv::jsonDecode(R"({"template": 46, "viewData": {"data":
      [{"begin_dt": "2020-01-01 07:59:59", "code": 25160, "num": 1, "price": 1, "amount": 2},
       {"begin_dt": "2020-01-01 20:00:00", "code": 25160, "num": 1, "price": 1, "amount": 2}]}})");
  OtherPlayer& stone = join("石头");
  give(stone.role(), {ingots(10)});
  const auto buy = [&](int index) {
    try {
      stone.call(IInteractiveProxy::buyTimeLimitBuyItem{.index = index});
      return true;
    } catch (const Refusal&) {
      return false;
    }
  };
  // Index -1 and 2 lie outside the two slots, and slot 1 opens at 20:00. These refusals cost
  // nothing: of 10 ingots, the two sales at 1 leave 8.
  for (const int index : {-1, 1, 2}) EXPECT_FALSE(buy(index)) << index;
  EXPECT_TRUE(buy(0) && buy(0));
  EXPECT_FALSE(buy(0));
  EXPECT_EQ(getProperty(stone.role(), PropertyIndex::P_YB), 8);
  EXPECT_EQ(stone.last<STimeLimitBuyInfos>().timeLimitBuyInfos.at(0).buyPlayers.at(0).name, "石头");
}

TEST_F(FlashSaleScreens, States) {
  enterGame(demoRole());
  openActivity(SALE);
  pushLeft({0, 0, 0, 150});
  shoot("activity/flash_sale_postponed");
  skipTime(86400 * 4);
  wait(1);
  pushLeft({0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0});
  shoot("activity/flash_sale_sold_out");
  ModuleManager::close(ModuleType::ACTIVITY);
  pv::Json slots;
  // The dates run from the 10th, one day further for each slot, so that none has begun when the
  // window is opened again.
  for (const pv::Json& slot : activity(SALE).viewData()["data"].list())
    slots.add(pv::Json(slot).set("begin_dt", "2020-01-" + std::to_string(10 + slots.size()) + " 20:00:00"));
  activity(SALE).showContent.set("viewData", pv::Json().set("data", slots));
  pushActivity(role(), activity(SALE));
  wait();
  openActivity(SALE);
  shoot("activity/flash_sale_waiting");
}
