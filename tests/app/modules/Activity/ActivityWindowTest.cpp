/*
 * Exercises the window around the activities: its icons and tabs, what it does when an activity
 * begins, changes or ends, and where its buttons lead. Tests change an activity on the server's
 * side and push it to the role; the client keeps its own copy in the activity cache, from which
 * window and icons are drawn. One that ends while its page is open stays in the cache, marked
 * isNotWork, until the next entry. A last suite takes a picture of every sample activity.
 */
#include "ActivityTest.h"
#include "Heard.h"
#include "Strain.h"
#include "app/gamebase/mvc/Feature.h"
#include "app/managers/ModuleManager.h"
#include "app/modules/Activity/ActivityComs.h"
#include "app/modules/Activity/ActivityEvents.h"
#include "app/modules/Map/MapGotoEvents.h"
#include "app/modules/Public/PublicEvents.h"
#include "engine/core/Clock.h"

using ActivityWindows = ActivityTest;
using Proto::Game::IPlayerProxy;

namespace {

constexpr int SPENDING = 2001, LEVEL_GIFTS = 2023, LEVEL_TOPLIST = 2035, WAYS_TO_GROW = 3002, JADE = 20049;

// Runs once for each sample file, whose name is the parameter.
struct ActivityScreens : SampleActivities, testing::WithParamInterface<std::string> {
  /// Both heights of a screen; in a quick run one of them.
  static std::vector<int> heights() {
    if (strain() > 0 || std::getenv("PICTURES")) return {1334, 1624};
    // The length of the name decides: even gives 1334, odd 1624. A given activity thus has the
    // same height in every quick run, while both heights still occur among them.
    return {GetParam().size() % 2 == 0 ? 1334 : 1624};
  }
};

}  // namespace

TEST_F(ActivityWindows, AStagedRewardIsPaidOnceAndItsRowFollows) {
  standin::raiseToLevel(role(), 12);
  enterGame();
  tap("btn_pake_activity");
  tap("festival");
  wait();
  EXPECT_FALSE(has("去充值")) << "no money raises a level";
  // The second row is the tier of level 10, which level 12 has passed.
  tap("领取[2]");
  wait();
  const auto claim = server().last<IPlayerProxy::getActiveReward>();
  EXPECT_EQ(claim.activeCode, LEVEL_GIFTS);
  EXPECT_EQ(claim.jsonStr, R"({"condt":10})");
  EXPECT_EQ(standin::bagOf(role()).count(JADE), 2);
  EXPECT_FALSE(has("领取[2]"));

  // The same claim again, as a forged client would send it.
  EventDispatcher::dispatchEvent(
      EventType::ACTIVITY_GET_REWARD_RES,
      {{.activeCode = EActiveType::EActiveTypePlayerLevel, .jsonStr = claim.jsonStr}});
  wait();
  EXPECT_EQ(standin::bagOf(role()).count(JADE), 2);
}

TEST_F(ActivityWindows, OpenByIconsThatComeAndGoWithTheirActivities) {
  enterGame(demoRole());
  tap("btn_pake_activity");
  tap("luck");
  wait();
  EXPECT_TRUE(has("碰碰运气"));
  ModuleManager::close(ModuleType::ACTIVITY);

  // Noted before the push, to see that renewed activities do not move their icon.
  const double place = find("luck")->getPositionX();
  for (standin::Activity& each : standin::activitiesOf(server())) {
    if (each.showContent["iconName"] != pv::Json("luck")) continue;
    // Every activity behind this icon must end, or the icon would rightly remain.
    each.endDt = pv::Clock::now() + 1;
    standin::pushActivity(role(), each);
  }
  wait();
  EXPECT_EQ(find("luck")->getPositionX(), place) << "a renewed one stays there";
  skipTime(61);
  wait();
  EXPECT_TRUE(has("ranking"));
  EXPECT_FALSE(has("luck"));
}

TEST_F(ActivityWindows, FollowWhatBeginsAndEnds) {
  standin::Activity& spending = activity(2001);
  const auto isKnown = [&] { return Cache::activityCache().getActivityById(spending.id) != nullptr; };
  spending.startDt = pv::Clock::now() + 3600;
  enterGame();
  EXPECT_FALSE(isKnown());
  // The activity has to appear by itself when its time comes, without a new entry.
  skipTime(3600);
  EXPECT_TRUE(isKnown());
  openActivity(2001);
  spending.endDt = pv::Clock::now() + 1;
  standin::pushActivity(role(), spending);
  skipTime(61);
  wait();
  EXPECT_TRUE(Cache::activityCache().getActivityById(spending.id)->isNotWork);
  // Opening another page lets the finished one go: its tab is no longer there.
  openActivity(LEVEL_GIFTS);
  EXPECT_FALSE(has(spending.name));
  enterGame();
  EXPECT_FALSE(isKnown());
}

TEST_F(ActivityWindows, KeepWhatTheyShowWhenTheActivityEnds) {
  constexpr int GROUP_BUY = 2039, GOLD_WASHING = 3144;
  enterGame();
  // The new end is pushed before the page opens, so the client knows it; the waits of 10 seconds
  // below then carry the open page past it.
  const auto openUntilTheEnd = [this](int code) {
    activity(code).endDt = pv::Clock::now() + 5;
    standin::pushActivity(role(), activity(code));
    openActivity(code);
  };
  for (const auto& [code, node] : {std::pair{GROUP_BUY, "buyers"}, {GOLD_WASHING, "credit"}}) {
    openUntilTheEnd(code);
    const std::string before = find(node)->caption();
    wait(10);
    EXPECT_TRUE(Cache::activityCache().getActivityById(activity(code).id)->isNotWork);
    EXPECT_EQ(find(node)->caption(), before);
  }

  openUntilTheEnd(LEVEL_TOPLIST);
  wait(10);
  // Leaving the tab and coming back builds the page again after the end, which is harder than just
  // leaving it untouched.
  press("修为榜");
  press("等级榜");
  EXPECT_TRUE(has("我的等级：1级"));

  openUntilTheEnd(SPENDING);
  wait(10);
  press("活动预告");
  press("累计消费");
  EXPECT_TRUE(has("已累计消费：620元宝"));
  // The button is still there, but the server refuses the claim and the page tells why.
  press("领取");
  EXPECT_TRUE(has("活动已结束")) << "a late claim";
}

TEST_F(ActivityWindows, TellTheNewEndOfAnActivityThatIsExtended) {
  enterGame();
  openActivity(LEVEL_GIFTS);
  standin::Activity& gifts = activity(LEVEL_GIFTS);
  // The expected text is made from the client's copy in the cache, here and again after the push,
  // so the test does not depend on how a period is worded.
  const std::string before =
      ActivityComs::periodText(*Cache::activityCache().getActivityById(gifts.id), 120297);
  EXPECT_TRUE(has(before));
  gifts.endDt += 86400;
  standin::pushActivity(role(), gifts);
  wait();
  EXPECT_FALSE(has(before));
  EXPECT_TRUE(has(ActivityComs::periodText(*Cache::activityCache().getActivityById(gifts.id), 120297)));
}

TEST_F(ActivityWindows, GoFromOneActivityToAnother) {
  enterGame();
  openActivity(LEVEL_GIFTS);
  openActivity(LEVEL_TOPLIST);
  EXPECT_TRUE(has("修为榜"));
  EXPECT_FALSE(has("冲级大礼"));
}

TEST_F(ActivityWindows, ShowWhatHasChangedBehindAnotherTab) {
  enterGame(demoRole());
  openActivity(LEVEL_GIFTS);
  tap("变强之路");
  // A copy: the role is told of a change that the server's own activity does not have. The page is
  // hidden at that time and must show the new tier when its tab is chosen again.
  standin::Activity changed = activity(LEVEL_GIFTS);
  const pv::Json tier = pv::Json().set("condt", 33).set("rewards", "3,20049,1");
  changed.showContent.set("viewData", pv::Json().set("data", pv::Json::List{tier}));
  standin::pushActivity(role(), changed);
  wait();
  tap("冲级大礼");
  wait();
  EXPECT_TRUE(has("第1档：达到33级"));
}

TEST_F(ActivityWindows, ARecommendedFunctionLeadsToItsNpc) {
  enterGame(demoRole());
  openActivity(WAYS_TO_GROW);
  // Has to exist before the tap in order to hear the event.
  const Heard walks(EventType::MAP_GOTO_AND_TALK);
  // The path goes from the entry up to its row and down to the button in it, since other rows have
  // a button with the same caption.
  tap("副本/../前往");
  EXPECT_EQ(std::get<MapPlace>(walks.at(0).npc).entityId, 602);
  EXPECT_FALSE(ModuleManager::isOpened(ModuleType::ACTIVITY));
}

TEST_F(ActivityWindows, ButtonsForWindowsThatAreNotThereLeadToWhatServes) {
  constexpr int POWER_TOPLIST = 4006, BOSS_KILLS = 2016;
  enterGame(demoRole());
  openActivity(POWER_TOPLIST);
  press("去提升");
  EXPECT_TRUE(has("学艺"));
  openActivity(BOSS_KILLS);
  press("前往");
  EXPECT_TRUE(has("首领身上的好东西"));
  openActivity(SPENDING);
  press("去消费[1]");
  EXPECT_TRUE(has("goods/金创药"));
}

TEST_F(ActivityWindows, WithoutAPageThatTellsHowToGrowTheButtonSaysSo) {
  // Ended before the client enters, so it never learns of the page to which the button would lead.
  activity(WAYS_TO_GROW).endDt = 0;
  enterGame();
  openActivity(4006);
  press("去提升");
  EXPECT_TRUE(has("暂未开放"));
}

TEST_F(ActivityWindows, TheAmountSpentFollowsAPurchaseAboveThePage) {
  constexpr int ROAD_OF_PRIZES = 2015;
  activity(ROAD_OF_PRIZES).progress.set("hadGet", pv::Json::List{3, 6, 9});  // nothing waits
  // Exactly the price of the purchase below: 850 + 50 = 900.
  give(role(), {standin::ingots(50)});
  enterGame();
  openActivity(ROAD_OF_PRIZES);
  EXPECT_TRUE(has("本轮消费：850"));
  press("前往");
  press("tab2");
  press("goods/百宝锦囊/../btn_buy");
  press("btn_confirm");
  EXPECT_TRUE(has("本轮消费：900"));
}

TEST_F(ActivityWindows, EachTypeHasARowInTheTestWindow) {
  enterGame();
  const auto rows = Features::testRows();
  const auto row = std::ranges::find(rows, "活动：开服盛典", &Features::TestRow::caption);
  // Must stop the test on failure, because the next line uses the row.
  ASSERT_NE(row, rows.end());
  row->open();
  wait();
  EXPECT_TRUE(has("累计消费"));
}

/// Those that need what the game lacks, such as recharging.
TEST_F(SampleActivities, OfWhatTheGameLacksAreForTheDemoAndWhoeverAsks) {
  constexpr int RECHARGE_TOPLIST = 4057, WEEK = 7 * 86400;
  // Icon, toplist and seven-day map have to agree, whether the samples are there or not. The
  // button is pressed a second time to fold the icons away again, so the lambda can be called
  // repeatedly.
  const auto isFound = [this] {
    press("btn_pake_activity");
    const bool hasIcon = has("recharge_gifts");
    EXPECT_EQ(Cache::activityCache().getActivityById(RECHARGE_TOPLIST) != nullptr, hasIcon);
    EXPECT_EQ(Cache::activityCache().sevenCodeMap.empty(), !hasIcon);
    press("btn_pake_activity");
    return hasIcon;
  };
  standin::Role& player = newRole("石头");
  enterGame(demoRole());
  EXPECT_TRUE(isFound());
  enterGame(player);
  EXPECT_FALSE(isFound());
  skipTime(WEEK);
  wait();
  EXPECT_FALSE(isFound()) << "when they begin anew";

  const auto rows = Features::testRows();
  // The wish for all samples holds for this stay: it survives the new week, but not the next
  // entry.
  std::ranges::find(rows, "活动：全部样品", &Features::TestRow::caption)->open();
  wait();
  EXPECT_TRUE(isFound());
  skipTime(WEEK);
  wait();
  EXPECT_TRUE(isFound());
  enterGame(player);
  EXPECT_FALSE(isFound()) << "at the next entry";
}

/// Each sample activity gets a picture without being asked.
TEST_P(ActivityScreens, ShowsThatActivity) {
  // Several activities may share a file, so the one that is running now is taken.
  const auto served = std::ranges::find_if(standin::activitiesOf(server()), [](const auto& each) {
    return each.file == GetParam() && each.isRunning();
  });
  for (const int height : heights()) {
    // Set before the entry, so that the game is laid out for this height from the start.
    pv::setWinSize({750, static_cast<double>(height)});
    enterGame(demoRole());
    openActivity(static_cast<int>(served->code));
    wait(1);
    shoot("activity/" + GetParam() + (height == 1334 ? "" : "_" + std::to_string(height)));
  }
}

// The file name also becomes the name of the test, so it must be unique and consist of letters,
// digits and underscores.
INSTANTIATE_TEST_SUITE_P(Every, ActivityScreens, testing::ValuesIn(standin::activityFiles()),
                         [](const auto& test) { return test.param; });
