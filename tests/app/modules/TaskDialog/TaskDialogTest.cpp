/*
 * Follows conversations with NPCs from the tap, or from the arrival event the map sends, to the
 * last line and what it triggers: quest reports, fights, rescues, answers, lessons or teleports.
 * Tests place the role beside an NPC, make him talk, tap through the lines and compare the events
 * and messages that result. The later groups cover when a dialog may open, when a waiting one is
 * dropped, and how it ends if its NPC, scene or connection goes away. Several also check that the
 * main screen returns to its normal mode afterwards.
 */
#include <gmock/gmock.h>

#include "Heard.h"
#include "StoryTest.h"
#include "Tampering.h"
#include "app/gamebase/mvc/GameController.h"
#include "app/gamebase/pvui/basic/GradualLabel.h"
#include "app/gamedefine/server/SystemParamDef.h"
#include "app/managers/FlowManager.h"
#include "app/modules/Combat/CombatEvents.h"
#include "app/modules/Copy/CopyCache.h"
#include "app/modules/Copy/CopyEvents.h"
#include "app/modules/GameGuide/GuideEvents.h"
#include "app/modules/MainUI/MainUICache.h"
#include "app/modules/Map/EntityData/KingPlayerEntityData.h"
#include "app/modules/Map/EntityData/StaticEntityData.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Map/MapController.h"
#include "app/modules/Map/MapGotoEvents.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/Quest/QuestEvents.h"
#include "app/modules/Skill/SkillEvents.h"
#include "app/modules/TaskDialog/TaskDialogController.h"
#include "app/modules/TaskDialog/TaskDialogLayer.h"
#include "config/Quests.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Touch.h"
#include "rules/Quests.h"
#include "rules/fight/Fights.h"
#include "rules/scene/Stage.h"
#include "schema/binary/quest.h"

using namespace EventType;
using namespace Protos;
using namespace standin;
using CombatDef::COMBAT_TYPE;
using EventDispatcher::dispatchEvent;

namespace {

constexpr int FACE_ARTIST = 101, ELDER = 601, MASTER = 603, HEALER = 604, BOOKKEEPER = 605, HOSTAGE = 607,
              RIDDLER = 608, WATCHMAN = 609, FLORIST = 612, DOUBLE = 617, STEWARD = 626;

class TaskDialog : public StoryTest {
 protected:
  /// Adds rows to a table, before the game starts.
  void addRows(const std::string& table, const std::string& rows) { writeTable(table + "/test.json", rows); }
  // The role is put one tile across and two along from the NPC before the game starts, so no long
  // walk precedes the talk. The first quest is skipped, and the wait lets the entry finish.
  void enterNear(int npcId) {
    const NpcRow& npc = *scenesReader::findNpcInfo(npcId);
    skipQuest(role(), 1);
    moveToScene(role(), npc.scene, npc.tile() + pv::Point{1, 2});
    enterGame();
    wait(2.5);
  }
  void talkTo(int npcId) {
    tapNpc(npcId);
    waitFor("npc_dialog");
  }
  // Null when the NPC is not in the current scene, so callers can use the result as a condition.
  static EntityData::Ptr onMap(int npcId) {
    return Cache::mapCache().getSpecifiedEntitiesWithID(npcId, Define::EEntityType::enNpc);
  }
  // Gives 0 for an NPC who is not on the map. arriveAt() relies on this to send an arrival for
  // somebody who is absent.
  static std::int64_t handleOf(int npcId) {
    return onMap(npcId) ? std::get<std::int64_t>(onMap(npcId)->getUniqueKey()) : 0;
  }
  /// What the map sends on arrival.
  static void arriveAt(int npcId) { dispatchEvent(TASK_TALK_TO_NPC, {npcId, handleOf(npcId)}); }

  // Only the part of the text that has been revealed so far, which is how the tests see whether a
  // tap completed a line.
  std::string line() { return find<PVUI::GradualLabel>("talkText")->getText(); }
  void tapAboveHead(const std::string& caption) { tap("headerNode/" + caption + "/.."); }
  // Hides the base version: it waits first, so that text and movements have come to rest, and puts
  // the picture into the dialog folder.
  void shoot(const std::string& name) {
    wait(3);
    GameTest::shoot("dialog/" + name);
  }
};
using TaskDialogScreens = TaskDialog;

}  // namespace

// Lines and pages

TEST_F(TaskDialogScreens, TapsFinishALineThenTurnItAndTheLastReportsTheTalk) {
  enterGame();
  tapQuest(1);
  waitFor("npc_dialog");
  EXPECT_EQ(Cache::mainUICache().getCurMode(), MainUIModes::TASK_DIALOG);
  // Long enough for the first four characters only. The tap that follows has to complete the line
  // and not turn to the next one.
  wait(0.22);
  EXPECT_EQ(line(), "外乡人？");
  run(0.2);
  tap(pv::Point{700, 900});
  EXPECT_EQ(line(), "外乡人？不对，我认得这双鞋。你是渡口新来的试剑。");
  EXPECT_TRUE(has("namePlate/../杜守田"));
  shoot("target");

  tapDialog();
  EXPECT_TRUE(has("dialogPanel/试剑"));
  EXPECT_EQ(find("modelNode")->getPositionX(), 250);
  EXPECT_FALSE(has("speaker_1101"));
  shoot("player");

  // The report belongs to the end of the talk, so none may have gone out while lines are left.
  EXPECT_TRUE(server().received.all<ClientNpcTalkFinish>().empty());
  const pv::Rect panel = find("dialogPanel")->screenRect();
  for (Attempts attempts; has("npc_dialog"); attempts.next()) tapDialog();
  // Counted after the dialog has gone. One more tap where the panel was must not reach the ground
  // below and send the player walking.
  const std::size_t walks = server().received.all<ClientStartMove>().size();
  tap(pv::Point{panel.x + panel.width / 2, panel.y + panel.height / 2});
  wait();
  EXPECT_EQ(server().received.all<ClientStartMove>().size(), walks) << "the tap too many is ignored";
  EXPECT_EQ(server().last<ClientNpcTalkFinish>(), (ClientNpcTalkFinish{.qid = 1, .npcId = ELDER}));
  EXPECT_EQ(server().received.all<ClientNpcTalk>().size(), 5U);  // one for each line
  EXPECT_EQ(Cache::mainUICache().getCurMode(), MainUIModes::NORMAL);
}

TEST_F(TaskDialogScreens, ThreeQuestsAreOfferedThoseToHandInFirst) {
  addRows("quests", R"([{"id": 901, "name": 6, "prom": {"npc": 601}, "acceptDialog": [100603]},
                        {"id": 902, "name": 4, "prom": {"npc": 601}},
                        {"id": 903, "name": 5, "prom": {"npc": 601}}])");
  // Quest 2 is accepted and fulfilled, so it is the one to hand in. With 901 to 903 it makes four
  // candidates for three buttons, and it has to take the first.
  acceptQuest(role(), 2);
  meetQuestTargets(role(), 2);
  enterNear(ELDER);
  // 4711 has no row and has to be passed over without upsetting the others.
  server().push(ServerCanAcceptList{.qid_list = {4711, 901, 902, 903}});
  talkTo(ELDER);
  settle();
  EXPECT_EQ(server().received.all<ClientNpcTalk>().size(), 2U);  // once when built, once on stage
  EXPECT_FALSE(has("taskBtnNode"));                              // the player speaks first
  readDialog();
  EXPECT_TRUE(has("taskBtn1/菜畦灰獾") && has("taskBtn1/selectImg"));
  EXPECT_FALSE(has("taskBtnNode/过招") || has("cancelBtn"));
  shoot("hand_in");
  tapDialog();
  tapDialog();
  EXPECT_TRUE(has("confirmBtn/提交"));

  tap("taskBtn2");
  EXPECT_TRUE(has("confirmBtn/接受") && has("taskBtn2/selectImg") && !has("taskBtn1/selectImg"));
  shoot("accept");
  tap("taskBtn3");  // a page without lines
  wait();
  EXPECT_EQ(line(), "");
  tap("cancelBtn");
  EXPECT_FALSE(has("npc_dialog"));
  wait();
  EXPECT_TRUE(server().received.all<ClientNpcAcceptQuest>().empty());

  talkTo(ELDER);
  handInInDialog(2);
  EXPECT_EQ(server().last<ClientNpcFinishQuest>().npcHandle, handleOf(ELDER));

  server().push(ServerCanAcceptList{.qid_list = {901, 902}});
  talkTo(ELDER);
  readDialog();
  wait(1);
  // Remembers the place of the button while it still belongs to quest 901. The update then leaves
  // only 902, and a tap on the same spot must not accept a quest whose lines were never shown.
  const pv::Point accept = middleOf("confirmBtn");
  server().push(ServerCanAcceptList{.qid_list = {902}});
  settle();
  tap(accept);
  wait();
  EXPECT_TRUE(server().received.all<ClientNpcAcceptQuest>().empty()) << "nobody has read the other one";
}

// Answers are held back by 3. A dialog opened in the meantime must not offer what the client
// merely expects, and it has to add the button by itself once the answer arrives. The same is
// checked after handing in.
TEST_F(TaskDialog, ATalkThatBeganBeforeTheLastAnswerGoesOnFromIt) {
  enterGame();
  tapQuest(1);
  waitFor("npc_dialog");
  server().transient<Tampering>().delayOf = [](pv::RecordRef) { return 3; };
  readDialog();  // reports the talk
  talkTo(ELDER);
  EXPECT_FALSE(has("taskBtn1")) << "the server's word is still on its way";
  waitFor("taskBtn1", 4);
  readDialog();
  tap("confirmBtn/提交");
  talkTo(ELDER);
  EXPECT_FALSE(has("taskBtn1/菜畦灰獾"));
  waitFor("taskBtn1/菜畦灰獾", 4);
}

// No button is pressed: reading to the end is enough to start the fight, which must carry the
// handle of this very NPC.
TEST_F(TaskDialog, TheTalkOfAFightTargetStartsTheFight) {
  acceptQuest(role(), 5);
  enterNear(MASTER);
  Heard fights(COMBAT_START_COMBAT);
  talkTo(MASTER);
  readDialog();
  ASSERT_EQ(fights.size(), 1U);
  EXPECT_EQ(fights[0].handle, handleOf(MASTER));
  EXPECT_EQ(fights[0].kind, COMBAT_TYPE::FIGHT_NORMALQUEST);
}

// Quest 5 needs the talk and quest 11 only has a hint for the same NPC. The fight at the end shows
// that the lines of quest 5 were chosen.
TEST_F(TaskDialog, ATalkThatAQuestNeedsGoesBeforeTheHintOfANewerOne) {
  for (const int qid : {5, 11}) acceptQuest(role(), qid);
  enterNear(MASTER);
  Heard fights(COMBAT_START_COMBAT);
  talkTo(MASTER);
  readDialog();
  EXPECT_EQ(fights.size(), 1U);
}

TEST_F(TaskDialog, ATapTurnsInAnItemThoughANewerQuestHasAHint) {
  for (const int qid : {4, 11}) acceptQuest(role(), qid);
  enterNear(MASTER);
  Heard choosers(QUEST_OPEN_MATERIAL);
  // Uses tapNpc() and not talkTo(), because the tap leads straight to the choice of items and no
  // dialog is waited for.
  tapNpc(MASTER);
  waitUntil([&] { return !choosers.empty(); });
  EXPECT_EQ(choosers[0].questId, 4);
}

TEST_F(TaskDialog, WhoIsTappedTalksThoughAQuestWithHimFirstLeadsElsewhere) {
  acceptQuest(role(), 103);  // first a fight on the hill, then a talk with him
  enterNear(FACE_ARTIST);
  tapNpc(FACE_ARTIST);
  waitFor("npc_dialog");
  EXPECT_TRUE(has("学习易容"));
}

// The player keeps tapping one spot that the main screen's buttons occupy when the dialog closes.
// The tap that closes it and another 0.4 later must not open anything, although the button is back
// in the end.
TEST_F(TaskDialog, TapsThatGoOnAfterTheLastLineReachNothingThatComesBackThere) {
  Role& demo = demoRole();
  moveToScene(demo, 1, scenesReader::findNpcInfo(FACE_ARTIST)->tile() + pv::Point{1, 2});
  enterGame(demo);
  wait(2.5);
  for (const char* button : {"离线", "加速", "收起"}) {
    // Measured before the talk, while the button is still on the screen.
    const pv::Rect place = find(button)->screenRect();
    const pv::Point finger{place.x + place.width / 2, place.y + place.height / 2};
    talkTo(FACE_ARTIST);
    HeardNames openings(PUBLIC_OPEN_VIEW, PUBLIC_OPEN_MODULE);
    for (Attempts attempts; has("npc_dialog"); attempts.next()) {
      wait(0.4);
      tap(finger);
    }
    wait(0.4);
    tap(finger + pv::Point{20, 25});
    wait();
    EXPECT_THAT(openings.take(), testing::IsEmpty()) << button;
    wait(1);
    EXPECT_TRUE(has(button));
  }
}

TEST_F(TaskDialog, GatheringTargetsAndOtherScenesHaveNoTalk) {
  using namespace TaskDialogConfig;
  addRows("quests", R"([{"id": 901, "name": 1, "targets": [
      {"type": 1, "count": 1, "findnpc": 601, "dialog": [1]}, {"type": 2, "count": 1, "findnpc": 601},
      {"type": 2, "count": 1, "findnpc": 601, "dialog": [2, 3]}]}])");
  enterNear(ELDER);
  // 4711 is a quest without a row and must be skipped. For 901 the third target is the one
  // reported for this NPC.
  server().push(ServerQueryQuest{.sche_list = {{.qid = 4711}, {.qid = 901, .value = {0, 0, 1}}}});
  settle();
  EXPECT_EQ(getNPCCanExecQuest(ELDER).target, 3);
  EXPECT_EQ(getNPCCanExecQuest(HEALER).qid, 0);
  // The quest has three targets, so asking for a fourth must give an empty talk and not read past
  // the end. The hostage belongs to another scene and likewise yields empty results.
  EXPECT_TRUE(getQuestTargetTalk(901, ELDER, 4).empty());
  EXPECT_TRUE(getQuestTalk(1, Define::QUEST_STATE_ACCEPTING).empty());
  EXPECT_TRUE(getDefaultTalk(HOSTAGE).empty());
  EXPECT_EQ(getNpcNameAndModelID(HOSTAGE).name, "");
}

TEST_F(TaskDialogScreens, ALineBringsAnotherSpeakerWhoLeavesAgain) {
  enterNear(FACE_ARTIST);
  // Four taps lead to the line spoken by the second NPC, who is put on the map for it. The next
  // tap must take him away again.
  const auto callTheDouble = [this] {
    talkTo(FACE_ARTIST);
    for (int taps = 0; taps < 4; ++taps) tapDialog();
    EXPECT_TRUE(onMap(DOUBLE) && has("dialogPanel/杜守田？"));
  };
  callTheDouble();
  EXPECT_TRUE(has("学习易容"));
  shoot("other_speaker");
  tapDialog();
  EXPECT_FALSE(onMap(DOUBLE));
  readDialog();

  callTheDouble();
  // Opening another module in the middle of his line has to remove him as well, not only the turn
  // to the next line.
  ModuleManager::open(ModuleType::PLAYER);
  EXPECT_FALSE(onMap(DOUBLE));
}

// The counterpart of the test above: the same NPC is already on the map when the talk starts, so
// closing the dialog must not remove an entity it did not add.
TEST_F(TaskDialog, AnNpcWhoWasThereBeforeStays) {
  enterNear(FACE_ARTIST);
  Cache::mapCache().addEntity(EntityRecord::from(*scenesReader::findNpcInfo(DOUBLE)),
                              Define::EEntityType::enNpc);
  talkTo(FACE_ARTIST);
  for (int taps = 0; taps < 4; ++taps) tapDialog();
  ModuleManager::close(ModuleType::TASK_DIALOG);
  EXPECT_TRUE(onMap(DOUBLE));
}

TEST_F(TaskDialog, PagesTurnByThemselvesWithTheSwitchAndRestartOnRequest) {
  enterNear(STEWARD);
  talkTo(STEWARD);
  EXPECT_FALSE(has("topBg"));
  tapDialog();
  tapDialog();
  // The event starts the talk over. Two taps have gone before it, yet the next one completes the
  // opening line again.
  dispatchEvent(TASK_TRACE_UPDATE_FINISHED, {.questId = 1});
  tapDialog();
  EXPECT_THAT(line(), testing::StartsWith("帮里的事，大的听帮主的"));
  readDialog();

  // With the switch on, the dialog closes without a tap, somewhere between 0.7 and 0.9 after the
  // arrival.
  TaskDialogLayer::AUTO_TASK() = true;
  arriveAt(STEWARD);
  wait(0.7);
  EXPECT_TRUE(has("npc_dialog"));
  wait(0.2);
  EXPECT_FALSE(has("npc_dialog"));
}

// Goes through the NPCs of every scene in the table and not only those near the player. Just
// fighting NPCs may lack a default talk.
TEST_F(TaskDialog, EveryNpcOfTheWorldHasItsLines) {
  enterGame();
  for (const SceneRow* scene : scenesReader::getScenes())
    for (const NpcRow* npc : scenesReader::getNpcs(scene->id)) {
      EXPECT_TRUE(!npc->defalutDialog.empty() || npc->hasType(Define::NPC_TYPE_FIGHT)) << npc->name;
      for (const auto& page : {npc->defalutDialog, npc->assessDialog, npc->tutorDialog})
        for (const int id : page) LanguageReader::getNPCDialogParam(id, "", 0);  // logs what is missing
    }
}

// Dungeons

TEST_F(TaskDialogScreens, AHostageIsRescuedOnlyWhenTheDungeonAllowsIt) {
  enterNear(HOSTAGE);
  Heard rescues(FUBEN_REQ_RESUCE_PEP);
  talkTo(HOSTAGE);
  readDialog();
  EXPECT_FALSE(has("npc_dialog"));

  // The same talk ends differently by this state. Unset, it closes with nothing to press; now it
  // offers the rescue, and once the rescue is done other lines are spoken.
  Cache::copyCache().setFubenResuceState(Define::EFubenResuceStatus::fbCanResuce);
  talkTo(HOSTAGE);
  readDialog();
  shoot("rescue");
  EXPECT_FALSE(has("cancelBtn"));
  tap("解救/..");
  ASSERT_EQ(rescues.size(), 1U);
  EXPECT_EQ(rescues[0].npcId, HOSTAGE);
  EXPECT_FALSE(has("npc_dialog"));

  Cache::copyCache().setFubenResuceState(Define::EFubenResuceStatus::fbResuced);
  talkTo(HOSTAGE);
  tapDialog();  // completes the first line
  EXPECT_TRUE(has("嘘，小点声！钟在这儿呢。你看，这么长一道缝……是我敲裂的。"))
      << "for a friend who came late";
}

TEST_F(TaskDialogScreens, AnAnswerSendsTheNumberOfItsButton) {
  enterNear(RIDDLER);
  Heard answers(FUBEN_REQ_SELECT_ANSWER);
  // Keeps the test server from reacting to answers, so the only questions are those pushed here
  // and their order is fixed.
  server().ignore<Protos::ClientAnswerQuestion>();
  const auto push = [this](const auto& message) {
    server().push(message);
    settle();
  };
  push(Protos::ServerSendQuestionInfo{.questionIdx = 1, .questionId = 1, .flag = 1});
  talkTo(RIDDLER);
  shoot("answer");
  tap("渡船/..");
  push(Protos::ServerSendQuestionInfo{.questionIdx = 2, .questionId = 2, .flag = 0});
  tap("铜钟/..");
  push(Protos::ServerSendQuestionInfo{.questionIdx = 3, .questionId = 1, .flag = 1});
  wait();
  // Question 4 replaces question 3 before it was answered. A tap right afterwards was meant for
  // the old question and is ignored; the one after a wait of 1 counts.
  push(Protos::ServerSendQuestionInfo{.questionIdx = 4, .questionId = 1, .flag = 1});  // a friend was faster
  tap(find("answerBtn1")->convertToWorldSpace({20, 20}));
  wait(1);
  tap("answerBtn2");
  // This question has no row, so the tap that follows must send nothing. What remains is {1, 2},
  // {2, 1} and {4, 2}.
  push(Protos::ServerSendQuestionInfo{.questionIdx = 5, .questionId = 4711});
  tap("answerBtn2");
  std::vector<std::pair<int, int>> sent;
  for (const auto& answer : answers) sent.emplace_back(answer.questionIdx, answer.result);
  EXPECT_EQ(sent, (std::vector<std::pair<int, int>>{{1, 2}, {2, 1}, {4, 2}}));

  // Inside such a dungeon, leaving the dialog must bring back the dungeon's own mode instead of
  // the normal one.
  Cache::copyCache().setIsInQiYuFuBen(true);
  tap("cancelBtn");
  EXPECT_EQ(Cache::mainUICache().getCurMode(), MainUIModes::QIYU_FUBEN);
}

// The head-top bar

TEST_F(TaskDialogScreens, AMasterTakesAnApprenticeAndSpars) {
  // Requests stay unanswered until the test pushes a result. The first attempt gets none and has
  // to run into the time limit.
  server().ignore<ClientReqApprenticed>();
  enterNear(MASTER);
  Heard lessons(SKILL_SHOW_CONSULT_VIEW);
  talkTo(MASTER);
  shoot("master");
  tapAboveHead("拜师");
  shoot("apprenticeship");
  tap("noBtn");
  EXPECT_THAT(line(), testing::StartsWith("拜我为师"));

  // Result 0 keeps the dialog open and starts no lesson; result 1 closes it and opens the lesson
  // view.
  const auto ask = [this](std::uint8_t result) {
    tapAboveHead("拜师");
    tap("yesBtn");
    settle();
    server().push(ServerReqApprenticedResult{.result = result});
    wait();
  };
  tapAboveHead("拜师");
  tap("yesBtn");
  waitFor("服务器没有回应，请稍后再试", 11);
  ask(0);
  EXPECT_EQ(server().last<ClientReqApprenticed>().npcId, MASTER);
  EXPECT_TRUE(has("npc_dialog") && lessons.empty());
  ask(1);
  EXPECT_TRUE(!has("npc_dialog") && lessons.size() == 1);

  // Once the master is in the tutor list, the bar offers lessons where it offered the
  // apprenticeship before.
  server().push(ServerSendTutorList{.tutorList = {MASTER}});
  const auto talkAgain = [this] {
    dispatchEvent(SKILL_CLOSE_CONSULT_VIEW);
    wait();
    talkTo(MASTER);
  };
  talkAgain();
  tapAboveHead("请教");
  EXPECT_TRUE(!has("npc_dialog") && lessons.size() == 2);

  Heard fights(COMBAT_START_COMBAT);
  talkAgain();
  tapAboveHead("切磋");
  ASSERT_EQ(fights.size(), 1U);
  EXPECT_EQ(fights[0].kind, COMBAT_TYPE::FIGHT_QIECUO);
}

TEST_F(TaskDialogScreens, TheBarReplacesTheNameAndFollowsTheCamera) {
  pv::setWinSize({750, 1624});
  enterNear(HEALER);
  talkTo(HEALER);
  tapAboveHead("评估");
  EXPECT_FALSE(has("map/苗车前"));
  shoot("assess_1624");

  const pv::Point before = find("headerNode")->getPosition();
  // He moves 64 pixels to the right and the camera follows, so the bar must shift about 64 to the
  // left. The tolerance of 33 allows for the camera lagging behind.
  MapPoint aside = Cache::mapCache().kingEntityData->getPixelPos();
  aside.x += 64;
  Cache::mapCache().kingEntityData->updateMoveData({.points = {aside}});  // the camera goes with him
  wait(2);
  EXPECT_NEAR(find("headerNode")->getPositionX(), before.x - 64, 33);
  EXPECT_THAT(line(), testing::StartsWith("手伸过来"));
  readDialog();
  EXPECT_TRUE(has("map/苗车前"));
}

TEST_F(TaskDialogScreens, OtherButtonsOpenAViewOrLeadAway) {
  addRows(
      "npcs",
      R"([{"id": 901, "scene": 1, "x": 18, "y": 6, "dynamic": true, "modelId": 1108, "type": 158, "name": "多面手",
                       "defalutDialog": [6101]},
                      {"id": 902, "scene": 1, "type": 128, "teleportParams": [{"type": 2, "sys": 1, "param1": 2}]},
                      {"id": 903, "scene": 1, "type": 128}, {"id": 904, "scene": 1, "type": 16}])");
  enterNear(WATCHMAN);
  Heard views(PUBLIC_OPEN_VIEW);
  Heard scenes(ENTER_SCENE);
  Heard dungeons(ENTER_COPY);

  Cache::mapCache().addEntity(EntityRecord::from(*scenesReader::findNpcInfo(901)),
                              Define::EEntityType::enNpc);
  wait();
  arriveAt(901);
  EXPECT_TRUE(has("驻扎") && !has("评估"));
  shoot("three_buttons");
  readDialog();
  arriveAt(903);
  EXPECT_FALSE(has("topBg"));
  readDialog();

  // Starts from a clean screen, as arrivals are ignored while a dialog is open.
  const auto pressTheButtonOf = [this](int npcId) {
    ModuleManager::closeAllRunningLayer();
    arriveAt(npcId);
    wait(0.7);                                // the last button lay there, too
    find("headerNode")->setPosition(0, 200);  // the NPC may be out of sight
    tap("topBtn");
  };
  pressTheButtonOf(904);
  EXPECT_TRUE(has("npc_dialog"));
  readDialog();
  pressTheButtonOf(BOOKKEEPER);
  ASSERT_EQ(views.size(), 1U);
  EXPECT_EQ(views[0].viewPath, UIMap::GUILD_RED_POCKET_VIEW);
  // The dungeon number comes from param1 in the row added above, 2.
  pressTheButtonOf(902);
  ASSERT_EQ(dungeons.size(), 1U);
  EXPECT_EQ(dungeons[0].fubenId, 2);

  talkTo(WATCHMAN);
  shoot("gate");
  tapAboveHead("白石坡");
  ASSERT_EQ(scenes.size(), 1U);
  EXPECT_EQ(std::tuple(scenes[0].sceneId, scenes[0].x, scenes[0].y), std::tuple(1100001, 4, 19));
  EXPECT_FALSE(has("npc_dialog"));
}

// When it opens

TEST_F(TaskDialog, ATalkWaitsUntilTheScreenIsFree) {
  enterNear(FLORIST);
  const auto setEntrance = [](bool isOpen) {
    dispatchEvent(SHOW_COPY_ENTRANCE, {Define::ECopyType::ECopyGold, isOpen});
  };
  // Three ways to cover the screen, each switched on with true and off with false: a module, the
  // full-screen event and the dungeon entrance.
  const std::function<void(bool)> covers[] = {
      [](bool on) {
        on ? ModuleManager::open(ModuleType::PLAYER) : ModuleManager::close(ModuleType::PLAYER);
      },
      [](bool on) { dispatchEvent(TASK_DIALOG_FULL_SCREEN_CHANGE, {on}); }, setEntrance};
  for (const auto& cover : covers) {
    Heard checks(GAME_GUIDE_CHECK);
    cover(true);
    // Two arrivals while the screen is covered: the later one replaces the earlier, so it is the
    // florist who speaks.
    arriveAt(ELDER);
    arriveAt(FLORIST);
    wait(1);
    cover(false);
    // The held talk does not open at once. It is still absent after 0.6 and there after 0.8.
    wait(0.6);
    EXPECT_FALSE(has("npc_dialog"));
    wait(0.2);
    EXPECT_TRUE(has("dialogPanel/温巧"));
    EXPECT_EQ(checks.size(), 3U);
    // This arrival must not be kept for later either, which is why nothing may open after the
    // dialog has been read.
    arriveAt(ELDER);  // ignored while the dialog is open
    readDialog();
    wait(1);
    EXPECT_FALSE(has("npc_dialog"));
  }
}

TEST_F(TaskDialog, AWindowThatIsOpenedByPathHoldsUpATalkUntilItHasClosed) {
  enterNear(FLORIST);
  tap("btn_pack");
  tap("pake_btn_7");
  wait();
  arriveAt(FLORIST);
  wait();
  tap("closeBtn");
  waitFor("npc_dialog", 2);
}

TEST_F(TaskDialog, WhoWalksOffBeforeATalkBeginsStopsForIt) {
  enterNear(FLORIST);
  const auto& king = Cache::mapCache().kingEntityData;
  const pv::Point start = king->getTilePos().point();
  // Standing means two things: the player is within 3 tiles of where he began, and he is still on
  // the same tile 2 later.
  const auto expectStanding = [&] {
    waitFor("npc_dialog", 2);
    const pv::Point place = king->getTilePos().point();
    EXPECT_LE(pv::Point::distance(place, start), 3);
    wait(2);
    EXPECT_EQ(king->getTilePos().point(), place);
    readDialog();
    wait(1);
  };
  const pv::Point ground{375, 500};
  // The finger goes down before the arrival and up after it, so the tap orders a walk just as the
  // talk is about to begin.
  pv::TouchDispatch::down(0, ground);
  arriveAt(FLORIST);
  wait(0.1);
  pv::TouchDispatch::up(0, ground);
  expectStanding();

  ModuleManager::open(ModuleType::PLAYER);
  arriveAt(FLORIST);
  wait();
  ModuleManager::close(ModuleType::PLAYER);
  // 0.4 falls into the pause before a held talk opens, so the walk starts first and has to be
  // stopped by the dialog.
  wait(0.4);
  dispatchEvent(MAP_GOTO_AND_STAY, {.tile = MapPoint{1, start.x - 6, start.y}});
  expectStanding();
}

TEST_F(TaskDialog, ATalkWaitsForTheEndOfAFightThatClosesAllWindows) {
  enterNear(FLORIST);
  tap("btn_pack");
  tap("pake_btn_2");
  wait();
  arriveAt(FLORIST);
  startFight(role(), {.monsterIds = {401010002}});
  waitFor("combat");
  wait(2);
  // The fight has closed the window that held the talk up. That alone must not release it while
  // the fight goes on.
  EXPECT_FALSE(ModuleManager::getView(UIMap::FIREND_LIST) || has("npc_dialog"));
  tap("exitBtn");
  waitFor("npc_dialog", 5);
}

// The talk is held up by an open module, then the player leaves in one of four ways: a clear
// event, a move within the scene, a new entry into the game and a change of scene. Closing the
// module must not bring it back.
TEST_F(TaskDialog, AHeldTalkIsDroppedWhenThePlayerHasGone) {
  enterNear(FLORIST);
  const pv::Point start = Cache::mapCache().kingEntityData->getTilePos().point();
  const std::function<void()> ways[] = {
      [] { dispatchEvent(TASK_DIALOG_CLEAR); },
      [&] {
        moveToScene(role(), 1, start + pv::Point{-5, 0});
      },
      [&] { enterGame(); },
      [&] {
        moveToScene(role(), 1100001, start + pv::Point{-5, 0});
      },
  };
  for (const auto& leave : ways) {
    ModuleManager::open(ModuleType::PLAYER);
    arriveAt(FLORIST);
    leave();
    wait(3);
    ModuleManager::close(ModuleType::PLAYER);
    wait(1);
    // The address difference gives the index of the way that failed, 0 to 3.
    EXPECT_FALSE(has("npc_dialog")) << &leave - ways;
  }
}

// Bad input

TEST_F(TaskDialog, NoDialogOpensWithoutAnNpcOrForOneOfAnotherScene) {
  enterGame();
  // Both errors are meant to be logged here. The first belongs to the id 0, the second to the
  // hostage, who lives in another scene.
  expectedErrors = {"TaskDialogController :::: npcId is nil", "当前对话的NPC不在当前场景"};
  for (const int npcId : {0, HOSTAGE}) {
    pv::guard([=] { arriveAt(npcId); });
    wait(4);
    // A refused talk must leave nothing behind: no dialog, no open module and no main screen stuck
    // in dialog mode.
    EXPECT_FALSE(has("npc_dialog") || ModuleManager::isOpenedAny());
    EXPECT_EQ(Cache::mainUICache().getCurMode(), MainUIModes::NORMAL);
  }
}

// An NPC without a row, an NPC without lines and a quest without a closing talk must each still
// offer a way out, be it a tap or a button.
TEST_F(TaskDialog, PagesWithoutLinesCanBeLeft) {
  addRows("npcs", R"([{"id": 901, "scene": 1, "type": 512}])");
  addRows("quests", R"([{"id": 901, "name": 1, "comp": {"npc": 612}}])");
  enterNear(FLORIST);
  arriveAt(4711);  // has no row
  tapDialog();
  EXPECT_FALSE(has("npc_dialog"));

  Cache::copyCache().setFubenResuceState(Define::EFubenResuceStatus::fbCanResuce);
  arriveAt(901);
  tap("解救/..");
  server().push(ServerQueryQuest{.sche_list = {{.qid = 901}}});
  talkTo(FLORIST);
  tap("提交/..");
  EXPECT_FALSE(has("npc_dialog"));
}

TEST_F(TaskDialog, ItOutlastsItsNpcButNotTheSceneOrTheConnection) {
  enterNear(MASTER);
  talkTo(MASTER);
  // The NPC disappears from the scene in the middle of the talk, which can still be read to its
  // end.
  stageOf(role()).remove(handleOf(MASTER));
  wait(2);
  readDialog();
  EXPECT_FALSE(has("npc_dialog"));

  arriveAt(HEALER);
  // An update of the player's data is no reason to close; the change of scene below is.
  dispatchEvent(MAP_KING_INFO_UPDATED);
  EXPECT_TRUE(has("npc_dialog"));
  moveToScene(role(), 1100001, {4, 19});
  wait(4);
  EXPECT_FALSE(has("npc_dialog"));

  arriveAt(STEWARD);  // nameless and silent, far from his scene
  // The dialog must not survive the lost connection. After the new login it is gone and the main
  // screen is back in its normal mode.
  server().drop();
  waitFor("LinkBackLayer");
  FlowManager::fastLogin();
  waitUntil([this] { return !has("LinkBackLayer"); });
  EXPECT_FALSE(has("npc_dialog"));
  EXPECT_EQ(Cache::mainUICache().getCurMode(), MainUIModes::NORMAL);
}
