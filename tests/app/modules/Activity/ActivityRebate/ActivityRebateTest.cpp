/*
 * Drives the wheel of activity 2028 from the tap to the payment: the client asks for a draw,
 * progress with the won amount in `num` comes back, the pointer spins to the slot of that amount,
 * then the ingots and the next wheel follow. Tests either let the server roll its dice or put in
 * an answer of their own with decide(), which has to come before the draw. A flag in the activity
 * cache marks a running draw and must fall when the window closes.
 */
#include <cmath>

#include "ActivityTest.h"
#include "Heard.h"
#include "Tampering.h"
#include "app/managers/ModuleManager.h"
#include "app/modules/Public/ViewEvents.h"
#include "schema/remote/active.h"

using namespace standin;
using Proto::Game::IActiveProxy;

namespace {

constexpr int REBATE = 2028;
constexpr double LONGEST_SPIN = 4.6;

struct RebateTurntable : ActivityTest {
  /// The next draw wins that amount.
  void decide(int amount) {
    // This answer writes progress but pays nothing, so tests that use it check pointer and text,
    // not the purse. The amount is captured by value because the handler runs after decide() has
    // returned.
    server().replace([this, amount](Role& who, const IActiveProxy::rebateDraw&) {
      pv::Json progress = progressOf(who, activity(REBATE));
      setProgress(who, activity(REBATE),
                  progress.set("drawNum", progress["drawNum"].toInteger() + 1).set("num", amount));
    });
  }
  void draw() {
    tap("draw");
    wait(0.1);
    // Goes past even the longest spin, so that angle() is read at rest.
    step(LONGEST_SPIN);
    step();
  }
  // Full turns drop out; what counts is where the pointer rests.
  double angle() const { return std::fmod(find("pointer")->getRotation(), 360); }
};
using RebateScreens = RebateTurntable;

}  // namespace

TEST_F(RebateTurntable, StopsOnTheAmountThatTheServerGave) {
  // Of two slots with the same amount the first counts.
  constexpr int amounts[] = {10, 20, 30, 20, 80, 100};
  // Seven wheels for six draws, so one is left even after the last.
  pv::Json::List wheels(7, pv::Json("10,1#20,1#30,1#20,1#80,1#100,1"));
  activity(REBATE).showContent.set(
      "viewData", pv::Json().set("data", pv::Json().set("condt", "7,300").set("rate", wheels)));
  enterGame();
  openActivity(REBATE);
  for (int slot = 1; slot <= 6; ++slot) {
    const int amount = amounts[slot - 1];
    decide(amount);
    draw();
    // Slots are 60 degrees apart: slot 1 gives 330, slot 2 gives 30, slot 6 gives 270. Slot 4
    // holds 20 like slot 2 and so must stop at 30 too. Adding 360 keeps slot 1 from going
    // negative.
    EXPECT_EQ(angle(), (60 * (slot == 4 ? 2 : slot) - 90 + 360) % 360) << amount;
    EXPECT_TRUE(has("恭喜获得" + std::to_string(amount) + "元宝"));
    wait(1.5);
    EXPECT_EQ(angle(), 0) << "ready for the next draw";
  }
}

TEST_F(RebateTurntable, EachDrawHasItsOwnWheelAndIsPaid) {
  enterGame();
  openActivity(REBATE);
  server().dice.alwaysHigh();
  EXPECT_TRUE(has("已充值：350/600"));
  EXPECT_TRUE(has("可抽次数：2"));
  tap("draw");
  tap("draw");
  wait(1);
  EXPECT_TRUE(has("10元宝")) << "the old wheel turns";
  tap("draw");
  EXPECT_TRUE(has("转盘还在转，请稍候"));
  step(LONGEST_SPIN);
  // The same progress once more, between the stop and the payment: it must not bring the next
  // wheel early.
  pushProgress(role(), activity(REBATE));
  wait(0.1);
  EXPECT_TRUE(has("10元宝")) << "until its diamonds have arrived";
  wait(1.5);
  EXPECT_EQ(getProperty(role(), Define::PropertyIndex::P_YB), 100) << "a double tap draws once";
  EXPECT_TRUE(has("300元宝")) << "the second wheel";
  draw();
  wait(1.5);
  EXPECT_EQ(getProperty(role(), Define::PropertyIndex::P_YB), 400);
  Heard openings(EventType::PUBLIC_OPEN_MODULE);
  tap("立即充值");
  ASSERT_EQ(openings.size(), 1u);
  EXPECT_EQ(openings.front().moduleType, ModuleType::RECHARGE);

  pv::Json progress = progressOf(role(), activity(REBATE));
  setProgress(role(), activity(REBATE), progress.set("condt", 1000).set("drawNum", 4));
  wait(0.2);
  EXPECT_TRUE(has("次数已用完"));
  EXPECT_EQ(angle(), 0) << "a win that nobody asked for";
}

TEST_F(RebateTurntable, OddAnswersLeaveItUsable) {
  enterGame();
  openActivity(REBATE);
  server().replace([](Role&, const IActiveProxy::rebateDraw&) { refuse("今天不行"); });
  tap("draw");
  wait(0.2);
  EXPECT_TRUE(has("今天不行"));
  pv::Json progress = progressOf(role(), activity(REBATE));
  // This looks like the answer to a draw. Had the refusal left the page waiting, the pointer would
  // now turn to 30.
  setProgress(role(), activity(REBATE), progress.set("drawNum", 1).set("num", 30));
  wait(0.2);
  EXPECT_EQ(angle(), 0) << "the refused draw awaits nothing";

  decide(7);
  tap("draw");
  wait(0.2);
  EXPECT_TRUE(has("恭喜获得7元宝")) << "no slot has it";
  EXPECT_EQ(angle(), 0);
  EXPECT_TRUE(has("次数已用完") || has("立即充值"));

  EXPECT_TRUE(Cache::activityCache().rebateActionRunning);
  ModuleManager::close(ModuleType::ACTIVITY);
  EXPECT_FALSE(Cache::activityCache().rebateActionRunning) << "money tips show again";
}

TEST_F(RebateTurntable, TellsItsPrizesAloneAlsoOnAPageThatWasOpenedDuringADraw) {
  enterGame();
  openActivity(REBATE);
  // With 1.5 seconds of delay the answer finds its own page closed and a new one open.
  server().transient<Tampering>().delayOf = [](pv::RecordRef) { return 1.5; };
  press("draw");
  ModuleManager::close(ModuleType::ACTIVITY);
  openActivity(REBATE);
  wait(4);
  press("draw");
  EXPECT_TRUE(Cache::activityCache().rebateActionRunning);
}

TEST_F(RebateScreens, AfterTheLastDraw) {
  activity(REBATE).progress.set("condt", 1200).set("drawNum", 3);
  enterGame(demoRole());
  openActivity(REBATE);
  tap("draw");
  wait(2);
  shoot("activity/rebate_spinning");
  // 2 + 3 seconds exceed the longest spin of 4.6.
  step(3);
  wait(0.4);
  shoot("activity/rebate_won");
  wait(2);
  shoot("activity/rebate_used_up");
}
