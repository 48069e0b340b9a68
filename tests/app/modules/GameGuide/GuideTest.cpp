/*
 * Plays the tutorial guides through taps, raised triggers and changes on the server, then checks
 * what stands on the screen and how many ClientReqAddGuide messages arrived. A test either begins
 * the story with the guides of the sample world or writes its own table first. What has been
 * finished is remembered twice, with the role and in the client's cache, so a test that enters the
 * game before it wants a guide must clear both and then hand out the item or quest that sets one
 * off. The parameterised tests repeat their walk at two window heights and measure the hole
 * against the node it is meant for.
 */
#include "Heard.h"
#include "StoryTest.h"
#include "app/managers/FlowManager.h"
#include "app/managers/ModuleManager.h"
#include "app/modules/GameGuide/GuideCache.h"
#include "app/modules/GameGuide/GuideController.h"
#include "app/modules/Map/MapGotoEvents.h"
#include "app/modules/Quest/QuestEvents.h"
#include "engine/scene/Scene.h"
#include "rules/Guides.h"
#include "rules/Hangup.h"
#include "rules/Quests.h"
#include "rules/fight/Fights.h"
#include "rules/scene/Stage.h"
#include "schema/binary/fuben.h"

using namespace EventType;
using namespace standin;
using EventDispatcher::dispatchEvent;
using Protos::ClientReqAddGuide;
using enum Define::GAME_GUIDE_TRIGGER_TYPE;

namespace {

class Guide : public StoryTest {
 protected:
  /// Replaces the guides of the sample world.
  void enterWith(const std::string& guides) {
    // The table is written before the story begins, so that the story runs with these guides.
    writeTable("guides.json", guides);
    beginStory();
  }
  // Returns with the frame of the first hole on the screen, so a caller can tap at once.
  void beginWithTheFirstLesson() {
    beginStory();
    waitFor("guide/selectBg");
  }
  /// For a role that is in the game.
  void forgetGuidesNow() {
    // The role's own record and the finished set of the cache are separate; a guide left in either
    // could still count as done.
    forgetGuides(role());
    Cache::guideCache().finished.clear();
  }
  // Raises the trigger without any walk to an NPC. The tables in these tests answer it with
  // conditions of type 8, whose id is compared with npcId.
  static void meet(int npcId) { dispatchEvent(GAME_GUIDE_CHECK, {CLICK_NPC, npcId}); }
  // Counts from the start of the test, so expected numbers add up: 1 after the first guide, 2
  // after the second. The pause lets a report that was just sent arrive.
  std::size_t reported() {
    wait(0.1);
    settle();
    return server().received.all<ClientReqAddGuide>().size();
  }
  bool isBagOpen() { return ModuleManager::isOpened(ModuleType::PLAYER); }
};

// The parameter is the window height. It also ends the name of each picture, as in 1_player_1334,
// so the two runs don't overwrite each other.
class GuideScreens : public Guide, public testing::WithParamInterface<int> {
 protected:
  /// The hand points at the lower right corner of the hole.
  void tapAtFingertip() {
    // y grows upwards, so frame.y is the lower edge. A frame from x 100 to 180 with its lower edge
    // at 200 is tapped at (175, 205).
    const pv::Rect frame = find("guide/selectBg")->screenRect();
    tap(pv::Point{frame.right() - 5, frame.y + 5});
  }
  /// The middle of the node lies in the hole.
  void expectHoleOver(std::string_view path, const std::string& picture) {
    waitFor("guide/selectBg");
    // waitFor returns as soon as the frame exists, which may be before the hole has come to rest.
    wait(0.35);
    EXPECT_TRUE(find("selectBg")->screenRect().contains(middleOf(path))) << path;
    const pv::Rect hand = find("guide/hand")->screenRect();
    // The hand hangs from the lower right corner of the hole, so the lower and the right edge of
    // the window are the ones it could cross.
    EXPECT_TRUE(hand.y >= 0 && hand.right() <= pv::winSize().width) << path;
    shoot("guide/" + picture + "_" + std::to_string(GetParam()));
  }
};

}  // namespace

// The value must fit all conditions, the kind at least one. So {2, 10} with {1, 10} passes for
// LEVEL 10, although {2, 10} alone fails, and {2, 11} with {1, 10} fails because 10 is not 11. An
// empty list passes.
TEST(GuideConditions, TheValueMeetsAllAndTheKindOne) {
  const auto view = [](UIMap path) { return GameGuideCheck{OPEN_VIEW, static_cast<std::int64_t>(path)}; };
  // Types 6 and 99 pass with id 1 against a trigger of 7, so their ids are not compared. The
  // number of HERO_INFO under LEVEL fails on the kind, and an unknown view name must not match the
  // zero value of UIMap.
  const struct {
    std::vector<GuideRow::Condition> conditions;
    GameGuideCheck trigger;
    bool passes;
  } cases[] = {
      {{{1, 10}}, {LEVEL, 10}, true},
      {{{1, 10}}, {LEVEL, 11}, false},
      {{{2, 10}}, {LEVEL, 10}, false},
      {{{2, 10}, {1, 10}}, {LEVEL, 10}, true},
      {{{2, 11}, {1, 10}}, {LEVEL, 10}, false},
      {{}, {GET_SKILL, 7}, true},
      {{{6, 1}, {99, 1}}, {GET_XIAKE, 7}, true},
      {{{.type = 4, .view = "HERO_INFO"}}, view(UIMap::HERO_INFO), true},
      {{{.type = 4, .view = "HERO_INFO"}}, view(UIMap::HERO_RENAME), false},
      {{{.type = 4, .view = "HERO_INFO"}}, {LEVEL, view(UIMap::HERO_INFO).id}, false},
      {{{.type = 4, .view = "NO_SUCH_VIEW"}}, view(UIMap{}), false},
  };
  // The difference of the two addresses is the index of the row, which names the failing case.
  for (const auto& each : cases)
    EXPECT_EQ(GuideController::checkCondition(each.conditions, each.trigger), each.passes) << &each - cases;
}

// Runs four guides in a row, each set off by what the role has just got or done: the story's
// start, item 21001, quest 4 with item 20301, and the studying of item 20405.
TEST_P(GuideScreens, EachHoleLiesOverWhatItMeans) {
  pv::setWinSize({750, static_cast<double>(GetParam())});
  beginStory();
  wait(2);
  expectHoleOver("king", "1_player");
  tapGuide();
  expectHoleOver("quest_btn_2", "1_tabs");
  tapGuide();
  expectHoleOver("quest_1/questItemBg", "1_quest");
  // Here the middle is not enough: the frame has to enclose the whole card, or its border would
  // run through the writing.
  const pv::Rect frame = find("selectBg")->screenRect(), card = find("quest_1/card")->screenRect();
  EXPECT_TRUE(frame.x <= card.x && frame.right() >= card.right()) << "it crosses the text";
  EXPECT_TRUE(frame.y <= card.y && frame.top() >= card.top()) << "it crosses the text";
  tap("跳过");  // too early to be meant
  EXPECT_TRUE(has("guide/selectBg"));
  // Half a second later the same tap is accepted and ends the guide.
  wait(0.5);
  tap("跳过");

  give(role(), {item(21001)});
  wait(3);
  expectHoleOver("btn_bag", "2_button");
  tapGuide();
  expectHoleOver("bag_PageView/item_21001", "2_bag");
  tapGuide();
  expectHoleOver("leftDown_btn", "2_wear");
  tapGuide();
  settle();
  expectHoleOver("hero_equip_1/item_21001", "2_worn");
  tapGuide();

  give(role(), {item(28172, 2), item(20301)});  // the wine is from the third quest
  acceptQuest(role(), 4);
  wait(3);
  // The guide before left the bag open. This one starts at the bag's button, so the bag has to be
  // closed by now.
  EXPECT_FALSE(isBagOpen());
  expectHoleOver("btn_bag", "3_button");
  tapGuide();
  expectHoleOver("bag_PageView/item_20301", "3_bag");
  tapGuide();
  wait();
  EXPECT_TRUE(has("item_details/item_usage_text"));
  // A skipped guide is reported like a completed one: the first was skipped, the next two were
  // played to their end.
  EXPECT_EQ(reported(), 3U);

  tap(pv::Point{20, 60});  // beside the card
  give(role(), {item(20405)});
  wait();
  tap("bag_PageView/item_20405/../..");
  wait();
  tap("研习");
  expectHoleOver("btn_pack", "4_button");
  EXPECT_FALSE(isBagOpen());
  tapGuide();
  expectHoleOver("pake_btn_4", "4_functions");
  tapGuide();
  expectHoleOver("slot_2", "4_slots");
  // Let go 20 above the middle of the slot, which must still count as a hit.
  drag(middleOf("list/横扫/../icon"), middleOf("slot_2") + pv::Point{0, 20});
  wait();
  EXPECT_TRUE(has("slot_2/横扫"));
}

// Taps at the tip of the hand instead of the middle of the hole, since a player may well aim
// there; that point has to lie inside the hole too.
TEST_P(GuideScreens, TheLaterStoryShowsAWindowEach) {
  pv::setWinSize({750, static_cast<double>(GetParam())});
  give(role(), {item(28172, 2)});
  raiseToLevel(role(), 10);
  beginStory();

  const struct {
    int qid;
    std::vector<std::string> holes;
  } guides[] = {{13, {"btn_pack", "pake_btn_5", "btn_give_gift", "ScrollView_goods"}},
                {14, {"btn_pack", "pake_btn_1", "rightDown_btn"}}};
  for (const auto& [qid, holes] : guides) {
    acceptQuest(role(), qid);
    for (std::size_t i = 0; i < holes.size(); ++i) {
      expectHoleOver(holes[i], std::to_string(qid) + "_" + std::to_string(i + 1));
      tapAtFingertip();
    }
    // Closing the windows leaves the row of functions out. The guide of quest 14 nevertheless
    // starts at btn_pack and must cope with finding the row there.
    ModuleManager::closeAllRunningLayer();
    ModuleManager::closeAll(ModuleManager::Kind::Ordinary);
    wait();
    EXPECT_TRUE(has("pake_btn_1")) << "the next guide finds the panel open";
  }

  ModuleManager::showView(UIMap::CREATR_VILLA, {.isAddAlertBg = true});
  expectHoleOver("客栈/../btn_house", "plan");
}

TEST_P(GuideScreens, TheHoleFindsAnItemOnTheLastPageAndNoneThatIsGone) {
  constexpr int SWORD = 21011, PASTRY = 20301;
  pv::setWinSize({750, static_cast<double>(GetParam())});
  // Twice 18 swords come into the bag first, so the pastry given afterwards lies beyond the first
  // page and the guide has to turn to it.
  for (int page = 0; page < 2; ++page) give(role(), {item(SWORD, 18)});
  enterGame();
  forgetGuidesNow();
  give(role(), {item(PASTRY)});
  acceptQuest(role(), 4);
  waitFor("guide/selectBg");
  tapGuide();
  waitFor("bag_PageView/item_20301");
  expectHoleOver("bag_PageView/item_20301", "last_page");
  wait(1);
  tapGuide();
  wait();
  EXPECT_TRUE(has("item_details/item_usage_text"));
  EXPECT_FALSE(has("guide/selectBg"));

  tap(pv::Point{20, 60});
  give(role(), {item(21001)});
  waitFor("guide/selectBg");
  // The item vanishes while the guide still points at the bag's button. The next step then has no
  // target, and the guide must end instead of covering the screen.
  take(role(), {item(21001)});
  tapGuide();
  wait();
  EXPECT_FALSE(has("guide/selectBg"));
}

INSTANTIATE_TEST_SUITE_P(Height, GuideScreens, testing::Values(1334, 1624),
                         testing::PrintToStringParamName());

TEST_F(Guide, AWeakStepSwallowsEveryTapAndAStrongOnePassesOnlyTheHole) {
  beginWithTheFirstLesson();
  Heard orders(QUEST_EXEC_TASK);
  // The first two steps are weak: each tap moves the guide on by one step and reaches nothing
  // beneath it, so the quest is not carried out.
  tap("quest_1/questItemBg");
  tap("btn_bag");
  EXPECT_TRUE(orders.empty());

  const pv::Rect frame = find("selectBg")->screenRect();
  // The third step is strong. Taps beside its hole, even on the frame, neither pass through nor
  // move the guide on.
  tap("btn_bag");
  tap(pv::Point{frame.x + 1, frame.y + 40});  // on the frame, beside the hole
  EXPECT_FALSE(isBagOpen());
  EXPECT_EQ(reported(), 0U);
  tapGuide();
  EXPECT_EQ(orders.size(), 1U);
  EXPECT_EQ(reported(), 1U);
}

TEST_F(Guide, OnlyAGuideThatHasEndedStaysAway) {
  beginWithTheFirstLesson();
  // One step is done, but the guide has not ended. After the next login it therefore begins again
  // with its first words.
  tapGuide();
  FlowManager::backToLogin();
  EXPECT_FALSE(has("guide"));
  enterGame();
  waitFor("这位面生的，就是你。");

  tap("跳过");
  dispatchEvent(GAME_GUIDE_CHECK, {LEVEL, 1});
  EXPECT_FALSE(has("guide"));
  EXPECT_EQ(reported(), 1U);
  enterGame();
  EXPECT_FALSE(has("guide"));

  // What the first role has finished must not count for another role on the same client.
  Role& other = newRole("新人");
  forgetGuides(other);
  enterGame(other);
  waitFor("guide/selectBg");
}

TEST_F(Guide, EachCompletedLoadTakesOneQueuedTrigger) {
  enterWith(R"([{"id": 11, "cond": [{"type": 8, "id": 1}], "steps": [{"word": "一"}]},
                {"id": 12, "cond": [{"type": 8, "id": 2}], "steps": [{"word": "二"}]},
                {"id": 13, "cond": [{"type": 8, "id": 3}], "steps": [{"word": "三"}]},
                {"id": 14, "cond": [{"type": 8, "id": 1}], "steps": [{"word": "四"}]}])");
  dispatchEvent(LOAD_SCENE_START);
  // Four triggers come in while the scene loads, but the repeated 2 takes up no load of its own:
  // the three loads show guides 11, 12 and 13.
  for (const int npcId : {1, 2, 2, 3}) meet(npcId);
  for (const char* word : {"一", "二", "三"}) {
    EXPECT_FALSE(has("guide"));
    dispatchEvent(LOAD_SCENE_COMPLETE);
    EXPECT_TRUE(has(word));
    tapGuide();
    wait();
  }
  meet(1);  // the finished guide 11 stands before 14
  EXPECT_FALSE(has("guide"));
}

TEST_F(Guide, WhoeverIsTakenFromTheDefeatWindowIsRevived) {
  constexpr int RHINO = 401020009;
  beginWithTheFirstLesson();
  tap("跳过");
  // With one point of health the role loses, which brings up the defeat window.
  setProperty(role(), Define::PropertyIndex::P_HP, 1);
  startFight(role(), {.monsterIds = {RHINO}});
  waitFor("combat");
  // The trigger falls into the fight and is kept until the defeat window is there. The guide then
  // closes that window, and the role goes on with half its health.
  give(role(), {item(21001)});
  waitFor("freeLiveBtn", 60);
  waitFor("得了把柴刀？");
  wait();
  EXPECT_FALSE(has("freeLiveBtn"));
  EXPECT_EQ(role().actor.hp, role().actor.maxHp / 2);
}

TEST_F(Guide, AFightOrADialogPutsItOff) {
  beginWithTheFirstLesson();
  tap("跳过");
  // Fights and leaves again. No guide may show during the combat, and the one put off must be
  // there afterwards.
  const auto fight = [this] {
    startFight(role(), {.monsterIds = {401010002}});
    waitFor("combat");
    wait(3);
    EXPECT_FALSE(has("guide"));
    tap("exitBtn");
    waitFor("guide/selectBg");
  };
  give(role(), {item(21001)});
  wait(1);  // its first step is still to come
  fight();
  tapGuide();
  wait();
  ASSERT_TRUE(isBagOpen());
  // This time the guide has already opened the bag. The fight closes the bag, and the guide starts
  // over; the broken run is not reported.
  fight();
  EXPECT_FALSE(isBagOpen());
  EXPECT_TRUE(has("得了把柴刀？"));  // from the beginning
  wait(0.7);
  tap("跳过");
  EXPECT_EQ(reported(), 2U);

  tapQuest(1);
  waitFor("npc_dialog");
  give(role(), {item(20301)});
  acceptQuest(role(), 4);
  wait(3);
  EXPECT_TRUE(has("npc_dialog") && !has("guide"));
  readDialog();
  waitFor("guide/selectBg", 5);
}

TEST_F(Guide, WhatAWalkLeadsToWaitsForItsEnd) {
  constexpr int FERRYMAN = 602, LINE_UP_QUEST = 14;
  raiseToLevel(role(), 10);
  enterGame();
  moveToScene(role(), 1, {18, 20});
  forgetGuidesNow();
  // The tap starts a walk whose end opens a chooser. The guide appears on the way, and the chooser
  // is held back until the guide is skipped.
  tapNpc(FERRYMAN);
  acceptQuest(role(), LINE_UP_QUEST);
  waitFor("guide/selectBg");
  tapGuide();
  wait(5);
  EXPECT_FALSE(has("chooser"));
  EXPECT_TRUE(has("pake_btn_1"));
  tap("跳过");
  waitFor("chooser", 5);
}

TEST_F(Guide, AJumpOnTheWayIsNotRepeatedUntilItsEnd) {
  constexpr int HILL = 1100001, BROOK = 104004, LINE_UP_QUEST = 14;
  raiseToLevel(role(), 10);
  enterGame();
  moveToScene(role(), HILL, {19, 25});
  wait(4);
  forgetGuidesNow();
  dispatchEvent(MAP_GOTO_AND_PASS, {MapPlace{BROOK, {HILL, 24, 25}}});
  acceptQuest(role(), LINE_UP_QUEST);
  waitFor("guide/selectBg");
  tapGuide();
  wait(8);
  // One jump has brought the role here. Nothing may move it on, or make it jump again, while the
  // guide is up.
  EXPECT_EQ(stageOf(role()).terrain.tileOf(positionOf(role())), (pv::Point{27, 25}));
  EXPECT_TRUE(has("pake_btn_1"));
}

TEST_F(Guide, ATalkThatWaitedForTheBagComesFirst) {
  enterGame();
  tapQuest(1);
  // The open bag keeps the quest's talk waiting, and a guide is then set off as well. The talk
  // takes its turn first, with the bag closed.
  tap("btn_bag");
  wait(3);
  forgetGuidesNow();
  give(role(), {item(21001)});
  readDialog();
  EXPECT_FALSE(isBagOpen());
  waitFor("guide/selectBg", 5);
  tapGuide();
  EXPECT_TRUE(isBagOpen());
}

TEST_F(Guide, TheOfflineRewardComesFirst) {
  raiseToLevel(role(), 10);
  setHangupPlace(role(), /*dungeonId=*/2, /*tier=*/1);
  beginStory();
  acceptQuest(role(), 13);
  waitFor("guide/selectBg");
  FlowManager::backToLogin();
  settle();
  // An hour away earns a reward whose window comes up on entering. The unfinished guide waits
  // until it is harvested, then starts from its first words.
  skipTime(3600);
  enterGame();
  waitFor("harvest_btn");
  wait(1);
  EXPECT_FALSE(has("guide/selectBg"));
  tap("harvest_btn");
  waitFor("请人帮忙，先送礼。");
  tapGuide();
  EXPECT_TRUE(has("guide/selectBg"));
}

TEST_F(Guide, AFirstClearingIsReadBeforeAGuideClosesTheWindows) {
  enterWith(R"([{"id": 11, "cond": [{"type": 8, "id": 1}], "steps": [{"isPop": 1, "word": "一"}]}])");
  // The result window of a first clearing has to be dismissed by the player before a step with
  // isPop may show.
  server().push(Protos::ServerSendFubenResult{.isFirst = 1, .result = 1, .fbid = 3});
  wait(1);
  meet(1);
  EXPECT_FALSE(has("guide"));
  tap("continueBtn");
  waitFor("一");
}

TEST_F(Guide, StepsKeepTheirTimes) {
  enterWith(R"([{"id": 11, "cond": [{"type": 8, "id": 1}], "steps": [
      {"delay": 2, "word": "一", "lastTime": 3, "skip": 1},
      {"word": "二", "lastTime": 2.5, "endClose": 1},
      {"word": "三<br/>1<br/>2<br/>3<br/>4", "model": 4711}]}])");
  meet(1);
  tap("btn_bag");  // the game is usable during the delay
  // The delay is 2 seconds: after 1.5 nothing shows, after 3 the first step is up.
  wait(1.5);
  EXPECT_FALSE(has("一"));
  wait(1.5);
  tap(pv::Point{300, 300});
  EXPECT_FALSE(has("跳过"));
  EXPECT_EQ(find("wordBg")->getContentSize().height, 118);
  wait(2.8);
  EXPECT_TRUE(has("二"));
  wait(0.4);
  EXPECT_TRUE(isBagOpen());
  // Here the box follows its text with 20 to spare, while the single word of the first step left
  // it at 118.
  EXPECT_EQ(find("wordBg")->getContentSize().height, find("wordTxt")->getContentSize().height + 20);
  EXPECT_FALSE(has("clipBgLayer"));
}

TEST_F(Guide, NoBadRowHoldsThePlayer) {
  enterWith(R"([{"id": 11, "cond": [{"type": 8, "id": 1}]},
                {"id": 12, "cond": [{"type": 4, "id": "NOTICE_VIEW"}], "steps": [
                  {"guideType": 2, "posX": 375, "posY": 5000, "width": 90, "height": 90},
                  {"guideType": 2, "posX": 375, "posY": 600},
                  {"guideType": 2, "posX": 375, "posY": 600, "width": 90, "height": 90}]}])");
  // A guide without steps ends at once and is reported, so it can't be set off forever.
  meet(1);  // has no steps
  EXPECT_EQ(reported(), 1U);

  // The view is not there, and two of the holes can't be touched.
  dispatchEvent(GAME_GUIDE_CHECK, {OPEN_VIEW, static_cast<std::int64_t>(UIMap::NOTICE_VIEW)});
  // The first hole lies at height 5000, outside the window, and the second has no size. A tap
  // anywhere gets past each of them; the third is tapped in its hole.
  tap(pv::Point{100, 300});
  tap(pv::Point{100, 300});
  tapGuide();
  EXPECT_FALSE(has("guide"));
  EXPECT_EQ(reported(), 2U);
}
