/*
 * Tests the page on which players reach goals and claim a word for each. The goals come with the
 * activity's content, the progress from the server, and WordGoal decides from both which control a
 * goal gets. Claims go out as getActiveReward with the goal's type, and the tests check them in
 * the bag, in the stored progress and on the screen. Content has to be changed before enterGame(),
 * as goFor() does, whereas progress can also change while the page is open.
 */
#include "ActivityTest.h"
#include "Heard.h"
#include "Tampering.h"
#include "app/gamebase/queries/ActivityQueries.h"
#include "app/gamebase/queries/SlotQueries.h"
#include "app/managers/ModuleManager.h"
#include "app/modules/Activity/ActivityEvents.h"
#include "app/modules/Activity/CollectWord/WordGoal.h"
#include "app/modules/Public/ViewEvents.h"
#include "schema/remote/command.h"
#include "schema/remote/gamemsgex.h"
#include "schema/remote/player.h"

struct CollectWord : ActivityTest {
  /// Shows that goal alone, and taps its button.
  void goFor(const std::string& goal);
};
using enum Proto::Public::EGameBehaviorDef;
using Proto::Game::IPlayerProxy;

static constexpr int WORDS = 2005, JADE = 20049, POTION = 30000301;

// Enters the game anew on each call, so one test can try several goals in turn.
void CollectWord::goFor(const std::string& goal) {
  activity(WORDS).showContent.set("viewData", *pv::jsonDecode(R"({"data": [)" + goal + "]}"));
  enterGame();
  openActivity(WORDS);
  tap("前往");
}

TEST_F(CollectWord, OffersWhatTheProgressAllows) {
  enterGame();
  using enum WordGoal::Control;
  struct Case {
    WordGoal::Behavior type;
    std::int64_t progress;
    bool isClaimed;
    WordGoal::Control control;
  };
  const auto expect = [](const std::vector<Case>& cases) {
    for (const auto& [type, progress, isClaimed, control] : cases) {
      // The goal is always 10, so a progress of 9 is one short and 10 has just reached it.
      const WordGoal goal{.type = type, .condt = 10, .progress = progress};
      EXPECT_EQ(goal.findControl(isClaimed), control) << static_cast<int>(type) << " " << progress;
    }
  };
  // Being online needs no screen to go to, so it shows nothing until it is reached. Earning money
  // can be claimed again after a claim, while EGameBehaviorEquipCopy stays at "go" even with 10 of
  // 10.
  expect({{EGameBehaviorEquipCopy, 10, false, go},
          {EGameBehaviorOnline, 9, false, none},
          {EGameBehaviorOnline, 10, false, get},
          {EGameBehaviorOnline, 10, true, done},
          {EGameBehaviorActivity, 9, false, go},
          {EGameBehaviorActivity, 9, true, done},
          {EGameBehaviorGenMoney, 10, true, get},
          {EGameBehaviorDailyTask, 9, false, go},
          {EGameBehaviorTransport, 9, false, go}});
  // 30 minutes / 60 = 0.5 hours.
  EXPECT_EQ((WordGoal{.type = EGameBehaviorOnline, .condt = 30}.description()), "在线0.5小时");
  // With these answers nothing more can be done today, so 9 of 10 turns from "go" into "done". A
  // goal that is reached can still be claimed.
  featureQueries<SlotQueries>().getDailyTask.answer({.takenToday = 10, .total = 10});
  featureQueries<ActivityQueries>().getFinishedNum.answer(3);  // the most that count for an escort
  expect({{EGameBehaviorDailyTask, 9, false, done},
          {EGameBehaviorDailyTask, 10, false, get},
          {EGameBehaviorTransport, 9, false, done},
          {EGameBehaviorGuildMission, 9, false, go}});
}

TEST_F(CollectWord, AWordIsPaidOnceAndWhatIsLeftCountsOn) {
  enterGame();
  openActivity(WORDS);
  EXPECT_TRUE(has("活跃度达到50")) << "the list begins at the first word to claim";
  tap("领取奖励[1]");
  wait();
  EXPECT_EQ(server().last<IPlayerProxy::getActiveReward>().jsonStr, R"({"type":5})");
  EXPECT_EQ(standin::bagOf(role()).count(POTION), 5);
  // The same tap now reaches another word, which pays jade instead of potions.
  tap("领取奖励[1]");
  wait();
  EXPECT_EQ(standin::bagOf(role()).count(JADE), 3);
  // A claim uses up only what the goal asks for, so a rest remains instead of zero.
  EXPECT_EQ(standin::progressOf(role(), activity(WORDS))["2"].toInteger(), 2500);

  // Sends the claim past the button, as the page no longer offers it. The bag must still hold the
  // 5 potions of the first claim.
  EventDispatcher::dispatchEvent(EventType::COLLECT_WORD, {{.activeCode = EActiveType::EActiveTypeCollectWord,
                                                            .jsonStr = R"({"type":5})"}});
  wait();
  EXPECT_EQ(standin::bagOf(role()).count(POTION), 5) << "a forged claim";
}

TEST_F(CollectWord, MinutesAndCoinsCountWhileThePageIsOpen) {
  enterGame();
  openActivity(WORDS);
  const auto done = [this](const char* type) {
    return progressOf(role(), activity(WORDS))[type].toInteger();
  };
  const std::int64_t minutes = done("4"), income = done("2");
  for (int minute = 0; minute < 2; ++minute) skipTime(60);
  give(role(), {standin::coins(700)});
  take(role(), {standin::coins(200)});
  // Read from the server's progress, two skipped minutes count as two. Only the 700 coins gained
  // count as income; spending 200 takes nothing back.
  EXPECT_EQ(done("4"), minutes + 2);
  EXPECT_EQ(done("2"), income + 700);
  wait();
  EXPECT_TRUE(has(std::to_string(income + 700) + "/10000"));
}

TEST_F(CollectWord, ARefusedClaimTellsWhy) {
  enterGame();
  openActivity(WORDS);
  server().replace([](standin::Role&, const IPlayerProxy::getActiveReward&) { standin::refuse("背包满了"); });
  tap("领取奖励[1]");
  waitFor("背包满了");
}

TEST_F(CollectWord, FollowsThePushOfASingleGoal) {
  enterGame();
  openActivity(WORDS);
  // This push carries one goal instead of the whole progress, and the row has to change from it
  // alone.
  role().push(
      Proto::Command::EPublicCommand::ECmdPublicUpdateCollectWordProgress,
      Proto::Game::SCollectWordProgress{.activeId = WORDS, .type = 6, .progress = 4, .hadGet = false});
  wait();
  EXPECT_TRUE(has("4/5"));
}

TEST_F(CollectWord, NewsLeavesTheListWhereThePlayerHasScrolledIt) {
  enterGame();
  // Answers take 1.5 seconds, so the position is noted before they arrive and compared after 2
  // seconds, when the list has been refreshed.
  server().transient<standin::Tampering>().delayOf = [](pv::RecordRef) { return 1.5; };
  openActivity(WORDS);
  const auto scrollAndHear = [this] {
    drag({300, 400}, {300, 450});
    const pv::Rect goal = find("活跃度达到50")->screenRect();
    wait(2);
    EXPECT_EQ(find("活跃度达到50")->screenRect(), goal);
  };
  scrollAndHear();  // before the first answer
  give(role(), {standin::coins(700)});
  scrollAndHear();
}

TEST_F(CollectWord, AGoalWithoutAScreenSaysSoAndClosesTheWindow) {
  // Both unknown kinds of goals and known ones without a target must end in the message, with the
  // window closed.
  for (const char* goal : {R"({"type": 18, "condt": 3})", R"({"type": 6, "condt": 3})",
                           R"({"type": 5, "condt": 99})", R"({"type": 9, "condt": 3})"}) {
    goFor(goal);
    waitFor("暂未开放");
    EXPECT_FALSE(ModuleManager::isOpened(ModuleType::ACTIVITY)) << goal;
  }
}

TEST_F(CollectWord, GoingThereClosesTheWindow) {
  // Without friends the player still gets to the friend window, with a hint on top.
  goFor(R"({"type": 8, "condt": 99, "code": 28172, "num": 1})");
  wait();
  EXPECT_TRUE(has("你还没有好友，先去结识几位吧"));
  EXPECT_FALSE(ModuleManager::isOpened(ModuleType::ACTIVITY));
  EXPECT_TRUE(ModuleManager::isOpened(ModuleType::FRIEND));
}
