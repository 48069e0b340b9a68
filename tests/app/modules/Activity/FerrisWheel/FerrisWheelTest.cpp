/*
 * Turns the lantern wheel and follows a prize from the server's push to the cabin under the
 * pointer and the tip. The button sends getActiveReward, while the prizes arrive as a separate
 * push of codes, which wait in the activity cache until they are told. Answer, push and animation
 * can therefore come in differing orders, and the tests close the window or change tabs in
 * between. pushResult() plays the server's part without a request.
 */
#include "ActivityTest.h"
#include "Tampering.h"
#include "app/managers/ModuleManager.h"
#include "schema/remote/cdlpublic.h"
#include "schema/remote/command.h"
#include "schema/remote/player.h"

using Proto::Game::IPlayerProxy;

namespace {

constexpr int WHEEL = 2008, CABINS = 8, POTION = 30000301, GEM = 25140;
// A turn has come to rest after this time, so waiting for less catches the wheel in motion.
constexpr double LONGEST_TURN = 1.2;

struct FerrisWheel : ActivityTest {
  void pushResult(const std::vector<int>& codes) {
    role().push(Proto::Command::EPublicCommand::ECmdPublicFerrisWheel,
                Proto::Public::SSeqInt{.intSeq = codes});
  }
  /// The cabin under the pointer, from 1.
  int topCabin() const {
    int top = 1;
    const auto height = [this](int cabin) { return find("cabin_" + std::to_string(cabin))->screenRect().y; };
    // y grows upwards, so the cabin with the largest y is on top.
    for (int cabin = 2; cabin <= CABINS; ++cabin)
      if (height(cabin) > height(top)) top = cabin;
    return top;
  }
  // Counts the requests of the whole test, so expected numbers add up from press to press.
  std::size_t requests() { return server().received.all<IPlayerProxy::getActiveReward>().size(); }
  std::int64_t turnsLeft() { return standin::progressOf(role(), activity(WHEEL))["num"].toInteger(); }
};
using FerrisWheelScreens = FerrisWheel;

}  // namespace

TEST_F(FerrisWheel, StopsOnEachPrizeAndNamesWhatWasWon) {
  enterGame();
  openActivity(WHEEL);
  const std::pair<int, const char*> prizes[CABINS] = {
      {12101001, "获得锦绣华裳×2"}, {30000301, "获得金创药×20"}, {25140, "获得二品赤砂石×2"},
      {20049, "获得碎玉×10"},       {28181, "获得渡口行囊×2"},   {29003, "获得习武札记×4"},
      {28202, "获得老山参×6"},      {28151, "获得熟铁×10"}};
  for (int cabin = CABINS; cabin > 0; --cabin) {
    const auto& [code, tip] = prizes[cabin - 1];
    // The wheel stops at the first code that has a cabin. The prize comes twice, and the tip must
    // add both up, as in 5 + 5 = 10.
    pushResult({11121, code, code});  // the first has no cabin
    wait(LONGEST_TURN);
    EXPECT_EQ(topCabin(), cabin);
    EXPECT_TRUE(has(tip)) << tip;
  }
}

TEST_F(FerrisWheel, ADoubleTapTurnsOnceAndTheFourthPressTurnsAll) {
  // High dice make the three single turns win the same prize, 5 pieces each, hence 3 * 5 in the
  // bag.
  server().dice.alwaysHigh();
  enterGame();
  openActivity(WHEEL);
  const std::int64_t turns = turnsLeft();
  for (int press = 1; press <= 3; ++press) {
    tap("转动");
    tap("转动");
    wait(0.1);
    EXPECT_EQ(requests(), press);
    wait(LONGEST_TURN + 1);
  }
  EXPECT_EQ(turnsLeft(), turns - 3);
  EXPECT_EQ(standin::bagOf(role()).count(28151), 3 * 5);
  tap("全部转动");
  wait(LONGEST_TURN);
  // One request takes all that is left after three turns, 12 - 3 = 9.
  EXPECT_EQ(server().last<IPlayerProxy::getActiveReward>().jsonStr, R"({"num":9})");
  EXPECT_EQ(turnsLeft(), 0);
  EXPECT_EQ(standin::bagOf(role()).count(12101001), 1) << "one within twenty turns is sure";
  EXPECT_TRUE(has("前往"));
}

TEST_F(FerrisWheel, CanBeTurnedAgainAfterARefusalALostAnswerAndAnotherTab) {
  enterGame();
  openActivity(WHEEL);
  server().replace(
      [](standin::Role&, const IPlayerProxy::getActiveReward&) { standin::refuse("轮子卡住了"); });
  tap("转动");
  wait();
  EXPECT_TRUE(has("轮子卡住了"));
  tap("转动");
  wait(0.2);
  EXPECT_EQ(requests(), 2);

  pushResult({GEM});
  wait(0.2);
  // The tab changes after 0.2 seconds, in mid-turn. The prize must be told at once and its code
  // cleared, or it would be told again later.
  tap("方格寻宝");
  waitFor("获得二品赤砂石×1");  // nobody will see it stop
  EXPECT_TRUE(Cache::activityCache().ferrisWheelCode.empty());
  tap("八仙灯轮");
  wait();
  tap("转动");
  wait(0.2);
  EXPECT_EQ(requests(), 3);
  pushResult({POTION});
  wait(LONGEST_TURN);
  EXPECT_EQ(topCabin(), 2);
}

TEST_F(FerrisWheel, TellsItsPrizesAloneAlsoOnAPageThatWasOpenedDuringATurn) {
  enterGame();
  openActivity(WHEEL);
  // The window closes before the delayed answer is there, so the result meets a page that did not
  // ask for it.
  server().transient<standin::Tampering>().delayOf = [](pv::RecordRef) { return 1.5; };
  press("转动");
  ModuleManager::close(ModuleType::ACTIVITY);
  openActivity(WHEEL);
  wait(4);
  press("转动");
  EXPECT_TRUE(Cache::activityCache().ferrisWheelCode.contains(POTION));
}

TEST_F(FerrisWheel, AResultAfterItsAnswerIsNotToldAgainLater) {
  enterGame();
  openActivity(WHEEL);
  tap("方格寻宝");
  wait();
  // The result arrives while another tab is shown. The handler below answers without any prize, so
  // a tip after the next turn could only come from this old result.
  pushResult({POTION});
  wait();
  tap("八仙灯轮");
  wait();
  server().replace([](standin::Role&, const IPlayerProxy::getActiveReward&) {});
  press("转动");
  EXPECT_FALSE(has("获得金创药×10"));
}

TEST_F(FerrisWheel, CountsWhatIsRechargedAndSkipsTheTurnIfAsked) {
  // The code is given as text, and the amount in the tip is the "num" of the content.
  activity(WHEEL).showContent.set(
      "viewData",
      *pv::jsonDecode(R"({"charge": 50, "consume": 9, "rewards": [{"code": "20049", "num": 2, "max": 7}]})"));
  activity(WHEEL).progress.set("charge", 300);
  enterGame();
  openActivity(WHEEL);
  EXPECT_TRUE(has("已充值：300"));
  EXPECT_TRUE(has("每充值50元宝，可转1次"));
  tap("跳过动画");
  pushResult({20049});
  // Far shorter than a turn, so the tip proves that the animation was skipped.
  wait(0.1);
  EXPECT_TRUE(has("获得碎玉×2"));
}

TEST_F(FerrisWheelScreens, ThePrizesFly) {
  enterGame(demoRole());
  openActivity(WHEEL);
  pushResult({GEM, POTION});
  wait(LONGEST_TURN);
  shoot("activity/lantern_wheel_won");
}
