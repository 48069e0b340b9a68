// The pages that reward recharging, and the web page where players recharge.
#include "ActivityTest.h"
#include "Heard.h"
#include "app/managers/ModuleManager.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/ToolTip/ToolTipEvents.h"
#include "engine/core/Clock.h"
#include "engine/device/Device.h"
#include "rules/Equipment.h"
#include "schema/remote/player.h"

using Proto::Game::IPlayerProxy;
using pv::Json;
using RechargePages = ActivityTest;
using RechargeScreens = ActivityTest;

namespace {

constexpr int FIRST_OF_DAY = 3401, CONTINUOUS = 4084, DAILY = 4085, REBATE = 2038, SINGLE = 2022,
              GOALS = 2032, WEB_PAY = 3402;

// One reward to claim: the page to open, the button to tap, the code and JSON the claim must
// carry, and the item and count it pays. The code can differ from the page, as the daily reward is
// claimed on the page for continuous recharging.
struct Claim {
  std::string name;
  int page = 0;
  std::string button;
  int code = 0;
  std::string json;
  int item = 0, count = 0;
};
const Claim CLAIMS[] = {
    {"first_of_day", FIRST_OF_DAY, "领取奖励", FIRST_OF_DAY, R"({"condt":60})", 28181, 1},
    {"continuous", CONTINUOUS, "grid/cell_2[1]", CONTINUOUS, R"({"condt":"60#3"})", 28203, 2},
    {"daily", CONTINUOUS, "daily/cell_2[2]", DAILY, R"({"condt":300})", 25140, 1},
    {"single", SINGLE, "立即领取", SINGLE, R"({"condt":980})", 12201002, 1},
    {"goal", GOALS, "领取奖励", GOALS, R"({"condt":"1#1#3"})", 28151, 5},
};
struct RechargeClaims : ActivityTest, testing::WithParamInterface<Claim> {};

}  // namespace

TEST_P(RechargeClaims, ArePaidOnce) {
  const Claim& expected = GetParam();
  // Only the goal needs its progress prepared, and that has to happen before the client enters and
  // receives it.
  if (expected.page == GOALS) activity(GOALS).progress.set("canGet", Json::List{"1#1#3"});
  enterGame();
  openActivity(expected.page);
  tap(expected.button);
  wait();
  const auto claim = server().last<IPlayerProxy::getActiveReward>();
  EXPECT_EQ(claim.activeCode, expected.code);
  EXPECT_EQ(claim.jsonStr, expected.json);
  EXPECT_EQ(standin::bagOf(role()).count(expected.item), expected.count);
  waitFor("获得" + standin::rowOf(expected.item).name + "×" + std::to_string(expected.count));

  tap({375, 20});  // closes the tooltip
  wait();
  // Some buttons go away after the claim. One that stays is tapped again and must not send a
  // second request.
  if (has(expected.button)) tap(expected.button);
  wait();
  EXPECT_EQ(server().received.all<IPlayerProxy::getActiveReward>().size(), 1U);
}

// Each case is named after its first field, so a failure tells which reward it was.
INSTANTIATE_TEST_SUITE_P(Every, RechargeClaims, testing::ValuesIn(CLAIMS),
                         [](const auto& test) { return test.param.name; });

TEST_F(RechargePages, ADoubleTapPaysTheRebateOnce) {
  enterGame();
  openActivity(REBATE);
  EXPECT_TRUE(has("可领返利：48元宝"));
  const std::int64_t before = role().actor.YB;
  tap("领取元宝");
  // There is no wait between the taps, so the second comes before the first is answered. The
  // balance may still rise by 48 only.
  tap("领取元宝");
  wait();
  EXPECT_EQ(role().actor.YB - before, 48);
  EXPECT_TRUE(has("已领返利：48元宝"));
}

TEST_F(RechargePages, ANewDayBeginsWithoutTheRechargesOfTheLast) {
  enterGame();
  openActivity(REBATE);
  EXPECT_TRUE(has("可领返利：48元宝"));
  skipTime(24 * 3600);
  // The open page has to notice the new day by itself, for which it gets up to 90 seconds.
  waitFor("立即充值", 90);
  EXPECT_FALSE(has("可领返利：48元宝"));
  openActivity(CONTINUOUS);
  EXPECT_FALSE(has("320")) << "recharged today";
  openActivity(FIRST_OF_DAY);
  EXPECT_TRUE(has("立即充值")) << "nothing is claimed yet";
}

TEST_F(RechargePages, ARefusedClaimSaysWhyAndChangesNothing) {
  enterGame();
  openActivity(REBATE);
  // The end is set on the server without a push, so the client still offers the claim and the
  // server has to refuse it.
  activity(REBATE).endDt = pv::Clock::now();
  tap("领取元宝");
  waitFor("活动已结束");
  EXPECT_TRUE(has("领取元宝"));
}

TEST_F(RechargePages, WhoHasNotRechargedIsLedToTheWebPage) {
  std::vector<std::string> opened;
  const std::vector<int> pages = {FIRST_OF_DAY, REBATE, SINGLE};
  // An empty progress means that nothing was recharged, so the pages offer recharging instead of a
  // reward.
  for (const int page : pages) activity(page).progress = Json::Record();
  enterGame();
  // This takes the place of the device's browser and notes each address it is asked to open.
  pv::Device::answers().browser = [&](const std::string& url) { opened.push_back(url); };
  for (const int page : pages) {
    openActivity(page);
    tap("立即充值");
    EXPECT_TRUE(has("充值在网页上办，每天的差事也给元宝"));
    EXPECT_TRUE(ModuleManager::isOpened(ModuleType::ACTIVITY));
    ModuleManager::close(ModuleType::ACTIVITY);
  }
  // Each of the three pages must have opened the web page exactly once.
  EXPECT_EQ(opened, std::vector<std::string>(pages.size(), "https://example.com/"));
}

TEST_F(RechargePages, SomeGiveWayToTheRechargeOrTheShop) {
  constexpr int SALE = 2024, TREASURE = 2009, LANTERN = 2008, SPENDING = 2001, SPENDING_GIFT = 2012;
  struct Case {
    int page;
    const char* button;
    ModuleType target;
  };
  // Without progress these two have no turns to use, so their buttons lead to where turns are
  // earned.
  for (const int page : {TREASURE, LANTERN}) activity(page).progress = Json::Record();
  enterGame();
  for (const auto& [page, button, target] : {Case{SALE, "前往", ModuleType::RECHARGE},
                                             {TREASURE, "前往充值", ModuleType::RECHARGE},
                                             {LANTERN, "前往", ModuleType::MALL_LIMITBUY},
                                             {SPENDING, "去消费[1]", ModuleType::MALL_LIMITBUY},
                                             {SPENDING_GIFT, "去消费", ModuleType::MALL_LIMITBUY}}) {
    openActivity(page);
    // Created only after the page has opened, so the first event heard is the one caused by the
    // button.
    const Heard opened(EventType::PUBLIC_OPEN_MODULE);
    press(button);
    EXPECT_EQ(opened.at(0).moduleType, target) << page;
    EXPECT_TRUE(opened.at(0).opening.closeOthers) << page;
    // The web page for recharging opens beside the game.
    EXPECT_EQ(ModuleManager::isOpened(ModuleType::ACTIVITY), target == ModuleType::RECHARGE) << page;
    // A shop left open would lie over the page of the next case.
    closeView(UIMap::SHOP_VIEW);
  }
}

TEST_F(RechargePages, TheGridHasAColumnForEachOfTheThreeShortestSpans) {
  Json::List tiers;
  // A condition is an amount and a number of days, so 300#7 means 300 on seven days. The spans
  // here are 2, 3, 5 and 7, and the three shortest get a column, so 300#7 drops out. Neither "x"
  // nor "100" names a span, and both have to be passed over. The order is mixed, so the page has
  // to sort it.
  for (const char* condt : {"300#7", "300#2", "100#5", "100#3", "300#3", "x", "100", "100#2"})
    tiers.push_back(Json().set("condt", condt).set("rewards", "3,20049,5#3,28151,1"));
  activity(CONTINUOUS).showContent.set("viewData", Json().set("data", tiers));
  activity(DAILY).progress = Json().set("canGet", Json::List{"300"});  // the condition is a number
  enterGame();
  openActivity(CONTINUOUS);
  EXPECT_EQ(find<pv::Label>("day_1")->getString(), "累计2天");
  EXPECT_EQ(find<pv::Label>("day_3")->getString(), "累计5天");
  // The rows are sorted by amount, with 100 before 300, although the list begins with 300.
  EXPECT_EQ(find<pv::Label>("grid/title[1]")->getString(), "100");
  EXPECT_FALSE(find("grid/cell_3[2]")->getChildren().front()->isVisible())
      << "300 has no reward for five days";
  // The progress holds the text "300" where the tier has the number 300, so the tap must not send
  // a claim.
  tap("daily/cell_1[2]");
  tap({375, 20});
  tap("兑换升阶石");
  waitFor("活动已结束");
  EXPECT_TRUE(server().received.all<IPlayerProxy::getActiveReward>().empty());
}

TEST_F(RechargePages, EachKindOfGoalShowsTheNextOneAndLeadsToItsTab) {
  enterGame();
  openActivity(GOALS);
  EXPECT_TRUE(has("镶嵌2颗3级宝石")) << "the first is claimed";
  EXPECT_TRUE(has("镶嵌1枚1级符文")) << "all are claimed";
  EXPECT_TRUE(has("集齐3件30级套装"));
  Heard opened(EventType::PUBLIC_OPEN_MODULE);
  // The path goes from the caption up to its parent and down to that row's own button, as other
  // goals have buttons too.
  tap("镶嵌2颗3级宝石/../button");
  wait();
  ASSERT_EQ(opened.size(), 1U);
  EXPECT_EQ(opened[0].moduleType, ModuleType::EQUIPMENT);
  // any_cast throws if the event carries something other than a ModulePage, which fails the test
  // as well.
  EXPECT_EQ(std::any_cast<ModulePage>(opened[0].opening.values).selectedIndex, 6);
  EXPECT_TRUE(has("暂未开放"));
  EXPECT_TRUE(ModuleManager::isOpened(ModuleType::ACTIVITY)) << "there is no other window to go to";
}

TEST_F(RechargePages, InlaidGemsCountForTheirGoal) {
  constexpr int RUBY = 25160, SAPPHIRE = 25360;  // of the third grade
  // The role has to be dressed first, since the next line takes the first piece worn and needs one
  // to be there.
  standin::outfit(role());
  // This is a copy, so the gems count only once savePiece() has stored it.
  standin::Stack piece = standin::wornBy(role()).begin()->second;
  // Two different gems of the third grade together meet the goal of two.
  piece.hole = {RUBY, SAPPHIRE};
  standin::savePiece(role(), piece);
  enterGame();
  openActivity(GOALS);
  tap("镶嵌2颗3级宝石/../领取奖励");
  wait();
  EXPECT_EQ(server().last<IPlayerProxy::getActiveReward>().jsonStr, R"({"condt":"5#2#3"})");
  EXPECT_EQ(standin::bagOf(role()).count(RUBY), 1);
}

TEST_F(RechargePages, OnlyASafeWebPageOpens) {
  std::vector<std::string> opened;
  // Only the https address may reach the browser, and it must arrive letter by letter: the tag is
  // not stripped and the %s is not filled in.
  for (const char* address : {"https://pay.example/<b>%s", "file:///etc/passwd", "javascript:alert(1)", ""}) {
    activity(WEB_PAY).showContent.set("viewData", Json().set("url", address));
    // The address was changed on the server, so each round enters the game again to receive it.
    enterGame();
    pv::Device::answers().browser = [&](const std::string& url) { opened.push_back(url); };
    openActivity(WEB_PAY);
    tap("立即前往");
    wait();
    EXPECT_TRUE(has("立即前往")) << "the window stays";
  }
  EXPECT_EQ(opened, std::vector<std::string>{"https://pay.example/<b>%s"});
}

TEST_F(RechargeScreens, NothingRecharged) {
  // The daily activity is emptied too, though it is not opened below, because its rewards appear
  // on the page for continuous recharging.
  for (const int page : {FIRST_OF_DAY, REBATE, SINGLE, CONTINUOUS, DAILY, GOALS})
    activity(page).progress = Json::Record();
  enterGame(demoRole());
  for (const auto& [page, name] : {std::pair{FIRST_OF_DAY, "first_recharge_of_day"},
                                   {REBATE, "daily_rebate"},
                                   {SINGLE, "single_recharge_gift"},
                                   {CONTINUOUS, "continuous_recharge"},
                                   {GOALS, "equipment_goals"}}) {
    openActivity(page);
    shoot("activity/" + std::string(name) + "_waiting");
    ModuleManager::close(ModuleType::ACTIVITY);
  }
}

TEST_F(RechargeScreens, AllClaimed) {
  activity(FIRST_OF_DAY).progress = Json().set("hadGet", Json::List{60});
  // The rebate is claimed as a whole, so its hadGet is true or false, while the others list the
  // tiers claimed.
  activity(REBATE).progress = Json().set("num", 320).set("hadGet", true);
  activity(SINGLE).progress = Json().set("hadGet", Json::List{980});
  enterGame(demoRole());
  for (const auto& [page, name] : {std::pair{FIRST_OF_DAY, "first_recharge_of_day"},
                                   {REBATE, "daily_rebate"},
                                   {SINGLE, "single_recharge_gift"}}) {
    openActivity(page);
    shoot("activity/" + std::string(name) + "_claimed");
    ModuleManager::close(ModuleType::ACTIVITY);
  }
}

TEST_F(RechargeScreens, ALongWebAddress) {
  // The 300 digits offer no place to break the line, and the tag at the end has to appear as text
  // instead of an image.
  activity(WEB_PAY).showContent.set(
      "viewData", Json().set("url", "https://pay.example/?id=" + std::string(300, '7') + "<img src='x'>"));
  enterGame(demoRole());
  openActivity(WEB_PAY);
  shoot("activity/web_pay_long");
}

/// Each kind of model that the gift can hold.
TEST_F(RechargeScreens, GiftModels) {
  for (const auto& [name, item] : {std::pair{"mount", 28211},
                                   {"pet", 32011018},
                                   {"clothes", 12101001},
                                   {"halo", 12401001},
                                   {"track", 12301001},
                                   {"ring", 12501001},
                                   {"none", 20049}}) {
    // Rewards are joined by # and each has its item second and its count last. The model comes
    // from the first, and the second is the same in all shots.
    const Json tier = Json().set("condt", 980).set("rewards", "3," + std::to_string(item) + ",1#3,20049,20");
    // Only the tiers are replaced, and whatever else the page's data holds stays as it was.
    Json viewData = activity(SINGLE).viewData();
    activity(SINGLE).showContent.set("viewData", viewData.set("data", Json::List{tier}));
    enterGame(demoRole());
    openActivity(SINGLE);
    shoot("activity/single_recharge_gift_" + std::string(name));
  }
}
