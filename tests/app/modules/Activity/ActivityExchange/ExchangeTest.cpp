/*
 * Trades bag items for others on the exchange page. A row opens a keypad window when several
 * exchanges are affordable, sends at once when the bag pays for just one, and refuses with a tip
 * when it falls short; the bag and the received requests show the outcome.
 */
#include "ActivityTest.h"
#include "engine/nodes/Label.h"
#include "schema/remote/player.h"

using namespace standin;
using ExchangeScreens = ActivityTest;
using Proto::Game::IPlayerProxy;

namespace {

constexpr int EXCHANGE = 2013, JADE = 20049, ARMOUR = 20123, RED_STONE = 25120, FINE_STONE = 25160;

/// The buttons of the rows, from the top.
constexpr const char *STONE_ROW = "exchange[1]", *FINE_STONE_ROW = "exchange[3]";

struct Exchange : ActivityTest {
  std::string amount() const { return find<pv::Label>("times")->getString(); }
  std::size_t claims() { return server().received.all<IPlayerProxy::getActiveReward>().size(); }
};

}  // namespace

TEST_F(Exchange, TheWindowOffersWhatTheBagCanPay) {
  give(role(), {item(JADE, 13), item(ARMOUR, 20)});
  enterGame();
  openActivity(EXCHANGE);
  EXPECT_TRUE(has("13/3"));
  tap(STONE_ROW);
  // 13 jade at 3 each pay for 4, and the window starts at that limit.
  EXPECT_EQ(amount(), "4");
  tap("keypad/9");
  EXPECT_EQ(amount(), "4") << "no more than the bag can pay";
  tap("keypad/C");
  tap("confirm");
  EXPECT_TRUE(has("请输入数量"));
  EXPECT_EQ(claims(), 0u);

  tap("keypad/3");
  tap("confirm");
  // Comes before the answer to the first confirm and must not send again; 3 exchanges leave 13 - 9
  // = 4 jade.
  tap("confirm");
  wait();
  EXPECT_EQ(claims(), 1u) << "a double tap pays once";
  EXPECT_EQ(server().last<IPlayerProxy::getActiveReward>().jsonStr, R"({"num":3,"type":101})");
  EXPECT_EQ(bagOf(role()).count(RED_STONE), 3);
  EXPECT_EQ(bagOf(role()).count(JADE), 4);
  EXPECT_FALSE(has("keypad"));
  EXPECT_TRUE(has("4/3"));
}

TEST_F(Exchange, ASingleOneNeedsNoWindowAndAShortageSendsNothing) {
  give(role(), {item(JADE, 29)});
  enterGame();
  openActivity(EXCHANGE);
  tap(STONE_ROW);
  EXPECT_TRUE(has("物品不足，还换不了"));
  // Costs 15 jade (29 - 14), so the bag pays for just one.
  tap(FINE_STONE_ROW);
  wait();
  EXPECT_EQ(claims(), 1u);
  EXPECT_EQ(bagOf(role()).count(FINE_STONE), 1);
  EXPECT_EQ(bagOf(role()).count(JADE), 14);
}

TEST_F(Exchange, ReadsOffersOfAnyShape) {
  // Rows follow their keys as numbers, so 9 stands above 10, and entries such as "isNew" are
  // passed over. The cost of "last" holds no usable amount, which leaves 999 as its limit.
  const auto offers = pv::jsonDecode(R"({
    "isNew": 1, "x": {"code": 20049}, "2": 5,
    "10": {"description": "last", "cost": "20049,0#20049#,#x", "code": 20049, "num": 1, "type": "free"},
    "9": {"description": "first", "cost": 7, "code": 99, "num": -1}})");
  activity(EXCHANGE).showContent.set("viewData", *offers);
  enterGame();
  openActivity(EXCHANGE);
  EXPECT_GT(find("first")->screenRect().y, find("last")->screenRect().y);
  tap("exchange[2]");
  EXPECT_EQ(amount(), "999") << "it costs nothing";
  tap("confirm");
  wait();
  EXPECT_EQ(bagOf(role()).count(JADE), 999);
}

TEST_F(ExchangeScreens, ChoosingTheAmount) {
  enterGame(demoRole());
  openActivity(EXCHANGE);
  tap("exchange[2]");
  wait();
  shoot("activity/exchange_window");
}
