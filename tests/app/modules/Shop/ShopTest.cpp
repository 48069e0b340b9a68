// The shops, played by taps against the stand-in's rules.
#include "StoryTest.h"
#include "app/managers/FlowManager.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/Quest/QuestCache.h"
#include "app/modules/Shop/ShopCache.h"
#include "config/Scenes.h"
#include "engine/core/Clock.h"
#include "rules/Quests.h"
#include "rules/scene/Stage.h"

using namespace Protos;
using namespace standin;

namespace {

constexpr int SHOPKEEPER = 618, POTION = 30000301, PASTRY = 20301;

class Shops : public StoryTest {
 protected:
  void openShop() { openShop(role()); }
  void openShop(Role& visitor) {
    enterGame(visitor);
    openDimmedView(UIMap::SHOP_VIEW);
    wait(1);
  }
  /// Opens the confirmation of the goods with that name.
  void choose(const std::string& name) {
    // Finds the cell by its label and steps to the button beside it, so the place of the goods in
    // the grid does not matter.
    press("goods/" + name + "/../btn_buy");
    wait();
  }
  // Counts what arrived at the server, so a press that the client swallowed does not show up here.
  std::size_t sent() { return server().received.all<ClientReqBuyItem>().size(); }
};
using ShopScreens = Shops;

// Leaves the other fields at their defaults, since the sale days alone decide the tests that use
// it.
GoodsRow soldOn(SaleDay first, SaleDay last) {
  GoodsRow goods;
  goods.startTime = first;
  goods.endTime = last;
  return goods;
}

}  // namespace

TEST_F(Shops, TheKeeperBuysTheWholeCatchForItsEstimate) {
  constexpr int CRUCIAN = 27011, PERCH = 27012, WORM = 27003;
  constexpr auto FISH_BAG = Define::EBagType::ipFish;
  const NpcRow& keeper = *scenesReader::findNpcInfo(SHOPKEEPER);
  moveToScene(role(), keeper.scene, keeper.tile() + pv::Point{-1, 2});
  // The worm is no fish: it lies in the same bag to show that the keeper takes the catch and
  // leaves the bait.
  trade(role(), {.give = {item(CRUCIAN, 12), item(PERCH), item(WORM)}, .to = FISH_BAG});
  enterGame();
  wait(2.5);
  const std::uint32_t before = role().actor.coin;
  tapNpc(SHOPKEEPER);
  waitFor("npc_dialog");
  // Twelve crucians at 10 and one perch at 45 make 165, the sum that the message and the chat line
  // name too.
  EXPECT_EQ(role().actor.coin, before + 12 * 10 + 45);
  EXPECT_TRUE(has("鱼获卖了165银币"));
  waitFor("chat_lines/这篓鱼我全收了，165银币，点一点");
  EXPECT_EQ(bagOf(role(), FISH_BAG).count(CRUCIAN) + bagOf(role(), FISH_BAG).count(PERCH), 0);
  EXPECT_EQ(bagOf(role(), FISH_BAG).count(WORM), 1);
}

TEST_F(ShopScreens, TheKeeperSellsWhatWasShownAndTheQuestCountsIt) {
  const NpcRow& keeper = *scenesReader::findNpcInfo(SHOPKEEPER);
  moveToScene(role(), keeper.scene, keeper.tile() + pv::Point{-1, 2});
  skipQuest(role(), 1);
  // The quest has to be open before the purchase, because buying the potion is what moves it to
  // the finishing state checked below.
  acceptQuest(role(), 12);
  give(role(), {coins(500)});
  enterGame();
  wait(2.5);
  tapNpc(SHOPKEEPER);
  waitFor("npc_dialog");
  wait(3);
  shoot("shop/keeper");
  press("headerNode/看看货/..");
  wait(1);
  EXPECT_FALSE(has("tab3") || has("tab4"));  // there are two shops
  shoot("shop/coins");

  choose("金创药");
  // The count starts at 1, so one press makes it 2, and 2 potions at 60 give the total of 120.
  press("btn_add1");
  shoot("shop/confirm");
  EXPECT_EQ(text("txt_total"), "120");
  const std::uint32_t before = role().actor.coin;
  tap("btn_confirm");
  press("btn_confirm");  // a double tap buys once
  EXPECT_EQ(server().last<ClientReqBuyItem>(),
            (ClientReqBuyItem{.storeType = 1, .shopId = 1701, .count = 2}));
  EXPECT_EQ(role().actor.coin, before - 120);
  EXPECT_TRUE(has("买到了金创药×2"));
  EXPECT_EQ(bagOf(role()).count(POTION), 2);
  EXPECT_EQ(Cache::questCache().getQuestState(12), Define::QUEST_STATE_FINISHING);

  // Taking 10 away stops at 0 instead of going below, and confirming a count of 0 sends no
  // request.
  press("btn_sub10");
  press("btn_confirm");
  EXPECT_EQ(sent(), 1u);  // nothing for nothing
  // From 0, three presses make 30 potions, which cost 1800 at 60 apiece. That is more than the
  // role has, so the bag still holds the 2 from before.
  for (int tens = 0; tens < 3; ++tens) press("btn_add10");
  press("btn_confirm");
  EXPECT_TRUE(has("银币不足"));
  EXPECT_EQ(bagOf(role()).count(POTION), 2);
}

TEST_F(ShopScreens, LimitsHoldForOneAndForAll) {
  give(role(), {coins(100000), ingots(1000)});
  openShop();
  OtherPlayer& stone = join("石头");
  raiseToLevel(stone.role(), 5);
  give(stone.role(), {coins(100000)});
  // The pastry may be bought 5 times by each role, while the caps come from a stock of 60 shared
  // by the whole server.
  EXPECT_TRUE(has("购买(5)") && has("全服剩60件"));
  choose("纸包点心");
  // 1 + 10 would be 11, but the personal limit cuts the count to 5.
  press("btn_add10");
  EXPECT_EQ(text("txt_count"), "5");
  shoot("shop/confirm_limited");
  press("btn_confirm");
  wait(1);
  // The first purchase used up the limit, so repeating it must be refused and leave 5 in the bag.
  press("btn_confirm");
  EXPECT_TRUE(has("超过了每人限购的数量"));
  EXPECT_EQ(bagOf(role()).count(PASTRY), 5);
  press("back[2]/close");
  wait(4);
  EXPECT_TRUE(has("已买完"));
  // The other player's limit is his own: he still gets his 5 after this role has bought out its
  // share.
  stone.send(ClientReqBuyItem{.storeType = 1, .shopId = 1703, .count = 5});
  EXPECT_EQ(bagOf(stone.role()).count(PASTRY), 5);

  // The helmets are for everybody.
  stone.send(ClientReqBuyItem{.storeType = 1, .shopId = 1704, .count = 10});
  wait();
  // 60 - 10 = 50. The view is open meanwhile, so the purchase of another player has to reach it
  // without reopening.
  EXPECT_TRUE(has("全服剩50件"));
  shoot("shop/limits");
  choose("竹壳小帽");
  const struct {
    const char *button, *count;
  } steps[] = {{"btn_add10", "11"}, {"btn_add10", "21"}, {"btn_add10", "31"}, {"btn_add10", "41"},
               {"btn_add10", "50"}, {"btn_add1", "50"},  {"btn_sub1", "49"},  {"btn_sub10", "39"},
               {"btn_sub10", "29"}, {"btn_sub10", "19"}, {"btn_sub10", "9"},  {"btn_sub10", "0"},
               {"btn_sub1", "0"}};
  for (const auto& [button, count] : steps) {
    // Checked before the tap: a button must look disabled exactly when tapping it would leave the
    // count as it is. At 41 btn_add10 is still enabled, since it can move to 50, whereas at 50
    // btn_add1 is not.
    EXPECT_EQ(find(button)->isDiscolored(), text("txt_count") == count) << button;
    tap(button);
    EXPECT_EQ(text("txt_count"), count);
  }

  // Held so that the test can come back to this very role after playing another.
  Role& first = role();
  const auto enterShopAs = [this](Role& next) {
    FlowManager::backToLogin();
    openShop(next);
  };
  enterShopAs(newRole("乙"));
  // The personal limit starts afresh for a new role, but the shared stock does not. Going back to
  // the first role shows that its limit was kept.
  EXPECT_TRUE(has("购买(5)") && has("全服剩50件"));
  enterShopAs(first);
  EXPECT_TRUE(has("已买完"));
}

TEST_F(ShopScreens, NobodyPaysForBootsThatHeCannotWearYet) {
  constexpr int BOOTS = 21150;
  // One level below the 6 that the boots need.
  raiseToLevel(role(), 5);
  give(role(), {coins(500)});
  openShop();
  choose("芦编草鞋");
  press("btn_confirm");
  EXPECT_TRUE(has("6级才能穿戴，到时再来买"));
  shoot("shop/too_early");
  EXPECT_EQ(bagOf(role()).count(BOOTS), 0);
}

TEST_F(ShopScreens, ASaleMayEndWhileItsWindowIsOpen) {
  writeTable("stores/test.json",
             R"([{"id": 3, "shopName": "花市", "goods": [
      {"id": 1, "itemId": 30430003, "itemName": "红芍药", "moneyType": 4, "moneyCount": 9, "discountFlag": 1,
       "discountRate": 0.9, "startTime": [2020, 1, 1], "endTime": [2030, 12, 31]},
      {"id": 2, "itemId": 30130001, "itemName": "传音螺", "moneyType": 4, "moneyCount": 5}]}])");
  // The last day counts in full, so the sale ends at midnight after December 31. From the 29th at
  // 18:30 that leaves 2 days and 5.5 hours, shown as 2 days and 5 hours.
  pv::Clock::setByHand("2030-12-29 18:30:00", "UTC");
  give(role(), {ingots(100)});
  openShop();
  press("tab3");
  EXPECT_TRUE(has("限时2天5小时"));
  shoot("shop/ingots");
  choose("红芍药");
  // Moves the clock to January 1 while the confirmation is open. The offer leaves the grid behind
  // it, yet the confirm button can still be pressed.
  skipTime(3 * 24 * 60 * 60);
  wait();
  EXPECT_FALSE(has("goods/红芍药"));
  // Stands for a server that notices the end of the sale: it announces the change of the shop
  // first, then refuses. The 100 ingots must remain untouched.
  server().replace([](Role& buyer, const ClientReqBuyItem&) -> ServerRepBuyItem {
    buyer.send(ServerrepShopChange{});
    refuse("这件商品已经下架了");
  });
  press("btn_confirm");
  EXPECT_TRUE(has("这件商品已经下架了"));
  EXPECT_EQ(role().actor.YB, 100u);
  press("back[2]/close");
  EXPECT_TRUE(has("goods/传音螺") && !has("goods/红芍药"));
  press("goods/传音螺/../icon");
  EXPECT_TRUE(has("title_text"));
}

TEST_F(ShopScreens, AFingerOpensNoOtherOfferWhenASaleEnds) {
  writeTable("stores/test.json",
             R"([{"id": 3, "shopName": "花市", "goods": [
      {"id": 1, "itemId": 30430003, "itemName": "红芍药", "startTime": [2020, 1, 1], "endTime": [2030, 12, 31]},
      {"id": 2, "itemId": 30130001, "itemName": "传音螺"}, {"id": 3, "itemId": 30000301, "itemName": "金创药"}]}])");
  pv::Clock::setByHand("2030-12-29 18:30:00", "UTC");
  openShop();
  press("tab3");
  // Keeps the point and not the button, because the cells move up when the first offer goes. The
  // release then falls on whatever lies there by that time.
  const pv::Point finger = middleOf("goods/btn_buy[1]");
  pv::TouchDispatch::down(0, finger);
  skipTime(3 * 24 * 60 * 60);
  server().push(ServerrepShopChange{});
  // The finger may be lifted only after the offer has gone. Lifted earlier, it would be an
  // ordinary tap on the old layout.
  waitUntil([this] { return !has("goods/红芍药"); });
  pv::TouchDispatch::up(0, finger);
  wait();
  EXPECT_FALSE(has("btn_confirm"));
}

TEST_F(ShopScreens, CellsServeTheNextShopAndAnEmptyOneHidesThem) {
  writeTable("stores/test.json",
             R"([{"id": 3, "shopName": "旧货摊", "goods": [
      {"id": 1, "itemId": 4711, "itemName": "没见过的", "moneyType": 2, "moneyCount": 5, "discountFlag": 1, "sortId": 9},
      {"id": 2, "itemId": 20049, "itemName": "二", "moneyType": 2, "moneyCount": 999999, "sortId": 2},
      {"id": 3, "itemId": 20049, "itemName": "三", "sortId": 3}, {"id": 4, "itemId": 20049, "itemName": "四", "sortId": 4},
      {"id": 5, "itemId": 20049, "itemName": "五", "sortId": 5}, {"id": 6, "itemId": 20049, "itemName": "六", "sortId": 6},
      {"id": 7, "itemId": 20049, "itemName": "七", "sortId": 1, "startTime": 0, "endTime": 0}]},
    {"id": 4, "shopName": "空铺子"}])");
  openShop();
  press("tab3");
  // The goods with 0 for both days are listed like those without days: no date means no limit.
  EXPECT_TRUE(has("goods/七") && has("goods/六"));
  shoot("shop/many");
  press("tab4");
  EXPECT_FALSE(has("goods"));
  shoot("shop/empty");
  press("tab2");
  // The cells hidden by the empty shop have to come back for this one, and those left from the
  // seven goods of tab3 must not show.
  EXPECT_TRUE(has("goods/btn_buy[4]"));
  EXPECT_FALSE(has("goods/btn_buy[5]"));
  const auto grid = find<pv::ScrollView>("goods");
  // The seven goods needed more room, so the scrolling area has to shrink again with the shorter
  // list.
  EXPECT_EQ(grid->getInnerContainerSize().height, grid->getContentSize().height) << "nothing to scroll to";
}

TEST(Goods, AreOnSaleFromTheFirstDayToTheLast) {
  const auto at = [](int day, int hour, int min, int sec) {
    return pv::Clock::seconds({2019, 1, day, hour, min, sec});
  };
  const GoodsRow winter = soldOn({2019, 1, 10}, {2019, 1, 20});
  // The edges of the period: a second before the first day is too early, its midnight is in time,
  // and the last day holds until midnight ends it.
  EXPECT_FALSE(winter.isOnSale(at(9, 23, 59, 59)));
  EXPECT_TRUE(winter.isOnSale(at(10, 0, 0, 0)));
  EXPECT_TRUE(winter.isOnSale(at(20, 23, 59, 58)));
  EXPECT_FALSE(winter.isOnSale(at(21, 0, 0, 0)));
  EXPECT_TRUE(soldOn({}, {}).isOnSale(at(1, 0, 0, 0)));
}

TEST(Goods, HaveAFullPriceWhateverTheirDiscount) {
  const struct {
    int price, flag;
    double rate;
    std::int64_t full;
  } cases[] = {{72, 1, 0.8, 90}, {21, 1, 0.7, 30}, {10, 1, 0.3, 34}, {72, 0, 0.8, 72}, {72, 1, 0, 72}};
  for (const auto& [price, flag, rate, full] : cases) {
    GoodsRow goods;
    goods.moneyCount = price;
    goods.discountFlag = flag;
    goods.discountRate = rate;
    EXPECT_EQ(goods.fullPrice(), full);
  }
}
