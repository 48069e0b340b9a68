/*
 * Tests a group purchase whose price falls as more players buy. A purchase is confirmed in a
 * question, sent as getActiveReward with the index of the pack, and paid in ingots. If the price
 * falls later, the difference comes back by mail. The price shown is worked out from the pack's
 * steps and the number of buyers, which reach the page separately and are matched by their place
 * in the list.
 */
#include "ActivityTest.h"
#include "rules/Mails.h"
#include "schema/remote/command.h"
#include "schema/remote/player.h"

using namespace standin;
using Define::PropertyIndex;
using Proto::Command::EGateCommand;
using Proto::Game::IPlayerProxy;

namespace {

constexpr int GROUP_BUY = 2039, DAN = 29006;

struct CrossBuy : ActivityTest {
  std::int64_t purse() { return getProperty(role(), PropertyIndex::P_YB); }
};
using CrossBuyScreens = CrossBuy;

}  // namespace

TEST_F(CrossBuy, EarlyBuyersGetTheDifferenceBack) {
  enterGame();
  give(role(), {ingots(1000)});
  openActivity(GROUP_BUY);
  EXPECT_TRUE(has("当前价：144"));
  tap("buy");
  tap("确定");
  wait();
  EXPECT_EQ(server().last<IPlayerProxy::getActiveReward>().jsonStr, R"({"index":0})");
  // 1000 - 144 = 856. When the price has fallen to 126, the mail returns 144 - 126 = 18.
  EXPECT_EQ(purse(), 856);
  EXPECT_EQ(bagOf(role()).count(DAN), 1);
  EXPECT_TRUE(has("还可购买2次"));
  skipTime(86400);
  wait(61);
  EXPECT_EQ(purse(), 856 + 18 + 18) << "more than 200 have bought since, and the lucky bag returns its share";
  EXPECT_EQ(std::ranges::count(mailsOf(role()), "退还18元宝", &Mail::title), 1);
  EXPECT_TRUE(has("当前价：126"));
}

TEST_F(CrossBuy, RefusesWhatCanNotBePaidOrIsUsedUp) {
  // The second pack is used up, the others are not. So the first tap fails for want of ingots
  // after the question, and the second before any question. Neither may send a request.
  activity(GROUP_BUY).progress.set("personDatas", pv::Json::List{0, 5, 0});
  enterGame();
  openActivity(GROUP_BUY);
  tap("buy");
  tap("确定");
  waitFor("元宝不足");
  tap("礼包二");
  tap("buy");
  waitFor("购买次数已用完");
  EXPECT_TRUE(server().received.all<IPlayerProxy::getActiveReward>().empty());
}

// A step "50,70" means 70 percent of ori_pri from 50 buyers on, and the lower of that and
// group_pri is shown. With 10 buyers, 900 loses to 800; with 50, 700 wins. In the fourth case both
// steps are reached and the later in the list counts, giving 900.
TEST_F(CrossBuy, ThePriceFollowsTheSteps) {
  struct Case {
    const char* good;
    pv::Json buyers;
    const char* price;
  };
  const Case cases[] = {
      {R"({"ori_pri": 1000, "group_pri": 800, "data": ["10,90", "50,70"]})", 10, "当前价：800"},
      {R"({"ori_pri": 1000, "group_pri": 800, "data": ["10,90", "50,70"]})", 50, "当前价：700"},
      {R"({"ori_pri": 999, "group_pri": 1000, "data": ["1,75"]})", 1, "当前价：749.25"},
      {R"({"ori_pri": 1000, "group_pri": 1000, "data": ["50,70", "10,90"]})", 60, "当前价：900"},
      {R"({"ori_pri": 1000, "group_pri": 500, "data": ["0,0", 5, "x"], "rewards": 7})", "5", "当前价：0"},
  };
  pv::Json goods, sales;
  // Goods and sales must be added in the same order, since only their index connects them.
  for (const Case& each : cases) {
    goods.add(*pv::jsonDecode(each.good));
    sales.add(pv::Json().set("cgbp_num", each.buyers));
  }
  activity(GROUP_BUY).showContent.set("viewData", pv::Json().set("data", goods));
  enterGame();
  openActivity(GROUP_BUY);
  const auto id = activity(GROUP_BUY).id;
  role().push(
      EGateCommand::ECmdGateActiveMsg,
      Proto::Public::SActiveMsg{.activeId = id, .extendJson = pv::Json().set("buyDatas", sales).print()});
  wait();
  const char* const numerals[] = {"一", "二", "三", "四", "五"};
  for (std::size_t place = 0; place < std::size(cases); ++place) {
    tap(std::string("礼包") + numerals[place]);
    EXPECT_TRUE(has(cases[place].price)) << place;
  }
}

TEST_F(CrossBuyScreens, Question) {
  enterGame(demoRole());
  openActivity(GROUP_BUY);
  tap("礼包三");
  tap("buy");
  wait(1);
  shoot("activity/cross_group_buy_question");
}
