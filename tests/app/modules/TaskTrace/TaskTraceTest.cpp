/*
 * Plays the quest tracker in a running game and checks what a player would see. Tests mostly give
 * a role its quests first, call enterGame, tap entries, and then look for nodes by name, for
 * events recorded by Heard or for the last message at the server. Some parts are built by hand and
 * put on the window layer instead.
 */
#include "GameTest.h"
#include "Heard.h"
#include "app/gamebase/queries/CopySweepQueries.h"
#include "app/managers/FlowManager.h"
#include "app/managers/LayerManager.h"
#include "app/modules/Quest/QuestCache.h"
#include "app/modules/Quest/QuestEvents.h"
#include "app/modules/TaskTrace/Layers/TaskTraceExtras.h"
#include "app/modules/TaskTrace/Layers/TaskTraceItem.h"
#include "app/modules/TaskTrace/TaskTraceEvents.h"
#include "rules/Quests.h"
#include "rules/scene/Stage.h"
#include "schema/binary/common.h"

using namespace EventType;
using namespace standin;
using Define::number;
using enum Define::EQuestTargetType;

namespace {

constexpr int ESTATE = 2000, CAVERN = 1102001;

class TaskTrace : public GameTest {
 protected:
  void goTo(int sceneId) {
    moveToScene(role(), sceneId, {20, 20});
    wait(4);
  }
};
using TaskTraceScreens = TaskTrace;

}  // namespace

TEST_F(TaskTrace, TapsGatherTheReedsAndLeadBackToTheHealer) {
  skipQuest(role(), 1);
  acceptQuest(role(), 3);
  enterGame();
  // One reed a pass, from 1/3 to 3/3: finishIcon must still be missing before the third tap and
  // show only after the loop.
  for (int reeds = 1; reeds <= 3; ++reeds) {
    EXPECT_FALSE(has("finishIcon"));
    tap("quest_3/questItemBg");
    waitFor("采集芦苇(" + std::to_string(reeds) + "/3)");
    EXPECT_FALSE(has("taskDoing"));
    wait();
  }
  EXPECT_TRUE(has("finishIcon"));

  // Listening starts before the tap so that the talk cannot be missed. taskDoing shows on the way
  // and is gone once the talk begins.
  Heard talks(TASK_TALK_TO_NPC);
  tap("quest_3/questItemBg");
  EXPECT_TRUE(has("taskDoing"));
  waitUntil([&] { return !talks.empty(); });
  EXPECT_EQ(talks[0].npcId, 604);
  EXPECT_FALSE(has("taskDoing"));
}

TEST_F(TaskTrace, ATapAtTheTargetLeavesNoAnimation) {
  acceptQuest(role(), 3);
  moveToScene(role(), 1, {15, 25});  // beside a reed
  enterGame();
  wait(2);
  tap("quest_3/questItemBg");
  settle();
  // The gather message proves that the tap did act, so taskDoing is not missing merely because
  // nothing happened.
  EXPECT_EQ(server().last<Protos::ClientChangeGather>().questId, 3U);
  EXPECT_FALSE(has("taskDoing"));
}

TEST_F(TaskTrace, TurnInTargetsShareARowAndTargetsWithoutACountHaveNone) {
  enterGame();
  // Four targets make two rows, at 120 and 90: one for the talk and one for both turn-ins. The
  // qtCollect target has no count and gets none.
  const QuestRow quest{.id = 9,
                       .name = 7,
                       .targets = {{.type = number(qtTalk), .count = 2},
                                   {.type = number(qtCollect)},
                                   {.type = number(qtTurnInItem), .count = 5},
                                   {.type = number(qtTurnInItem), .count = 1}}};
  const auto item = pv::make<TaskTraceItem>(QuestEntry{.qid = 9, .config = &quest, .value = {2, 0, 4}});
  LayerManager::layers().windowLayer->addChild(item);
  EXPECT_EQ(item->getContentSize().height, 180);
  EXPECT_EQ(find("quest_9/targets")->getChildren().size(), 2U);
  EXPECT_EQ(find("与钱拢交谈(2/2)")->getPositionY(), 120);
  EXPECT_EQ(find("击退石甲蟹(1/4)")->getPositionY(), 90);
}

TEST_F(TaskTrace, TheCavernRefusesAndTheEstateHidesIt) {
  moveToScene(role(), ESTATE, {20, 33});
  enterGame();
  EXPECT_FALSE(has("quest_1"));
  goTo(CAVERN);
  Heard orders(QUEST_EXEC_TASK);
  tap("quest_1/questItemBg");
  waitFor("洞中岔路太多，无法自动寻路");
  // A refused tap must set nothing going: neither an order nor the animation.
  EXPECT_TRUE(orders.empty());
  EXPECT_FALSE(has("taskDoing"));
}

TEST_F(TaskTrace, EachEntryBeginsExpandedOnTheFirstTab) {
  enterGame(demoRole());
  tap("quest_btn_1");
  EXPECT_TRUE(has("战胜牛大膀(0/1)"));  // only acceptable
  EXPECT_FALSE(has("quest_6"));
  tap("btn_quest_pack");
  wait();
  // Folding moves the panel left by its own width, so one 200 wide would stand at -200.
  EXPECT_EQ(find("main_quest_bg")->getPositionX(), -find("main_quest_bg")->getContentSize().width);

  FlowManager::backToLogin();
  enterGame(demoRole());
  EXPECT_EQ(find("main_quest_bg")->getPositionX(), 0);
  EXPECT_TRUE(has("quest_6"));
}

TEST_F(TaskTraceScreens, Tabs) {
  acceptQuest(demoRole(), 7);
  enterGame(demoRole());
  tap("quest_7/questItemBg");
  wait(0.4);
  shoot("quest/tracker");
  tap("quest_btn_1");
  shoot("quest/tracker_book");
}

TEST_F(TaskTraceScreens, Extras) {
  skipQuest(role(), 1);
  enterGame();
  const auto bar = pv::make<TaskTraceProgressBar>();
  const auto light = newTaskTraceLight();
  bar->setPosition(0, 700);
  bar->setProgress(0.6);
  bar->addChild(light);
  LayerManager::layers().windowLayer->addChild(bar);
  waitUntil([&] { return light->getOpacity() == 0; });
  EventDispatcher::dispatchEvent(TASK_TRACE_MAIN_EFFECT, {.show = false});
  EXPECT_FALSE(light->isVisible());
  // Shown again, the light starts over from 0, wherever it had got to before.
  EventDispatcher::dispatchEvent(TASK_TRACE_MAIN_EFFECT, {.show = true});
  EXPECT_EQ(light->getPositionX(), 0);
  wait(0.5);
  shoot("quest/tracker_extras");

  // The name stays empty until the query is answered, so a caller has to ask again afterwards.
  EXPECT_EQ(getDungeonBossName(4), "");
  featureQueries<CopySweepQueries>().getTargetBoss.answer(401030012);
  EXPECT_EQ(getDungeonBossName(4), "回声蝠");
}
