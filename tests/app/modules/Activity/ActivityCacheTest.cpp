/*
 * Feeds records and progress as JSON text straight into the activity cache and reads back what it
 * makes of them: groups, rank ranges, claimable state, icons and prompts. A test first adds a
 * record, then sets progress under the same number, and asks the activity or the cache for the
 * outcome. Adding a known number again renews the record but keeps its progress.
 */
#include "ActivityTest.h"
#include "Heard.h"
#include "app/gamedefine/server/Rankings.h"
#include "app/modules/Activity/ActivityCache.h"
#include "app/modules/MainUI/ActivityIconEvents.h"
#include "app/modules/Public/Cache/PromptCache.h"

using namespace EventType;
using Cache::activityCache;
using pv::Json;
using enum EActiveType;

namespace {

struct Activities : ActivityTest {
  Activities() { start(); }

  /// `id` is also the code.
  static ActivityPtr add(EActiveType code, const std::string& content) {
    const auto id = static_cast<int>(code);
    activityCache().addActivity({.id = id, .code = id, .showContent = content});
    return activityCache().getActivityById(id);
  }
  static void progress(EActiveType code, const std::string& text) {
    activityCache().setActivityMsg({.activeId = static_cast<int>(code), .extendJson = text});
  }
  // Has to build the same key as the cache does for its prompts; with another key the claimable
  // cases below would find no prompt.
  static std::string promptOf(const ActivityInfo& activity) {
    return "activity" + activity.activityType + std::to_string(activity.id);
  }
};

}  // namespace

TEST_F(Activities, AreGroupedByTypeAndOrderedByPriority) {
  // The number 7 as an icon name becomes the group "7", and a record without an icon name goes
  // into "nil". A template given as text is accepted, and a priority like "x" does not cost the
  // record its place.
  add(EActiveTypePlayerLevel, R"({"template": 4, "iconContent": "", "iconName": "kaifu", "priority": "3"})");
  add(EActiveTypeBossRaid, R"({"template": 4, "iconName": "kaifu", "priority": "x"})");
  add(EActiveTypeGiftExchange, R"({"template": 4, "iconName": 7})");
  add(EActiveTypeLuckyStar, R"({"template": "2"})");
  // Empty text, an array, a missing or unreadable template and cut-off JSON each yield no record,
  // and so add nothing to the list below.
  for (const char* broken : {"", "[]", "{}", R"({"template": "x"})", R"({"template": )"})
    EXPECT_EQ(add(EActiveTypeCollectWord, broken), nullptr) << broken;
  std::string found;
  for (const auto& [type, activities] : activityCache().getActivityInfo())
    for (const ActivityPtr& each : activities)
      found += type + ":" + std::to_string(static_cast<int>(each->code)) + " ";
  EXPECT_EQ(found, "7:2013 kaifu:2004 kaifu:2023 nil:2020 ");
}

TEST_F(Activities, RangesOfRanksOverrideEachOtherAndEnd) {
  // Ranges are applied in order. Rank 3 first gets condt 100 and the reward; the second range
  // changes condt to 50 and, having no reward, leaves the earlier one. Nothing covers rank 4: the
  // range 9 to 8 is empty, and the one with [] as its start is dropped, not read from 0. The range
  // up to 2000000000 stops at MAX_RANK, which keeps the map small.
  const auto toplist = add(EActiveTypeToplistPlayerWarfare, R"({"template": 1, "viewData": {"rewards": [
      {"min_r": 1, "max_r": 3, "condt": 100, "rewards": "3,20049,1"}, {"min_r": "3", "max_r": 3, "condt": "50"},
      {"min_r": 5, "max_r": 2000000000, "condt": 1}, {"min_r": 9, "max_r": 8}, {"min_r": [], "max_r": 8}, 5]}})");
  EXPECT_EQ(toplist->rankCode, RankKind::RANK_POWER);
  const auto& ranks = toplist->rankRewards;
  EXPECT_EQ(ranks.at(2).condt, 100);
  EXPECT_EQ(ranks.at(3).condt, 50);
  EXPECT_EQ(ranks.at(3).reward, (std::vector<Reward>{{3, 20049, 1}})) << "from the first range";
  EXPECT_FALSE(ranks.contains(4));
  EXPECT_EQ(ranks.rbegin()->first, MAX_RANK);
}

TEST_F(Activities, EachKindTellsWhetherSomethingCanBeClaimed) {
  // With 600 the turntable passes the steps 100 and 500 but not 1000, which allows two draws:
  // drawNum 1 leaves one, drawNum 2 none. The lucky star can be claimed with lk_ft 2 against
  // lk_cft 3, but not when lk_ft is missing. For collected words, 5 of 5 is enough until hadGet
  // names that type. A hrc_get of true does not pass for the number 1.
  const struct {
    EActiveType code;
    const char *viewData, *progress;
    bool canGet;
  } cases[] = {
      {EActiveTypePlayerLevel, "{}", R"({"hrc_get": 1})", true},
      {EActiveTypePlayerLevel, "{}", R"({"hrc_get": true, "canTurn": "1"})", false},
      {EActiveTypePlayerLevel, "{}", R"([{"vip_level": 1}])", false},
      {EActiveTypeRebateTurntable, R"({"data": {"condt": "1,100#2,500#3,1000"}})",
       R"({"condt": 600, "drawNum": 1})", true},
      {EActiveTypeRebateTurntable, R"({"data": {"condt": "1,100#2,500#3,1000"}})",
       R"({"condt": 600, "drawNum": 2})", false},
      {EActiveTypeLuckyStar, R"({"lk_cft": 3})", R"({"lk_ft": 2})", true},
      {EActiveTypeLuckyStar, R"({"lk_cft": 3})", "{}", false},
      {EActiveTypeLuckyDiamond, R"({"data": {"condt": "5"}})", R"({"condt": 120, "drawNum": 1})", true},
      {EActiveTypeLuckyDiamond, R"({"data": {"condt": "5"}})", R"({"condt": 100, "drawNum": 2})", false},
      {EActiveTypeLuckyDiamond, R"({"data": {"condt": "5,0"}})", R"({"condt": 100})", false},
      {EActiveTypeCollectWord, R"({"data": [{"type": 1, "condt": 1}, {"type": 4, "condt": 5}]})",
       R"({"1": 9, "4": 5})", true},
      {EActiveTypeCollectWord, R"({"data": [{"type": 4, "condt": 5}]})", R"({"4": 5, "hadGet": {"4": true}})",
       false},
      {EActiveTypeTreasureHunt, R"({"free_time": 2})", R"({"free_time": 1, "grid_data": "012"})", true},
      {EActoveTypeDailyChargeRebate, "{}", R"({"num": 5})", true},
      {EActoveTypeDailyChargeRebate, "{}", R"({"num": 5, "hadGet": true})", false},
      {EActiveTypeGridTreasure, R"({"data": [{"type": 0}, {"type": 1}]})", R"({"data": 35})", true},
      {EActiveTypeGridTreasure, R"({"data": [{"type": 0}, {"type": 1}]})", R"({"data": 1})", false},
      {EActiveTypeGridTreasure, R"({"data": [{"type": 0}, {"type": 1}]})", R"({"data": 2, "hadGet": [2]})",
       false},
      {EActiveTypeFirstChargeGroup,
       R"({"data": [{"num": 5, "rewards": [{"condt": 10, "reward": "3,20049,1"}]}]})",
       R"({"num": 5, "cost": 10})", true},
      {EActiveTypeFirstChargeGroup,
       R"({"data": [{"num": 5, "rewards": [{"condt": 10, "reward": "3,20049,1"}]}]})",
       R"({"num": 5, "cost": 10, "hadGet": [{"num": 5, "hadGet": [10]}]})", false},
  };
  for (const auto& [code, viewData, text, canGet] : cases) {
    SCOPED_TRACE(std::string(viewData) + " " + text);
    const int pageTemplate = code == EActiveTypeFirstChargeGroup ? 30 : 4;
    const auto activity =
        add(code, R"({"template": )" + std::to_string(pageTemplate) + R"(, "viewData": )" + viewData + "}");
    progress(code, text);
    EXPECT_EQ(activity->canGet(), canGet);
    EXPECT_EQ(Cache::promptCache().isPromptByKey(promptOf(*activity)), canGet);
    // Cases with the same code share an id; without this, the next one would start with the
    // progress of the last.
    activityCache().deleteActivityById(activity->id);
  }
}

TEST_F(Activities, AFinishedOneLosesItsIconAndComesBackWithANewRecord) {
  const std::string content = R"({"template": 4, "iconName": "kaifu"})";
  const auto activity = add(EActiveTypePlayerLevel, content);
  const Heard removed(ACTIVITY_ICON_REMOVE);
  progress(EActiveTypePlayerLevel, R"({"hide": 1})");
  EXPECT_EQ(removed.at(0).iconType, "kaifu");
  EXPECT_FALSE(activityCache().canShowWindow("kaifu"));
  // The kept hide no longer shuts the window: it takes effect when progress arrives, not when a
  // record is added.
  EXPECT_EQ(add(EActiveTypePlayerLevel, content)->msg, Json().set("hide", 1)) << "the progress is kept";
  EXPECT_TRUE(activityCache().canShowWindow("kaifu"));
}

TEST_F(Activities, ANewRecordKeepsWhatTheProgressHasTold) {
  const char* const group =
      R"({"template": 30, "viewData": {"data": [{"num": 5, "rewards": [{"condt": 10, "reward": "3,20049,1"}]}]}})";
  add(EActiveTypeFirstChargeGroup, group);
  progress(EActiveTypeFirstChargeGroup, R"({"num": 5, "cost": 10, "hadGet": [{"num": 5, "hadGet": [10]}]})");
  // Had the second add dropped hadGet, the reached cost of 10 would count as claimable again and
  // light the dot.
  add(EActiveTypeFirstChargeGroup, group);
  EXPECT_FALSE(activityCache().firstChargeGroupData.updateRedDotFirstChargeGroup());

  const char* const hunt = R"({"template": 26, "viewData": {"free_time": 2, "gold_time": 3}})";
  add(EActiveTypeTreasureHunt, hunt);
  progress(EActiveTypeTreasureHunt, R"({"free_time": 1, "grid_data": "*2"})");
  const auto activity = add(EActiveTypeTreasureHunt, hunt);
  activityCache().updateTreasureHuntData(activity->id, 2, 1);
  // Each character counts from '0': '*' is 42 - 48 = -6 and '2' is 2. Both outlive the new record
  // and the update.
  EXPECT_EQ(activity->treasureHunt->gridData, (std::vector{-6, 2}));
  EXPECT_EQ(activity->treasureHunt->useUnit, ActivityInfo::TreasureHunt::coinOpening);
  EXPECT_EQ(activity->treasureHunt->useTime, 2);
}

TEST_F(Activities, TheTwoDailyRechargesShareAPrompt) {
  enterGame(demoRole());
  const auto continuous = add(EActiveTypeContinueRechargeAgain, R"({"template": 33, "iconName": "again"})");
  const auto daily = add(EActiveTypeDailyReCharge, R"({"template": 34, "iconName": "again"})");
  // The claimable one is the second record, yet the prompt is expected under the first one's key,
  // and its own stays off.
  progress(EActiveTypeDailyReCharge, R"({"hrc_get": 1})");
  EventDispatcher::dispatchEvent(MAIN_UI_ON_SHOW);
  EXPECT_TRUE(Cache::promptCache().isPromptByKey(promptOf(*continuous)));
  EXPECT_FALSE(Cache::promptCache().isPromptByKey(promptOf(*daily)));
}
