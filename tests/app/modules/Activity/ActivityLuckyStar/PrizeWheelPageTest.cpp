/*
 * Drives three prize wheels that share one kind of page but have their own requests, pools and
 * currencies. A case usually fixes the prizes, taps a draw, lets the spin end in one long frame
 * and then compares the item under the pointer, the tips and the server's records. The rule behind
 * many cases is that the outcome stays hidden while the wheel turns, yet is never lost: leaving
 * the page tells it at once, and a broken connection must not block the next draw. The remaining
 * cases cover prices, star rewards, the exchange of points and the list of winners.
 */
#include <cmath>

#include "ActivityTest.h"
#include "Heard.h"
#include "app/gamebase/item/ItemCell.h"
#include "app/gamedefine/client/AlertType.h"
#include "app/managers/AlertManager.h"
#include "app/managers/ModuleManager.h"
#include "app/modules/Activity/Kit/PrizeWheel.h"
#include "app/modules/Player/PlayerEvents.h"
#include "rules/activity/Credit.h"
#include "schema/remote/command.h"
#include "schema/remote/gamemsgex.h"
#include "schema/remote/player.h"

using namespace standin;
using namespace Proto::Game;
using Proto::Command::EGateCommand;

namespace {

constexpr int LUCKY_STAR = 2020, CREDIT_WHEEL = 2021, GOLD_WASHING = 3144, REBATE = 2028;
constexpr int STAR = 30311052, SHARE_OF_DIAMONDS = 30311053, SHARE_OF_CREDIT = 30311054;
constexpr int WINE = 28172, GINSENG = 28202, GOURD = 28201;
// Seconds; a frame of this length has to outlast any spin, or finishSpin would return with the
// wheel still turning.
constexpr double LONGEST_SPIN = 4.6;

struct PrizeWheelPages : ActivityTest {
  /// The next draws win these prizes, whichever wheel is turned.
  void decide(const std::vector<int>& prizes) {
    // The handlers only return slot indices counted from 0; they charge nothing and fill no bag.
    // Cases that check costs or winnings leave the real rules in place and steer the dice. The
    // list is captured by value because the handlers outlive this call.
    server().replace([=](Role&, const IPlayerProxy::drawLuckStar&) {
      return IPlayerProxy::drawLuckStar::Results{prizes};
    });
    server().replace([=](Role&, const IPlayerProxy::drawLuckStarEx&) {
      return IPlayerProxy::drawLuckStarEx::Results{prizes};
    });
    server().replace([=](Role&, const IPlayerProxy::drawGoldWash&) {
      return IPlayerProxy::drawGoldWash::Results{prizes};
    });
  }
  /// A single long frame ends the spin.
  void finishSpin() {
    // The answer must arrive and start the spin before the long frame, which would otherwise pass
    // with the wheel at rest. The last wait lets the page react to the stop.
    wait(0.1);
    step(LONGEST_SPIN);
    wait(0.1);
  }
  PrizeWheel& wheel() const { return dynamic_cast<PrizeWheel&>(*find("pointer")->getParent()); }
  int itemAtPointer() const {
    // Eight slots of 45 degrees, with the pointer resting on their middles. A rotation of 1462.5
    // gives (1462.5 - 22.5) / 45 = 32, and 32 % 8 leads to slot 1, as slots count from 1. A
    // pointer that has never turned stands at 0, which gives -0.5 and fails the check for a whole
    // number.
    const double slot = (find("pointer")->getRotation() - 22.5) / 45;
    EXPECT_DOUBLE_EQ(slot, std::round(slot));
    const auto prize = wheel().slot(1 + static_cast<int>(slot) % 8)->getChildren().front();
    return dynamic_cast<ItemCell&>(*prize).getItemData()->getItemCode();
  }
};
using PrizeWheelScreens = PrizeWheelPages;

}  // namespace

TEST_F(PrizeWheelPages, EachWheelStopsOnWhatTheServerGaveAndTellsIt) {
  struct {
    int activity, first, second;  // 0: as configured
  } const wheels[] = {{LUCKY_STAR, SHARE_OF_DIAMONDS, STAR},
                      {CREDIT_WHEEL, SHARE_OF_CREDIT, STAR},
                      {GOLD_WASHING, SHARE_OF_DIAMONDS, 0}};
  enterGame();
  // The credit wheel would ask before each draw; the question is switched off so that one tap
  // draws.
  AlertManager::setTodayNoAlert(AlertType::ACTIVITY_LUCKYSTAREX_LOTTERY);
  for (const auto& [code, first, second] : wheels) {
    openActivity(code);
    const pv::Json& rewards = activity(code).viewData()["rewards"];
    for (int prize = 0; prize < 8; ++prize) {
      SCOPED_TRACE(std::to_string(code) + ", prize " + std::to_string(prize));
      const pv::Json& reward = rewards.at(static_cast<std::size_t>(prize));
      const int fixed = prize == 0 ? first : prize == 1 ? second : 0;
      const int item = fixed != 0 ? fixed : static_cast<int>(reward["code"].toInteger());
      decide({prize});
      tap("抽一次");
      finishSpin();
      EXPECT_EQ(itemAtPointer(), item);
      // A reward with a missing or zero number counts as one piece.
      const std::string amount = std::to_string(std::max<std::int64_t>(reward["num"].toInteger(), 1));
      // The first prize, a share of the pool, is the one that gets no tip of this form.
      EXPECT_EQ(has("获得" + ItemData(item).getName() + "×" + amount), prize != 0);
      // A tip left over from this prize could satisfy or spoil the check of the next.
      wait(2);  // until the tip is gone
    }
    ModuleManager::close(ModuleType::ACTIVITY);
  }
}

TEST_F(PrizeWheelPages, OfTenPrizesTheBestStopsTheWheel) {
  // Slot 0 beats slot 1, and both beat slot 7, which in turn beats 2 to 6. The order is therefore
  // neither that of the indices nor that of the list: in the first row the star wins although 4
  // comes first and 7 is also there.
  const std::pair<std::vector<int>, int> draws[] = {
      {{4, 1, 7, 1, 5, 6, 2, 3, 4, 6}, STAR},
      {{3, 0, 1, 2, 3, 4, 5, 6, 7, 2}, SHARE_OF_DIAMONDS},
      {{7, 6, 2, 7, 3, 4, 2, 6, 5, 7}, WINE},
  };
  enterGame();
  AlertManager::setTodayNoAlert(AlertType::ACTIVITY_LUCKYSTAR_LOTTERYEX);
  openActivity(LUCKY_STAR);
  for (const auto& [prizes, best] : draws) {
    decide(prizes);
    tap("抽十次");
    finishSpin();
    EXPECT_EQ(itemAtPointer(), best);
  }
  // Slot 7 comes three times in the last row with two jars each, told as one tip of 6.
  waitFor("获得芦花酿×6");  // the sum of three
}

TEST_F(PrizeWheelPages, OnlyPaidDrawsCostAndOnlyAfterAYes) {
  give(role(), {ingots(100)});
  enterGame();
  openActivity(LUCKY_STAR);
  server().dice.alwaysHigh();  // two jars of wine in each draw
  EXPECT_TRUE(has("免费次数：5"));
  tap("抽十次");
  // The path goes from the text of the question to its parent and from there to the button, so the
  // right dialog is cancelled.
  tap("抽取十次需要90元宝，是否继续？/../取消");
  EXPECT_EQ(bagOf(role()).count(WINE), 0);
  tap("抽十次");
  tap("确定");
  wait(0.2);
  EXPECT_EQ(bagOf(role()).count(WINE), 20);
  // The ten cost the full 90 of 100 ingots although five free draws were on offer.
  EXPECT_EQ(getProperty(role(), Define::PropertyIndex::P_YB), 10);
  tap("抽一次");
  // The bag is filled already, but the page must refuse a new draw and keep the winnings to itself
  // until the stop.
  EXPECT_TRUE(has("转盘还在转，请稍候"));
  EXPECT_FALSE(has("获得芦花酿×20")) << "before the wheel rests";
  finishSpin();
  EXPECT_TRUE(has("获得芦花酿×20"));
  EXPECT_FALSE(has("免费次数：0"));

  // The free draws are gone, so this one asks first. The 10 ingots left are too few; with 10 more
  // it succeeds.
  tap("抽一次");
  tap("确定");
  finishSpin();
  EXPECT_TRUE(has("元宝不足"));
  EXPECT_EQ(bagOf(role()).count(WINE), 20);
  give(role(), {ingots(10)});
  tap("抽一次");
  tap("确定");
  finishSpin();
  EXPECT_EQ(bagOf(role()).count(WINE), 22) << "the refusal has locked nothing";
  // A week later the free draws are back.
  skipTime(7 * 86400);
  wait(1);
  EXPECT_TRUE(has("免费次数：5"));
}

TEST_F(PrizeWheelPages, AnswersWithoutASlotChangeNothing) {
  enterGame();
  openActivity(GOLD_WASHING);
  // No prize at all, one past the last slot, and one before the first.
  for (const std::vector<int>& prizes : {std::vector<int>{}, {8}, {-1}}) {
    decide(prizes);
    tap("抽一次");
    wait(0.2);
    EXPECT_FALSE(wheel().isSpinning());
  }
}

TEST_F(PrizeWheelPages, WhoLeavesInMidSpinIsToldAtOnce) {
  enterGame();
  openActivity(LUCKY_STAR);
  decide({7});
  tap("抽一次");
  wait(1);
  // Progress of some other activity must not be mistaken for a reason to stop the wheel.
  pushProgress(role(), activity(REBATE));
  wait(0.1);
  EXPECT_TRUE(wheel().isSpinning()) << "the news is about another activity";
  // Changing the tab ends the page in mid-spin, so the tip has to come now or never.
  tap("淘金");
  EXPECT_TRUE(has("获得芦花酿×2"));
  wait(3);
  tap("幸运星");
  // The page starts afresh, with no trace of the broken spin.
  EXPECT_EQ(find("pointer")->getRotation(), 0);
}

TEST_F(PrizeWheelPages, NothingOnThePageTellsThePrizeBeforeTheWheelRests) {
  // Sends all three pools and the credit, whichever wheel is open, so that each page gets the news
  // meant for it. The activity's code serves as the value because it differs from wheel to wheel
  // and is easy to find on the page.
  const auto pushNews = [this](int pool) {
    role().push(EGateCommand::ECmdGateGetLuckyStarDiamond, SLuckyStarDiamond{.value = pool});
    role().push(EGateCommand::ECmdGateGetLuckyStarExCredit, SLuckyStarExCredit{.value = pool});
    role().push(EGateCommand::ECmdGateGetGoldWashDiamond, SIntType{.value = pool});
    changeCredit(role(), pool);
    wait(0.1);
  };
  changeCredit(role(), 1000);
  enterGame();
  AlertManager::setTodayNoAlert(AlertType::ACTIVITY_LUCKYSTAREX_LOTTERY);
  decide({0});
  for (const int code : {LUCKY_STAR, CREDIT_WHEEL, GOLD_WASHING}) {
    SCOPED_TRACE(code);
    openActivity(code);
    const auto shown = [this] {
      return find("pool")->caption() + (has("credit") ? find("credit")->caption() : "");
    };
    const std::string before = shown();
    tap("抽一次");
    wait(1);
    pushNews(code);
    EXPECT_EQ(shown(), before);
    finishSpin();
    // The news was held back, not dropped: it shows once the wheel rests.
    EXPECT_TRUE(has(std::to_string(code)));
    ModuleManager::close(ModuleType::ACTIVITY);
  }
}

TEST_F(PrizeWheelPages, WhatIsClaimedInMidSpinShowsAtOnce) {
  enterGame();
  decide({7});
  openActivity(LUCKY_STAR);
  tap("抽一次");
  wait(1);
  // What the player does on purpose is no secret of the draw, so the page refreshes although the
  // wheel goes on turning.
  press("领取");
  EXPECT_TRUE(wheel().isSpinning());
  EXPECT_FALSE(has("领取"));
  EXPECT_TRUE(has("claimed"));
  finishSpin();

  openActivity(GOLD_WASHING);
  tap("抽一次");
  wait(1);
  press("row_3/兑换");
  EXPECT_TRUE(wheel().isSpinning());
  // The exchange took 60 of 80 points, and the new balance shows during the spin.
  EXPECT_EQ(find("credit")->caption(), "20");
  const auto pushPool = [this](int pool) {
    role().push(EGateCommand::ECmdGateGetGoldWashDiamond, SIntType{.value = pool});
    wait(0.1);
  };
  pushPool(777);
  EXPECT_TRUE(has("777")) << "and so does what comes next";
  finishSpin();
  // A new draw must hide the pool again, even though the exchange had opened it during the last
  // one.
  tap("抽一次");
  wait(1);
  pushPool(888);
  EXPECT_FALSE(has("888")) << "the next draw keeps its secret";
}

TEST_F(PrizeWheelPages, ALostLineInMidSpinLocksNothing) {
  enterGame();
  openActivity(LUCKY_STAR);
  decide({7});
  tap("抽一次");
  wait(1);
  server().drop();
  wait();
  tap("快速重连");
  wait(3);
  // After the reconnection the page is opened anew; a flag left from the lost spin would block
  // this draw.
  openActivity(LUCKY_STAR);
  tap("抽一次");
  finishSpin();
  EXPECT_EQ(itemAtPointer(), WINE);
  // The tip of this draw has to be gone, or the last check would find it and blame the lost one.
  wait(3);
  tap("抽一次");
  wait(1);
  server().drop();
  wait();
  tap("返回登录");
  wait();
  EXPECT_TRUE(has("loginBtn"));
  EXPECT_FALSE(has("获得芦花酿×2"));
}

TEST_F(PrizeWheelPages, StarsUnlockRewardsThatAreClaimedOnce) {
  enterGame();
  openActivity(LUCKY_STAR);
  EXPECT_TRUE(has("需2颗星"));
  tap("领取");
  wait(0.2);
  EXPECT_TRUE(has("获得老山参×5"));
  EXPECT_EQ(bagOf(role()).count(GINSENG), 5);
  EXPECT_FALSE(has("领取"));
  // The claim must be kept in the server's progress too, not just in the look of the page.
  EXPECT_EQ(progressOf(role(), activity(LUCKY_STAR))["rewards"].at(0), pv::Json("1,1,1,2"));
}

TEST_F(PrizeWheelPages, ARewardForStarsIsToldByThePageAlone) {
  enterGame();
  openActivity(GOLD_WASHING);
  // The draw stays unanswered, so the gold wheel is still waiting when its window closes.
  server().ignore<IPlayerProxy::drawGoldWash>();
  tap("抽一次");
  ModuleManager::close(ModuleType::ACTIVITY);
  openActivity(LUCKY_STAR);
  // Listens from here on, so what the gold wheel sent before does not count. Giving up makes the
  // rolling gain tips visible again; the claim must then hide them, because the page announces the
  // reward itself.
  Heard tips(EventType::MSG_ROLL_GAIN_VISIBLE);
  wait(10);
  EXPECT_TRUE(tips.back().visible) << "the other wheel has given up";
  press("领取");
  EXPECT_FALSE(tips.back().visible);
}

TEST_F(PrizeWheelPages, AReachedStageIsMarkedAlsoWithoutCreditForAnotherDraw) {
  changeCredit(role(), 30);
  activity(CREDIT_WHEEL).progress.set("stars", 1);
  enterGame();
  const auto canGet = [] {
    return Cache::activityCache().getActivityByCode(EActiveType::EActiveTypeLuckyStarEx)->canGet();
  };
  EXPECT_TRUE(canGet()) << "it has the credit for a draw";
  AlertManager::setTodayNoAlert(AlertType::ACTIVITY_LUCKYSTAREX_LOTTERY);
  openActivity(CREDIT_WHEEL);
  server().dice.alwaysHigh();
  tap("抽一次");
  finishSpin();
  EXPECT_EQ(creditOf(role()), 0);
  // The draw took all 30 credit, so the mark can now come only from the reward that waits to be
  // claimed. Claiming it removes the mark.
  EXPECT_TRUE(canGet());
  tap("领取");
  wait();
  EXPECT_FALSE(canGet());
}

TEST_F(PrizeWheelPages, OpenWithTheirPoolBeforeAnyAnswer) {
  enterGame();
  // Ignored after the login, so the pools must be known without the answer that the page asks for.
  server().ignore<IPlayerProxy::getActiveInfo>();
  for (const int code : {LUCKY_STAR, CREDIT_WHEEL, GOLD_WASHING}) {
    openActivity(code);
    EXPECT_EQ(find("pool")->caption(), "3000") << code;
    ModuleManager::close(ModuleType::ACTIVITY);
  }
}

TEST_F(PrizeWheelPages, RecordsShowNamesAsTheyAre) {
  enterGame();
  openActivity(CREDIT_WHEEL);
  // The name holds a tag and a format sequence, and both must come out unchanged. Type 35 reads as
  // returned credit with its number, type 34 as one star even with the number 9, and type 25 as an
  // item with its count.
  role().push(EGateCommand::ECmdGateLuckyStarExPushRecord,
              SSeqLuckyStarExRecord{.records = {{.rewards = {{.type = 35, .num = 40},
                                                             {.type = 34, .num = 9},
                                                             {.type = 25, .code = WINE, .num = 3},
                                                             {.type = 3, .code = 5, .num = 3}},
                                                 .name = "<b>%s"}}});
  role().push(EGateCommand::ECmdGateGetLuckyStarExCredit, SLuckyStarExCredit{.value = 123});
  wait(0.1);
  EXPECT_TRUE(has("<b>%s抽到了 40 积分返还"));
  EXPECT_TRUE(has("<b>%s抽到了幸运星1颗"));
  EXPECT_TRUE(has("<b>%s抽到了芦花酿3个"));
  EXPECT_TRUE(has("123"));
}

TEST_F(PrizeWheelPages, PointsOfTheGoldWashingBuyGoods) {
  enterGame();
  openActivity(GOLD_WASHING);
  tap("row_3/兑换");
  wait();
  EXPECT_EQ(progressOf(role(), activity(GOLD_WASHING))["credit"], pv::Json(20)) << "a ring for 60 points";
  // With 20 points left, a second ring for 60 is refused and nothing is taken.
  tap("row_3/兑换");
  waitFor("积分不足");
  tap("row_1/兑换");
  // One gourd needs exactly the 20 points that are left, and brings the balance to 0.
  EXPECT_TRUE(has("20/20"));
  tap("confirm");
  wait(0.2);
  EXPECT_EQ(bagOf(role()).count(GOURD), 1);
  EXPECT_EQ(progressOf(role(), activity(GOLD_WASHING))["credit"], pv::Json(0));
}

TEST_F(PrizeWheelScreens, AfterADraw) {
  enterGame(demoRole());
  openActivity(LUCKY_STAR);
  decide({0, 1, 2, 3, 4, 5, 6, 7, 2, 2});
  tap("抽十次");
  shoot("activity/lucky_star_question");
  tap("确定");
  finishSpin();
  wait(0.2);
  shoot("activity/lucky_star_won");
  // Lets the tips of ten prizes pass before the next picture.
  wait(20);
  tap("领取");
  wait(4);
  shoot("activity/lucky_star_claimed");
  tap("淘金");
  tap("row_1/兑换");
  wait();
  shoot("activity/gold_washing_exchange");
}
