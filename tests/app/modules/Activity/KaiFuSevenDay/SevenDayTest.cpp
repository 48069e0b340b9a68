#include "ActivityTest.h"
#include "Heard.h"
#include "Tampering.h"
#include "app/managers/ModuleManager.h"
#include "app/modules/Activity/ActivityEvents.h"
#include "app/modules/MainUI/ActivityIconEvents.h"
#include "app/modules/Player/MenuEvents.h"
#include "app/modules/Public/Cache/ServerTimeCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "engine/core/Clock.h"
#include "schema/binary/remotecall.h"
#include "schema/remote/activity.h"
#include "schema/remote/command.h"
#include "schema/remote/player.h"
#include "schema/remote/toplist.h"

using Proto::Command::EPublicCommand;
using Proto::Game::IActivityProxy;
using Proto::Game::IPlayerProxy;
using Proto::Game::IToplistProxy;

namespace {

constexpr int JADE = 20049, POTION = 30000301;
constexpr int TODAYS_CONTEST = 4069, WELFARE = 4053, SECOND_WINDOW = 3161, POWER_CONTEST = 4091;

/// The sample's third day is today: the contest of weapons.
struct SevenDays : ActivityTest {
  // Stage 205 can be claimed and stage 103 has been. A stage is a hundred times its grade plus its
  // stars, so 205 is shown as 2阶5星 and 300 as 3阶0星.
  SevenDays() {
    activity(TODAYS_CONTEST).progress =
        pv::Json().set("canGet", pv::Json::List{205}).set("hadGet", pv::Json::List{103});
    // The welfare's tiers go by the ingots recharged. Both 0 and 60 can be claimed, and the tier
    // of 60 can be claimed twice.
    activity(WELFARE).progress =
        pv::Json().set("canGet", pv::Json::List{0, 60}).set("hadGet", pv::Json::List());
  }
  void open(standin::Role& played) {
    enterGame(played);
    openActivity(TODAYS_CONTEST);
  }
  void open() { open(role()); }
  // Pushes a new map of days to the client. A full day holds three codes in this order: the
  // contest, its toplist and its welfare.
  void deal(const std::map<int, std::vector<int>>& days) {
    role().push(EPublicCommand::ECmdPublicSevenDayActiveInfo,
                Proto::Public::SDictIntSeqInt{.intSeqIntDict = {days.begin(), days.end()}});
    wait();
  }
  void passMidnight() {
    constexpr std::int64_t A_DAY = 86400;
    // Stops three seconds before midnight. With 80000 seconds of the day gone, it skips 6397.
    skipTime(static_cast<double>(A_DAY - pv::Clock::now() % A_DAY - 3));
    // The client's clock is a little behind, so the new day's list comes on the old day.
    Cache::serverTimeCache().startClock(ServerTimeCache::timeToSecondTime(pv::Clock::now()) - 2);
    // The server's midnight comes after three seconds and the client's two seconds later, so ten
    // seconds cover both.
    wait(10);
  }
  // Counts the requests for the activities of a day, which shows whether an answer was kept or
  // fetched again.
  std::size_t fetches() { return server().received.all<IActivityProxy::getSevenDayActiveData>().size(); }
};
using SevenDayScreens = SevenDays;

}  // namespace

TEST_F(SevenDays, AStageIsClaimedOnItsDay) {
  open();
  EXPECT_TRUE(has("神兵比拼"));
  EXPECT_TRUE(has("warning[3]")) << "on the day, its stages and its welfare";
  const auto before = standin::bagOf(role()).count(JADE);
  tap("领取");
  wait();
  const auto claim = server().last<IPlayerProxy::getActiveReward>();
  EXPECT_EQ(claim.activeCode, TODAYS_CONTEST);
  EXPECT_EQ(claim.jsonStr, R"({"condt":205})");
  EXPECT_EQ(standin::bagOf(role()).count(JADE), before + 5);
  EXPECT_FALSE(has("领取"));
  // The stage's mark goes out with the claim, while those of the welfare stay.
  EXPECT_TRUE(has("warning[2]"));
  EXPECT_FALSE(has("warning[3]"));
}

TEST_F(SevenDays, ListEveryStageAlsoThoseOfAnEarlierCycle) {
  constexpr int PET_LIGHT = 4049;
  // The list is JSON inside a string. Both contests get the same stage 300, but only the contest
  // of weapons may show it.
  for (const int code : {TODAYS_CONTEST, PET_LIGHT}) activity(code).progress.set("up_get_rwards", "[300]");
  open();
  tap("进阶");
  EXPECT_TRUE(has("神兵3阶0星"));
  openActivity(PET_LIGHT);
  EXPECT_TRUE(has("宠光2阶5星"));
  EXPECT_FALSE(has("宠光3阶0星")) << "other contests leave it out";
}

TEST_F(SevenDays, TheWelfareOfTodayIsClaimed) {
  open();
  tap("福利");
  const auto before = standin::bagOf(role()).count(POTION);
  tap("领取[1]");
  wait();
  EXPECT_EQ(server().last<IPlayerProxy::getActiveReward>().activeCode, WELFARE);
  EXPECT_EQ(standin::bagOf(role()).count(POTION), before + 3);
  EXPECT_TRUE(has("第2档：充值60元宝，可领2次（剩余2/2）"));
  // Each claim uses up one of the two. The button has to stay after the first and go after the
  // second.
  tap("领取");
  wait();
  EXPECT_TRUE(has("第2档：充值60元宝，可领2次（剩余1/2）"));
  tap("领取");
  wait();
  EXPECT_TRUE(has("第2档：充值60元宝，可领2次（剩余0/2，已领完）"));
  EXPECT_FALSE(has("领取"));
}

TEST_F(SevenDays, ADayThatIsOverOffersNothingToClaim) {
  // The day is skipped before entering, so the client never sees the third day as today and has
  // only the progress to go by.
  skipTime(86400);
  enterGame();
  openActivity(SECOND_WINDOW);
  wait(2);
  tap("day_3/plate");
  wait(1);
  EXPECT_TRUE(has("page_3/进阶奖励")) << "the stage was within reach on its day";
  EXPECT_FALSE(has("page_3/领取"));
}

TEST_F(SevenDays, AnotherDayIsFetchedOnceADay) {
  open();
  tap("第五日");
  wait();
  EXPECT_TRUE(has("光环比拼"));
  tap("进阶");
  EXPECT_TRUE(has("光环2阶5星"));
  EXPECT_FALSE(has("前往")) << "its day has not come";
  tap("第三日");
  tap("第五日");
  wait();
  // Going back to the third day and again to the fifth costs no second request.
  EXPECT_EQ(fetches(), 1u);
  skipTime(86400);
  tap("第六日");
  wait();
  tap("第五日");
  wait();
  // The first fetch was made yesterday. Today the sixth day is fetched, and the fifth once more
  // because its answer has grown old.
  EXPECT_EQ(fetches(), 3u);
}

TEST_F(SevenDays, AnAnswerIsKeptAfterTheWindowHasClosed) {
  open();
  tap("第五日");
  // There is no wait after the tap, so the window closes before the answer has come. The answer
  // must still be stored, or the second tap on the fifth day would fetch again.
  ModuleManager::close(ModuleType::ACTIVITY);
  wait();
  openActivity(TODAYS_CONTEST);
  tap("第五日");
  EXPECT_TRUE(has("光环比拼"));
  EXPECT_EQ(fetches(), 1u);
}

TEST_F(SevenDays, DaysMayBeDealtAnewWhileOneIsFetched) {
  open();
  // Only answers to requests are held back for two seconds. Other messages pass at once, so the
  // new map below overtakes the answer for the fifth day.
  server().transient<standin::Tampering>().delayOf = [](pv::RecordRef message) -> std::optional<double> {
    return message.get<Protos::ServerRemoteAnswer>() ? 2 : 0;
  };
  tap("第五日");
  deal({{3, {TODAYS_CONTEST, 4068, WELFARE}}, {5, {4046, 4041, WELFARE}}});
  EXPECT_TRUE(has("神兵比拼"));
  wait(3);
  // The new map gives the fifth day another contest, 灵光 instead of 光环. The late answer must not
  // bring back the old one.
  EXPECT_TRUE(has("灵光比拼"));
}

TEST_F(SevenDays, TheToplistNamesWhoHasTheStageForTheirPlace) {
  auto& places = activity(4068).showContent;
  pv::Json view = places["viewData"];
  // The first place asks for stage 100, which somebody has reached. The second asks for 999900,
  // shown as 9999阶0星, so it stays vacant and tells what it takes.
  view.set("rewards", pv::Json::List{pv::Json().set("condt", 100).set("rewards", "3,20049,1"),
                                     pv::Json().set("condt", 999900).set("rewards", "3,20049,1")});
  places.set("viewData", view);
  open();
  tap("排行");
  wait(1);
  EXPECT_TRUE(has("虚位以待"));
  EXPECT_TRUE(has("9999阶0星可上榜"));
  EXPECT_FALSE(has("1阶0星可上榜")) << "somebody holds the first place";
  EXPECT_TRUE(has("我的名次：未上榜"));
}

TEST_F(SevenDays, AToplistByPowerListsOnlyThoseThatItHolds) {
  // Here condt is 0 and the places are given by power: 900 for the first and 300 for the second.
  activity(4068).showContent.set("viewData", *pv::jsonDecode(R"({"rewards": [
      {"condt": 0, "use_lv": 1, "welfare": 900, "rewards": "3,20049,1"},
      {"condt": 0, "use_lv": 1, "welfare": 300, "rewards": "3,20049,1"}]})"));
  server().replace([](standin::Role&, const IToplistProxy::getImmediateToplistInfo&) {
    // The leader's 950 fills the first place. The player's own rank of 350 lies far beyond the two
    // places, so it has to read as not listed, and the vacant second place shows its 300.
    return IToplistProxy::getImmediateToplistInfo::Results{
        .toplists = {{.rank = 1, .ownerId = 5, .valueTwo = 950}}, .rank = 350};
  });
  open();
  tap("排行");
  wait(1);
  EXPECT_TRUE(has("我的名次：未上榜"));
  EXPECT_TRUE(has("的神兵修为达到300，"));
}

TEST_F(SevenDays, DaysWithoutAContestSaySo) {
  enterGame();
  // Each day here lacks a contest in another way: codes that lead to none, an empty list, a list
  // with one code instead of three, and a day below 1. The seventh day is missing altogether.
  deal({{1, {1, 2, 3}},
        {2, {}},
        {3, {TODAYS_CONTEST, 4068, WELFARE}},
        {4, {4046}},
        {-5, {4046, 4041, WELFARE}}});
  openActivity(TODAYS_CONTEST);
  EXPECT_TRUE(has("神兵比拼"));
  for (const char* day : {"第一日", "第二日", "第四日", "第七日"}) {
    SCOPED_TRACE(day);
    tap(day);
    wait();
    EXPECT_TRUE(has("这一天没有比拼"));
    // Both tabs are pressed without a contest behind them, and the window has to go on working for
    // the next day.
    tap("进阶");
    tap("福利");
  }
  // An empty map must not take away the tabs of a window that is already open.
  deal({});
  tap("第三日");
  EXPECT_TRUE(has("进阶"));
}

TEST_F(SevenDays, AtMidnightTheDayIsOverForThoseWhoAreOnline) {
  open();
  EXPECT_TRUE(has("领取"));
  EXPECT_TRUE(has("warning[1]"));
  EXPECT_TRUE(has("clock"));
  // Welfare and accumulated rewards could keep a warning lit after midnight. Their claims are
  // emptied on the server, so that the check for no warning below is about the contest that has
  // ended.
  activity(WELFARE).progress.set("canGet", pv::Json::List{});
  for (standin::Activity& each : standin::activitiesOf(server()))
    if (each.code == EActiveType::EActiveTypeAccumulateForSevenDay)
      each.progress.set("canGet", pv::Json::List{});
  passMidnight();
  // The open window stays on the third day and only loses its promises. A window opened afterwards
  // begins with the fourth.
  EXPECT_TRUE(has("神兵比拼"));
  for (const char* promise : {"领取", "前往", "clock", "warning"}) EXPECT_FALSE(has(promise)) << promise;
  openActivity(SECOND_WINDOW);
  wait(2);
  EXPECT_TRUE(has("第4日·灵光"));
  tap("previous");
  wait(1);
  EXPECT_TRUE(has("第3日·神兵"));
  EXPECT_FALSE(has("page_3/领取"));
}

TEST_F(SevenDays, AtMidnightTheOpenPageOfAContestSaysThatItIsOver) {
  enterGame();
  // Each row names a window and the node that appears in it when the day is over. The node must be
  // absent before midnight, or finding it later would prove nothing.
  for (const auto& [code, row] :
       {std::pair(SECOND_WINDOW, "day_3/over"), std::pair(POWER_CONTEST, "page_3/已结束[1]")}) {
    openActivity(code);
    wait(2);
    EXPECT_FALSE(has(row));
    passMidnight();
    EXPECT_TRUE(has(row));
    start();
    // Midnight has led to the fourth day. Six more days make the tenth, which is the third day of
    // the next cycle, so the second window starts from the same contest.
    skipTime(6 * 86400);
    enterGame();
  }
}

TEST_F(SevenDays, AfterTheLastDayTheFirstBeginsAnew) {
  enterGame(demoRole());
  // Four and a half days after the third lead into the seventh, the last of the cycle, with its
  // clock still running. One more day ends it and makes the first day today.
  skipTime(4.5 * 86400);
  openActivity(4043);
  EXPECT_TRUE(has("宠物比拼"));
  EXPECT_TRUE(has("clock"));
  skipTime(86400);
  wait(2);
  EXPECT_TRUE(has("notOpen"));
  tap("第一日");
  wait();
  EXPECT_TRUE(has("坐骑比拼"));
  EXPECT_TRUE(has("clock"));
}

TEST_F(SevenDays, AFailedRequestTellsWhyAndCanBeRepeated) {
  open();
  // The result type is written out because the body has no return statement from which it could be
  // deduced.
  server().replace([](standin::Role&, const IActivityProxy::getSevenDayActiveData&)
                       -> IActivityProxy::getSevenDayActiveData::Results { standin::refuse("稍后再试"); });
  for (int tries = 1; tries <= 2; ++tries) {
    tap("第五日");
    waitFor("稍后再试");
    wait(3);
    // A refusal is not kept as an answer: each tap on the day sends a request of its own.
    EXPECT_EQ(fetches(), static_cast<std::size_t>(tries));
  }
  EXPECT_TRUE(has("神兵比拼"));
}

// All shots come from one game, so each shows what the steps before it have left behind.
TEST_F(SevenDayScreens, FirstWindow) {
  open(demoRole());
  shoot("sevenDays/first_upgrade");
  tap("领取");
  wait(3);
  shoot("sevenDays/first_claimed");
  tap("排行");
  wait(1);
  shoot("sevenDays/first_toplist");
  tap("福利");
  shoot("sevenDays/first_welfare");
  tap("第五日");
  wait(1);
  shoot("sevenDays/first_toCome");
  tap("第一日");
  wait(1);
  shoot("sevenDays/first_past");
  tap("进阶");
  shoot("sevenDays/first_pastUpgrade");
}

// The second window

TEST_F(SevenDays, ThePageOfTheDayClaimsTheNextStage) {
  enterGame();
  openActivity(SECOND_WINDOW);
  wait(2);
  EXPECT_TRUE(has("第3日·神兵"));
  // Stage 103 is the one claimed of four. Claiming 205 makes it two, and the next goal becomes
  // stage 300.
  EXPECT_TRUE(has("已领取 1/4"));
  const auto before = standin::bagOf(role()).count(JADE);
  tap("领取");
  wait();
  EXPECT_EQ(server().last<IPlayerProxy::getActiveReward>().jsonStr, R"({"condt":205})");
  EXPECT_EQ(standin::bagOf(role()).count(JADE), before + 5);
  EXPECT_TRUE(has("已领取 2/4"));
  EXPECT_TRUE(has("神兵：当前0，目标3阶0星"));
}

TEST_F(SevenDays, ThePrizeAndTheLeadersTellMore) {
  enterGame();
  openActivity(SECOND_WINDOW);
  wait(2);
  tap("page_3/showcase");
  wait();
  EXPECT_TRUE(has("基础属性"));
  tap(pv::Point{375, 100});
  wait();
  // Listening begins here, so only the choice made in the leader's menu is counted.
  Heard choices(EventType::MANU_ITEM_TIP);
  tap("page_3/leader_1/row");
  wait();
  tap("查看信息");
  // This has to be an ASSERT, since front() must not be called when nothing was heard.
  ASSERT_EQ(choices.size(), 1u);
  EXPECT_EQ(choices.front().type, MenuTipType::CHECK_INFO);
}

TEST_F(SevenDays, AProgressDoesNotTurnThePage) {
  enterGame();
  openActivity(SECOND_WINDOW);
  wait(2);
  tap("day_5/plate");
  wait(1);
  EXPECT_TRUE(has("第5日·光环"));
  // The progress belongs to the third day while the page of the fifth is in view, and refreshing
  // must not lead back to today.
  standin::pushProgress(role(), activity(TODAYS_CONTEST));
  wait(1);
  const auto middle = [&] { return find("page_5/title")->convertToWorldSpace({}).x; };
  const double shown = middle();
  EXPECT_GT(shown, 0);
  drag({600, 700}, {150, 700});
  wait(1);
  // The finger moves 450 points but the page more than 700, so it goes on to the next page instead
  // of stopping under the finger.
  EXPECT_LT(middle(), shown - 700) << "a swipe turns the page";
}

TEST_F(SevenDays, TheConditionsListClaimableStagesFirst) {
  enterGame();
  openActivity(SECOND_WINDOW);
  wait(2);
  tap("领取");
  wait();
  tap("page_3/进阶奖励");
  wait(1);
  // Of the stages named, 103 and 205 are claimed and only 505 can be claimed, so it has to move up
  // past the lower ones.
  standin::setProgress(role(), activity(TODAYS_CONTEST),
                       pv::Json().set("hadGet", pv::Json::List{103, 205}).set("canGet", pv::Json::List{505}));
  wait();
  const auto yOf = [&](const char* text) { return find(text)->convertToWorldSpace({}).y; };
  // A greater y is higher on the screen.
  EXPECT_GT(yOf("神兵：当前0，目标5阶5星"), yOf("神兵：当前0，目标1阶3星"));
  tap("领取");
  wait();
  EXPECT_EQ(server().last<IPlayerProxy::getActiveReward>().jsonStr, R"({"condt":505})");
}

// The third window

TEST_F(SevenDays, EachContestListsAllItsStages) {
  setProperty(role(), standin::PropertyIndex::P_FIGHT_VALUE, 99);
  enterGame();
  // The power reaches 100 only after entering, so the stage comes within reach while the game is
  // running.
  setProperty(role(), standin::PropertyIndex::P_FIGHT_VALUE, 100);
  wait();
  // Heard from here on, a removal could only come from opening the window and what it fetches.
  Heard removed(EventType::ACTIVITY_ICON_REMOVE);
  openActivity(POWER_CONTEST);
  wait(2);
  EXPECT_TRUE(has("第8日·修为")) << "the opening names its stages";
  EXPECT_TRUE(removed.empty()) << "fetching an activity anew keeps its icon";
  tap("page_8/领取");
  wait();
  EXPECT_EQ(server().last<IPlayerProxy::getActiveReward>().activeCode, POWER_CONTEST);
}

TEST_F(SevenDays, TheThirdWindowOpensOnTodayOnceItKnowsAllContests) {
  enterGame();
  // Without today's contest and its toplist in the cache, the window cannot know its page for
  // today until both are fetched.
  for (const int code : {TODAYS_CONTEST, 4068}) Cache::activityCache().deleteActivityById(activity(code).id);
  EventDispatcher::dispatchEvent(
      EventType::PUBLIC_OPEN_MODULE,
      {.moduleType = ModuleType::ACTIVITY, .opening = {.values = ActivityOpening{"navbar_wing_new"}}});
  wait(2);
  const auto title = find("page_3/title");
  EXPECT_EQ(title->caption(), "第3日·神兵");
  // 375 on either side of 375 allows 0 to 750, which is anywhere across the page's width.
  EXPECT_NEAR(title->convertToWorldSpace({}).x, 375, 375) << "its page is in view";
}

/// Pages are known by their position, but contests change theirs while the days are fetched.
TEST_F(SevenDays, APageKeepsNothingOfTheToplistThatItShowedBefore) {
  // A minimum level of 99 keeps this activity from the player, which leaves the page of the wings
  // without a toplist.
  activity(4039).showContent.set("showMinLevel", 99);
  enterGame();
  openActivity(SECOND_WINDOW);
  wait(2);
  for (int page = 1; page <= 7; ++page) {
    const std::string path = "page_" + std::to_string(page) + "/", title = find(path + "title")->caption();
    const bool isWings = title.find("羽翼") != std::string::npos;
    // Checked both ways: the page of the wings must be empty here, and the other six must be
    // filled.
    EXPECT_EQ(find(path + "left")->caption().empty(), isWings) << title;
    EXPECT_EQ(find(path + "threshold")->caption().empty(), isWings) << title;
  }
}

TEST_F(SevenDays, AContestWithoutStagesHasAnEmptyPage) {
  // Withholding one contest empties the first page only, and the eighth still has its title.
  activity(4048).showContent.set("showMinLevel", 99);
  enterGame();
  openActivity(POWER_CONTEST);
  wait(2);
  EXPECT_TRUE(has("page_8/title"));
  EXPECT_FALSE(has("page_1/title"));
  EXPECT_FALSE(has("page_1/领取"));
}

// With no days there is nothing to show, and the window has to close by itself instead of staying
// open and empty.
TEST_F(SevenDays, TheThirdWindowClosesWithoutAMapOfDays) {
  enterGame();
  deal({});
  openActivity(POWER_CONTEST);
  wait(1);
  EXPECT_FALSE(ModuleManager::isOpened(ModuleType::ACTIVITY));
}

TEST_F(SevenDayScreens, SecondWindow) {
  enterGame(demoRole());
  openActivity(SECOND_WINDOW);
  wait(2);
  shoot("sevenDays/second_today");
  tap("day_1/plate");
  wait(1);
  shoot("sevenDays/second_past");
  tap("day_7/plate");
  wait(1);
  shoot("sevenDays/second_toCome");
  tap("page_7/进阶奖励");
  wait(1);
  shoot("sevenDays/second_conditions");
}

TEST_F(SevenDayScreens, ThirdWindow) {
  enterGame(demoRole());
  openActivity(POWER_CONTEST);
  wait(2);
  shoot("sevenDays/third_power");
  // The window begins with the eighth page, so each step back shows the day named here. Days 6 and
  // 5 are passed without a shot.
  for (const char* day : {"7", "6", "5", "4", "3"}) {
    tap("previous");
    wait(1);
    // The string_view makes this compare the text. Two const char* would be compared by address.
    if (std::string_view(day) != "6" && std::string_view(day) != "5")
      shoot(std::string("sevenDays/third_") + day);
  }
}
