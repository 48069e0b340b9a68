// The cavern, the mill and the adventure, through the stand-in's rules.
#include "DungeonTest.h"
#include "Tampering.h"
#include "app/gamedefine/server/RuleDef.h"
#include "app/modules/Map/EntityData/KingPlayerEntityData.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/SceneTier/SceneTierCache.h"
#include "config/Dungeons.h"
#include "config/Items.h"
#include "config/Levels.h"
#include "rules/Quests.h"
#include "rules/dungeon/Visit.h"
#include "rules/fight/Fights.h"
#include "rules/friends/Friends.h"
#include "rules/scene/Encounters.h"
#include "schema/binary/chat.h"
#include "schema/binary/common.h"
#include "schema/remote/gamepublic.h"

using Cache::copyCache;
using EventDispatcher::dispatchEvent;
using namespace Define;
using namespace EventType;
using namespace Protos;
using namespace standin;

namespace {

constexpr int HOSTAGE = 607, RIDDLER = 608;

class Dungeons : public DungeonTest {
 protected:
  void openChooser() {
    ModuleManager::showView(UIMap::SCENECHOOSE, {.isAddAlertBg = true}, FERRYMAN);
    wait();
  }
  // Collects captions by asking for row_1, row_2 and so on until one is missing; with two texts
  // found, row_3 is next. A gap in the numbering would end the list early.
  std::vector<std::string> rows() const {
    std::vector<std::string> texts;
    for (std::string row; has(row = "row_" + std::to_string(texts.size() + 1) + "/chooseItemText");)
      texts.push_back(find(row)->caption());
    return texts;
  }
  /// The small map leads to a foe or a box, and only a tap on it does more.
  void walkUpAndTap(EEntityType type) {
    const auto king = Cache::mapCache().kingEntityData;
    const auto targets = Cache::mapCache().getSpecifiedEntities(type);
    press("map_img_bg", 1);
    const std::string marker = "center_" + std::to_string(entities(type).at(0).entityId) + "[1]";
    const pv::Rect place = find(marker)->screenRect();
    tap(pv::Point{place.x + place.width / 2, place.y + place.height / 2});
    wait();
    waitUntil([&] { return !king->remainMovingPoint(); }, 30);
    press("close", 1);
    EXPECT_FALSE(has("combat"));
    // Several targets may be listed, so the one tapped is whichever the king now stands closest
    // to, measured in the client's own positions.
    const auto nearest = std::ranges::min_element(targets, {}, [&](const EntityData::Ptr& target) {
      return MapPoint::distance(target->getPixelPos(), king->getPixelPos());
    });
    tap(find("map")->convertToWorldSpace((*nearest)->getPixelPos().point() + pv::Point{0, 15}));
  }
  /// A friend who may go wherever the tests go together.
  OtherPlayer& joinAsFriend() {
    OtherPlayer& stone = join("石头");
    raiseToLevel(stone.role(), 10);
    acceptQuest(stone.role(), 6);
    befriend(role(), stone.role());
    return stone;
  }
};
using DungeonScreens = Dungeons;

}  // namespace

TEST_F(DungeonScreens, TheFerrymanOffersWhatIsOpenAndEachRowAsksForItsOwnPlace) {
  enterAsChampion();
  openChooser();
  EXPECT_EQ(rows(), (std::vector<std::string>{"竹下庄", "白石坡", "第1层(10级)"}));
  tap("close_btn");

  // Reports the mill as done, without a quest on the role; the row appears but carries no task
  // mark.
  server().push(ServerSendPlotFubenInfo{{MILL}});
  wait();
  openChooser();
  EXPECT_TRUE(has("旧磨坊") && !has("row_3/taskImg")) << "its quest is done";
  tap("close_btn");

  acceptQuest(role(), 6);
  // Nine floors passed end inside the second run, so the entry offered is that run's first floor,
  // 6, and not 10.
  passFloors(role(), CAVERN, 9);
  wait();
  openChooser();
  EXPECT_EQ(rows(), (std::vector<std::string>{"竹下庄", "白石坡", "旧磨坊", "第1层(10级)", "第6层(15级)"}));
  EXPECT_TRUE(has("row_3/taskImg") && !has("row_2/taskImg"));
  shoot("dungeons/ferryman");

  // A follower may change to an ordinary scene but not enter a dungeon. The refusal comes from the
  // client, as no enter request reaches the server.
  Cache::playerCache().getOtherInfo().isFollow = true;
  tap("row_5/chooseItemBg");
  waitFor("跟随中不能离开");
  EXPECT_TRUE(server().received.all<ClientEnterFuben>().empty());
  wait();
  openChooser();
  tap("row_2/chooseItemBg");
  waitForScene();
  EXPECT_EQ(server().last<ClientTeleportScene>(), (ClientTeleportScene{1100001, 4, 19}));

  Cache::playerCache().getOtherInfo().isFollow = false;
  openChooser();
  tap("row_5/chooseItemBg");
  waitFor("回声洞第6层");
}

TEST_F(DungeonScreens, WhoTapsADestinationTwiceDoesNotWalkOffMeanwhile) {
  enterAsChampion();
  openChooser();
  // Holds messages back for 2, so the second tap at 0.5 falls after the chooser has closed and
  // before the new scene has come. The bare map must not take that tap as an order to walk.
  server().transient<Tampering>().delayOf = [](pv::RecordRef) { return 2; };
  const pv::Point place = middleOf("白石坡");
  tap(place);
  run(0.5);
  ASSERT_FALSE(has("chooseCenterBg"));
  tap(place);
  run(0.2);
  EXPECT_FALSE(Cache::mapCache().kingEntityData->getIsMoving());
}

/// In an older world the quest was done as soon as the role had gone in.
TEST_F(DungeonScreens, WhoHasMissedTheStoryOfTheMillMayGoThere) {
  skipQuest(role(), 6);
  enterAsChampion();
  openChooser();
  tap("旧磨坊");
  waitForScene();
  EXPECT_TRUE(isInDungeon(role()));
}

TEST_F(DungeonScreens, FiveFloorsOfTheCavernEndWithItsBossAndAFirstClear) {
  // Index 1 is the second run, floors 6 to 10.
  const std::vector<int>& spoils = fubensReader::getFubenConfig(CAVERN)->spoils.at(1);
  passFloors(role(), CAVERN, 5);
  // Gives the role the spoils of this run except the first, so that the first is the one left to
  // find. They lie in the temporary bag, which has to count as owning them too.
  for (const int owned : std::span(spoils).subspan(1)) tryToGive(role(), item(owned), EBagType::ipTemp);
  enterAsChampion();
  raise(ENTER_COPY, {CAVERN, 6});
  std::set<std::string> plans;
  for (int floor = 6; floor <= 10; ++floor) {
    waitFor("回声洞第" + std::to_string(floor) + "层");
    waitForScene();
    plans.insert(role().place.tiles);
    const DungeonRow& stage = *fubensReader::getFloors(CAVERN).at(static_cast<std::size_t>(floor - 1));
    EXPECT_EQ(entities(EEntityType::enNpc).size(), stage.foes.size());
    EXPECT_TRUE(find("contentText")->caption().starts_with(stage.desc + "(0/")) << "it tells the story";
    if (floor == 6) shoot("dungeons/cavern");
    if (floor == 10) {
      press("map_img_bg", 1);
      EXPECT_EQ(find("center_671")->getScale(), 1.25) << "a boss is marked as one";
      shoot("dungeons/lord_on_the_map");
      tap("close");
      wait();
    }
    beatMonsters();
    EXPECT_EQ(copyCache().getFloor(), floor) << "a fight keeps the floor";
  }
  EXPECT_EQ(plans.size(), 5U) << "each floor is dug anew";
  wait(3);
  EXPECT_TRUE(has("24000")) << "twice as much as for the first five";
  shoot("dungeons/result");
  tap({375, 300});
  wait();
  shoot("dungeons/first_clear");
  tap("bgBtn[1]");
  wait();
  EXPECT_TRUE(has(srditemReader::getItemConfig(28112)->name));
  EXPECT_EQ(bagOf(role()).count(spoils.front()), 1) << "the boss leaves what the role lacks";
  EXPECT_EQ(Cache::sceneChooseCache().getMaxPassFloorByFubenId(CAVERN), 10);

  dispatchEvent(EXIT_COPY);
  waitForScene();
  EXPECT_EQ(scene(), VILLAGE);
  EXPECT_EQ(copyCache().getFloor(), 0);
}

TEST_F(DungeonScreens, AFloorOfTheCavernMayHoldBoxesInsteadOfGuards) {
  // Entry is at 16, so floors 16 and 17 have to be cleared by fights before the one with boxes is
  // reached.
  constexpr int FLOOR = 18;
  passFloors(role(), CAVERN, 15);
  enterAsChampion();
  raise(ENTER_COPY, {CAVERN, 16});
  for (int floor = 16; floor < FLOOR; ++floor) {
    beatMonsters();
    waitFor("回声洞第" + std::to_string(floor + 1) + "层");
    waitForScene();
  }
  shoot("dungeons/boxes");
  const int potions = bagOf(role()).count(30000301);
  // Expects two boxes, then one. The opened box has to vanish from the server's stage before the
  // next is sought.
  for (std::size_t left = 2; left > 0; --left) {
    EXPECT_EQ(entities(EEntityType::enGatherMonster).size(), left);
    walkUpAndTap(EEntityType::enGatherMonster);
    waitUntil([&] { return entities(EEntityType::enGatherMonster).size() < left; }, 30);
  }
  waitFor("回声洞第19层");
  EXPECT_EQ(bagOf(role()).count(30000301), potions + 2);
}

TEST_F(DungeonScreens, TheLastRunOfTheCavernComesAgainAndAgain) {
  const auto floors = fubensReader::getFloors(CAVERN);
  const auto end = static_cast<int>(floors.size());
  // Sets one run more as passed than the list of floors holds. With 45 listed floors, for example,
  // 50 count as passed and entry is at 51, where the foe must be that of index 40, the first floor
  // of the last run.
  passFloors(role(), CAVERN, end + FLOORS_OF_A_RUN);
  enterAsChampion();
  raise(ENTER_COPY, {CAVERN, end + FLOORS_OF_A_RUN + 1});
  const ServerEntityAppear echo = entities(EEntityType::enNpc).at(0);
  EXPECT_EQ(echo.entityId, floors.at(static_cast<std::size_t>(end - FLOORS_OF_A_RUN))->foes.front());
  shoot("dungeons/echo");
  walkUpAndTap(EEntityType::enNpc);
  watchFight();
  waitFor("回声洞第" + std::to_string(end + FLOORS_OF_A_RUN + 2) + "层");
  EXPECT_EQ(maxPassFloor(role(), CAVERN), end + FLOORS_OF_A_RUN) << "or each run would pay like a first one";
}

TEST_F(DungeonScreens, TheWorldHearsOfTheFirstVictoryOverABossWhenTheHeroIsBack) {
  constexpr int RHINO = 401020010, BAT = 402020001;
  enterAsChampion();
  OtherPlayer& stone = join("石头");
  // The news is read from another player's messages, because it is meant for the world and not
  // just for the hero.
  const auto news = [&] { return stone.received.all<Proto::Public::SPublicNotice>(); };
  const auto beat = [this](int boss) {
    startFight(role(), {.monsterIds = {boss}});
    watchFight();
  };
  raise(ENTER_COPY, {CAVERN, 1});
  beat(RHINO);
  wait(6);
  EXPECT_TRUE(news().empty());
  dispatchEvent(EXIT_COPY);
  waitForScene();
  waitUntil([&] { return !news().empty(); });
  wait(2);
  shoot("dungeons/news_of_a_boss");
  beat(RHINO);
  wait(6);
  ASSERT_EQ(news().size(), 1U);
  EXPECT_EQ(news()[0].params, (std::vector<std::string>{"回声洞", "白石犀"}));
  EXPECT_EQ(news()[0].publicMiniplayers.at(0).name, role().name());

  // Five passed floors stand for a boss already beaten, though no victory over it was noted. The
  // count therefore stays at the one from before.
  passFloors(role(), CAVERN, FLOORS_OF_A_RUN);
  raise(ENTER_COPY, {CAVERN, 1});
  beat(BAT);
  dispatchEvent(EXIT_COPY);
  waitForScene();
  wait(6);
  EXPECT_EQ(news().size(), 1U) << "he had beaten it before the server took note of bosses";
}

TEST_F(Dungeons, WhoHasWonARunMayTryTheNextAtAnyLevel) {
  OtherPlayer& stone = join("石头");
  // The level is left at 10, so only the 35 floors passed can open floor 36.
  raiseToLevel(stone.role(), 10);
  passFloors(stone.role(), CAVERN, 35);
  stone.send(ClientEnterFuben{.fbid = CAVERN, .floor = 36});
  EXPECT_TRUE(isInDungeon(stone.role()));
}

/// Else the hint would hide what waits on the floor.
TEST_F(Dungeons, WhoComesBackWithAnErrandDoneIsNotToldToLeave) {
  acceptQuest(role(), 16);
  meetQuestTargets(role(), 16);
  enterAsChampion();
  raise(ENTER_COPY, {CAVERN, 1});
  waitFor("回声洞第1层");
  EXPECT_TRUE(has("contentText") && !find("contentText")->caption().starts_with("差事办妥"));
}

/// Rewards that stand still would be worth nothing a few levels later.
TEST_F(Dungeons, EachRunPaysWhatIsFeltAtItsLevel) {
  // Returns what a run pays as a part of the experience for the next level. Experience starts from
  // 0, so 400 gained where 1000 are needed gives 0.4. The visit is ended afterwards, because the
  // same player goes into the next dungeon.
  const auto shareOfLevel = [](OtherPlayer& player, int level, const DungeonRow& dungeon, int floor,
                               bool isFirst) {
    Role& role = player.role();
    raiseToLevel(role, level);
    setExperience(role, 0);
    enterDungeon(role, dungeon, floor, {});
    scoreRun(role, isFirst);
    player.send(ClientExitFuben{});
    return static_cast<double>(experienceOf(role)) / static_cast<double>(levelupexps::get(level + 1));
  };
  OtherPlayer& digger = join("石头");
  const DungeonRow& cavern = *fubensReader::getFubenConfig(CAVERN);
  for (int floor = FLOORS_OF_A_RUN; floor <= 45; floor += FLOORS_OF_A_RUN) {
    SCOPED_TRACE(floor);
    // Takes a level from the middle of the run. With a minimum of 10, floor 5 gives 12 and floor
    // 10 gives 17, where the chooser names 10 and 15 for the first floors of these runs.
    const int level = cavern.minLevel + floor - 3;
    const double first = shareOfLevel(digger, level, cavern, floor, /*isFirst=*/true);
    // A first clear pays about a third to a half of a level, and a repeated one still about a
    // sixth or more.
    EXPECT_TRUE(first > 0.33 && first < 0.55) << first;
    EXPECT_GT(shareOfLevel(digger, level, cavern, floor, /*isFirst=*/false), 0.16);
  }
  OtherPlayer& wanderer = join("浮萍");
  for (const int level : {10, 20, 30, 40, 50})
    for (const DungeonRow* stage : fubensReader::getStages())
      if (!stage->rewards.empty())
        EXPECT_GT(shareOfLevel(wanderer, level, *stage, FLOORS_OF_A_RUN, /*isFirst=*/false), 0.07) << level;
}

TEST_F(Dungeons, GuardsLeaveRoomForWhoArrives) {
  OtherPlayer& stone = join("石头");
  raiseToLevel(stone.role(), 10);
  for (int visit = 0; visit < 40; ++visit) {
    stone.send(ClientEnterFuben{.fbid = CAVERN, .floor = 1});
    const Stage& cavern = stageOf(stone.role());
    ASSERT_EQ(cavern.entities().size(), 2U);
    for (const auto& [handle, guard] : cavern.entities())
      EXPECT_GE(tilesBetween(cavern.terrain.tileOf(positionOf(stone.role())),
                             cavern.terrain.tileOf(pointOf(guard))),
                3)
          << "visit " << visit;
    // He has to leave first, or the next request would meet the refusal for those already inside.
    stone.send(ClientExitFuben{});
  }
}

TEST_F(Dungeons, TheWayOutIsNotTappedThroughTheDarkAroundTheMap) {
  enterAsChampion();
  raise(ENTER_COPY, {CAVERN, 1});
  // The place is taken while the button is in view. Later the tap goes to the bare point, so that
  // whatever lies on top receives it.
  const pv::Rect wayOut = find("btn_exit_copy")->screenRect();
  tap("map_img_bg");
  wait(2);
  tap(pv::Point{wayOut.x + wayOut.width / 2, wayOut.y + wayOut.height / 2});
  wait(2);
  EXPECT_TRUE(server().received.all<ClientExitFuben>().empty());
}

TEST_F(DungeonScreens, WhatLiesOnAFloorIsPickedUpAndNamedOnTheNext) {
  enterAsChampion();
  raise(ENTER_COPY, {CAVERN, 1});
  // The item lies at the role's feet and the test does not pick it up; going down to the next
  // floor has to do that.
  stageOf(role()).drop(item(21001), positionOf(role()), role());
  beatMonsters();
  waitFor("回声洞第2层");
  EXPECT_EQ(bagOf(role()).count(21001), 1);
  waitUntil([this] { return !has("scene_loading"); });
  waitFor("获得" + srditemReader::getItemConfig(21001)->name + "×1", 3);
  shoot("dungeons/picked_up");
}

TEST_F(Dungeons, EntriesAreRefusedWithAReasonAndLeavingTwiceDoesNoHarm) {
  raiseToLevel(role(), 9);
  enterGame();
  // The wish for floor 6 is refused for the floor although the level is too low as well, so the
  // floor is checked first. The mill is refused until its quest is accepted further down.
  const std::pair<EnterCopy, const char*> refusals[] = {
      {{4711, 1}, "没有这个副本"},         {{4, 0}, "没有这个副本"},      {{11, 1}, "没有这个副本"},
      {{CAVERN, 6}, "还不能从这一层进入"}, {{CAVERN, 1}, "10级才能进入"}, {{MILL, 0}, "还没有去那里的缘由"}};
  for (const auto& [wish, tip] : refusals) {
    dispatchEvent(ENTER_COPY, wish);
    waitFor(tip);
    // Lets the tip fade, since the first three share one text and an old tip would satisfy the
    // next wait.
    wait(3);
  }
  dispatchEvent(FUBEN_REQ_ENTER_QIYUFUBEN, {0});
  waitFor("还不能从这一层进入");
  EXPECT_EQ(scene(), VILLAGE);

  acceptQuest(role(), 6);
  raise(ENTER_COPY, {MILL, 0});
  dispatchEvent(ENTER_COPY, {MILL, 0});
  waitFor("请先离开当前的副本");
  // The mill opens with its riddles, so this request comes at the wrong stage and stays without a
  // tip. beginStage then moves on to the rescue, where the same request is refused aloud.
  dispatchEvent(FUBEN_REQ_RESUCE_PEP, {HOSTAGE});
  wait();
  EXPECT_FALSE(has("现在还救不了人")) << "a friend may have done it while the dialog was open";
  beginStage(role(), *fubensReader::findStage("rescue"), [](Role&) {});
  dispatchEvent(FUBEN_REQ_RESUCE_PEP, {HOSTAGE});
  waitFor("现在还救不了人");
  dispatchEvent(EXIT_COPY);
  // Two exits and then a late exit message from the server have to end in the same state as one:
  // in the village, without the dungeon's button.
  dispatchEvent(EXIT_COPY);
  waitForScene();
  push(ServerExitFuben{});
  EXPECT_EQ(scene(), VILLAGE);
  EXPECT_EQ(mode(), MainUIModes::NORMAL);
  EXPECT_FALSE(has("btn_exit_copy"));
}

TEST_F(Dungeons, AWrongAnswerIsAskedAgainAndTheMillsGateLeadsOut) {
  acceptQuest(role(), 6);
  server().dice.alwaysHigh();  // the last riddle first, with its answers swapped
  enterAsChampion();
  raise(ENTER_COPY, {MILL, 0});
  tapNpc(RIDDLER);
  // Four taps for three riddles: wrong, right, right, wrong. The first mistake brings the riddle
  // back, the last leaves the count at 2 of 3.
  for (const char* answer : {"影子", "回声", "石磨", "灯笼"}) {  // the first and the last are wrong
    waitFor(answer, 30);
    readDialog();
    tap(std::string(answer) + "/..");
    wait();
  }
  EXPECT_EQ(server().last<ClientAnswerQuestion>(), (ClientAnswerQuestion{.questionIdx = 3, .result = 2}));
  EXPECT_TRUE(has("不对，再想想"));
  readDialog();
  tap("cancelBtn");
  EXPECT_EQ(find("contentText")->caption(), "点柯三问，答对他的谜题(2/3)") << "reported behind the dialog";

  // Leaves by a change of scene instead of the exit button, which must end the visit and forget
  // the riddle just the same.
  moveToScene(role(), VILLAGE, {30, 18});
  waitForScene();
  EXPECT_FALSE(isInDungeon(role()));
  EXPECT_EQ(mode(), MainUIModes::NORMAL);
  EXPECT_FALSE(copyCache().getCurQuestionConfig());
}

/// They take the same boat in the same second, and would be sorry to stand there alone.
TEST_F(DungeonScreens, FriendsGoThroughTheMillTogether) {
  acceptQuest(role(), 6);
  enterAsChampion();
  OtherPlayer& stone = joinAsFriend();
  raise(ENTER_COPY, {MILL, 0});
  stone.send(ClientEnterFuben{.fbid = MILL});
  ASSERT_EQ(&stageOf(stone.role()), &stageOf(role()));
  waitFor("石头赶来与你同行");
  wait(1);
  shoot("dungeons/together");

  const auto asked = [&] { return stone.last<ServerSendQuestionInfo>(); };
  for (int riddle = 1; riddle <= 3; ++riddle) {
    // Answers are numbered 1 and 2. Without the flag they are shown swapped, so a right answer of
    // 1 has to be sent as 3 - 1 = 2.
    const int right = fubensReader::findQuestion(asked().questionId)->right;
    stone.send(ClientAnswerQuestion{.questionIdx = asked().questionIdx,
                                    .result = static_cast<std::uint8_t>(asked().flag ? right : 3 - right)});
  }
  wait();
  EXPECT_TRUE(find("contentText")->caption().ends_with("(0/2)")) << "his answers count for both";
  beatMonsters();
  EXPECT_TRUE(stone.last<ServerSendTipMsg>().tipMsg.starts_with(role().name() + "得胜，有你一份"));
  stone.send(ClientRescuePeople{.npcId = HOSTAGE});
  waitFor("copy_result");
  for (Role* each : {&role(), &stone.role()}) EXPECT_TRUE(hasFinishedQuestIn(*each, MILL));
  EXPECT_EQ(stone.last<ServerSendFubenResult>().result, 1);
  EXPECT_EQ(stone.last<ServerSendTipMsg>().tipMsg, "你和" + role().name() + "的情谊+5");
}

/// Each reads at his own pace, and taps what he sees.
TEST_F(DungeonScreens, AFriendsHasteDisturbsNobodyWhoTalks) {
  acceptQuest(role(), 6);
  enterAsChampion();
  OtherPlayer& stone = joinAsFriend();
  raise(ENTER_COPY, {MILL, 0});
  stone.send(ClientEnterFuben{.fbid = MILL});
  // Sends the right or the wrong answer on purpose. With right 2 and no flag the pair is swapped,
  // so 1 is correct; asking for a wrong answer makes both sides of the comparison equal and sends
  // 2.
  const auto answer = [&](bool isRight) {
    const auto asked = stone.last<ServerSendQuestionInfo>();
    const int right = fubensReader::findQuestion(asked.questionId)->right;
    stone.send(ClientAnswerQuestion{
        .questionIdx = asked.questionIdx,
        .result = static_cast<std::uint8_t>((asked.flag != 0) == isRight ? right : 3 - right)});
  };

  tapNpc(RIDDLER);
  readDialog();
  const std::string first = find("answerBtn1/Text")->caption();
  // A mistake has the riddle asked again, perhaps in another order. The dialog open on the other
  // screen has to keep its text through eight of them.
  for (int mistake = 0; mistake < 8; ++mistake) {
    answer(false);
    wait(0.2);
    EXPECT_EQ(find("answerBtn1/Text")->caption(), first);
  }
  for (int riddle = 1; riddle <= 3; ++riddle) answer(true);
  wait();
  beatMonsters();
  findOnSmallMap(HOSTAGE);
  waitFor("npc_dialog", 20);
  // The friend rescues the hostage while the role is still in the dialog. The result waits until
  // the role has chosen too, and this late request must bring no refusal.
  stone.send(ClientRescuePeople{.npcId = HOSTAGE});
  wait(1);
  EXPECT_FALSE(has("copy_result"));
  readDialog();
  tap("解救");
  waitFor("copy_result");
  EXPECT_FALSE(has("现在还救不了人"));
}

TEST_F(Dungeons, FriendsGoDownTheCavernTogetherOnceNobodyFights) {
  enterAsChampion();
  OtherPlayer& stone = joinAsFriend();
  raise(ENTER_COPY, {CAVERN, 1});
  stone.send(ClientEnterFuben{.fbid = CAVERN, .floor = 1});
  beatMonsters();
  // Starts a fight in the pause between two floors, which holds the descent back. The floor just
  // cleared counts for the friend although he did not fight on it.
  startFight(stone.role(), {.monsterIds = {401020010}});
  EXPECT_EQ(maxPassFloor(stone.role(), CAVERN), 1);
  waitFor("等石头打完，再一起走");
  wait(6);
  EXPECT_EQ(copyCache().getFloor(), 1) << "he still fights";
  stone.send(ClientReqRetreat{});
  waitFor("回声洞第2层");
  waitForScene();
  EXPECT_EQ(&stageOf(stone.role()), &stageOf(role()));
  EXPECT_EQ(stone.role().place.tiles, role().place.tiles);
  EXPECT_EQ(entities(EEntityType::enNpc).size(), fubensReader::getFloors(CAVERN).at(1)->foes.size());

  stone.send(ClientExitFuben{});
  beatMonsters();
  waitFor("回声洞第3层");
  EXPECT_EQ(maxPassFloor(stone.role(), CAVERN), 1);
}

TEST_F(Dungeons, WhoeverJoinsAFriendArrivesBesideHim) {
  enterAsChampion();
  OtherPlayer& stone = joinAsFriend();
  raise(ENTER_COPY, {CAVERN, 1});
  const Terrain& terrain = stageOf(role()).terrain;
  // Moves the role from the entrance to the last of the open tiles found around it, up to 64, so
  // that a friend set down at the entrance could be too far off.
  const auto tiles = terrain.openTilesNear(terrain.tileOf(positionOf(role())), 64);
  setPosition(role(), terrain.centreOf(tiles.back()));
  stone.send(ClientEnterFuben{.fbid = CAVERN, .floor = 1});
  EXPECT_LE(tilesBetween(terrain.tileOf(positionOf(stone.role())), tiles.back()), 3);
}

TEST_F(DungeonScreens, FriendsWhoFightEveryFoeTogetherReachTheEndOfARunTogether) {
  enterAsChampion();
  OtherPlayer& stone = joinAsFriend();
  stone.send(ClientEnterFuben{.fbid = CAVERN, .floor = 1});
  raise(ENTER_COPY, {CAVERN, 1});
  for (int floor = 1; floor <= 5; ++floor) {
    waitFor("回声洞第" + std::to_string(floor) + "层");
    waitForScene();
    for (const auto& foe : entities(EEntityType::enNpc)) {
      // The friend challenges first and the role then asks for the same foe, which makes it one
      // fight for both. When it ends the friend must be free again, or the descent would wait for
      // him.
      stone.send(ClientReqEnterTurnBase{.handle = foe.handle});
      PimNetEngine::sendProto(ClientReqEnterTurnBase{.handle = foe.handle});
      watchFight();
      EXPECT_FALSE(isFighting(stone.role()));
    }
    EXPECT_EQ(maxPassFloor(stone.role(), CAVERN), floor);
  }
  waitFor("copy_result");
  EXPECT_EQ(stone.last<ServerSendFubenResult>().result, 1);
  EXPECT_EQ(maxPassFloor(role(), CAVERN), 5);
}

TEST_F(Dungeons, WhoComesInThePauseSeesTheGoalThatHisFriendHasReached) {
  enterAsChampion();
  OtherPlayer& stone = joinAsFriend();
  stone.send(ClientEnterFuben{.fbid = CAVERN, .floor = 1});
  Stage& stage = stageOf(stone.role());
  // Walks over a copy, since remove takes entries out of the stage's own map.
  for (const auto& [handle, foe] : std::map(stage.entities())) stage.remove(handle);
  countVictory(stone.role());
  // The friend's own fight keeps the pause open, long enough for the role to come in after the
  // goal was reached.
  startFight(stone.role(), {.monsterIds = {401020010}});
  raise(ENTER_COPY, {CAVERN, 1});
  wait(3);
  EXPECT_TRUE(has("contentText") && find("contentText")->caption().ends_with("(2/2)"));
  stone.send(ClientReqRetreat{});
  waitFor("回声洞第2层");
}

TEST_F(Dungeons, FoesStandOnNobodyAndHaveOneLevelForAllFriends) {
  acceptQuest(role(), 6);
  enterAsChampion();
  OtherPlayer& stone = joinAsFriend();
  raise(ENTER_COPY, {MILL, 0});
  stone.send(ClientEnterFuben{.fbid = MILL});
  Stage& stage = stageOf(role());
  setPosition(stone.role(), stage.terrain.centreOf(MILL_YARD));
  placeFoes(role(), {633});
  wait();
  // This is the friend's view of the foe: he is at level 10, yet is told the 40 of the role who
  // entered first.
  const auto toad = stone.last<ServerEntityAppear>();
  EXPECT_GT(tilesBetween(stage.terrain.tileOf(pointOf(toad)), MILL_YARD), 2);
  EXPECT_EQ(toad.level, 40) << "that of whoever came first";
  EXPECT_TRUE(has("LV.40 铜钱蟾"));
  stone.send(ClientReqEnterTurnBase{.handle = toad.handle});
  const auto seen = stone.received.all<ServerEntityAppear>();
  // The foe appears a second time as a fighter of the battle, with another entity type, and has to
  // have the same level there.
  const auto foe = std::ranges::find_if(seen, [](const auto& one) {
    return one.entityType == Define::number(EEntityType::enTurnBaseMonster) && one.entityName == "铜钱蟾";
  });
  ASSERT_NE(foe, seen.end());
  EXPECT_EQ(foe->level, 40);
}

TEST_F(Dungeons, OnlyTheFirstClearPaysItsAwardsAndRaisesTheHangupRates) {
  constexpr int FIRST_AWARD = 21004;
  acceptQuest(role(), 6);
  enterAsChampion();
  // The same path is run twice. What belongs to the first clear, the award dialog and the item,
  // must not come again, while the rate it raised must remain.
  for (const bool isFirst : {true, false}) {
    SCOPED_TRACE(isFirst ? "first run" : "second run");
    raise(ENTER_COPY, {MILL, 0});
    EXPECT_EQ(hasFinishedQuestIn(role(), MILL), !isFirst) << "whoever breaks off has still to find the bell";
    tapNpc(RIDDLER);
    answerRiddles();
    beatMonsters();
    dispatchEvent(FUBEN_REQ_RESUCE_PEP, {HOSTAGE});
    waitFor("copy_result");
    EXPECT_TRUE(hasFinishedQuestIn(role(), MILL));
    wait();
    tap({375, 300});
    wait();
    ASSERT_EQ(has("continueBtn"), isFirst);
    if (isFirst) {
      EXPECT_EQ(find("ImgText1")->caption(), "0/m");
      EXPECT_EQ(find("frontText1")->caption(), "20");
      tap("continueBtn");
    }
    dispatchEvent(EXIT_COPY);
    waitForScene();
    EXPECT_EQ(bagOf(role()).count(FIRST_AWARD), 1);
    EXPECT_TRUE(has("20/m"));
  }
  tap("speed_btn");
  wait();
  tap("duplicateChoose_btn");
  tap("ListView_duplicate/旧磨坊");
  tap("OffLine_btn_ensure");
  waitFor("挂机地点已设好");
}

TEST_F(Dungeons, AFightThatIsCutOffInADungeonLeavesNoTrace) {
  enterGame(demoRole());
  raise(ENTER_COPY, {CAVERN, 6});
  PimNetEngine::sendProto(ClientReqEnterTurnBase{.handle = entities(EEntityType::enNpc).at(0).handle});
  waitFor("combat");
  EXPECT_FALSE(has("btn_hang") || has("btn_exit_copy")) << "they would cover the fight's buttons";
  server().drop();
  wait();
  enterGame(demoRole());
  EXPECT_EQ(scene(), VILLAGE);
  EXPECT_EQ(copyCache().getFloor(), 0);
  EXPECT_FALSE(has("combat") || has("btn_exit_copy"));
  raise(ENTER_COPY, {CAVERN, 1});
  waitFor("回声洞第1层");
}

TEST_F(DungeonScreens, EveryKindOfStageOfTheAdventureCanBePassed) {
  give(role(), {item(20049, 2)});
  enterAsChampion();
  for (int floor = 1; const DungeonRow* stage : fubensReader::getStages()) {
    SCOPED_TRACE(stage->stage);
    // Floors 1, 6, 11 and the like open a run and are entered from the view. The floors between
    // follow by themselves.
    if (floor % FLOORS_OF_A_RUN == 1) {
      ModuleManager::showView(UIMap::ADVETUREVIEW, {.isAddAlertBg = true});
      wait();
      shoot("dungeons/adventure_floors");
      tap("第" + std::to_string(floor) + "层/..");
    }
    waitUntil([&] { return copyCache().getFloor() == floor; });
    waitForScene();
    EXPECT_TRUE(find("contentText")->caption().starts_with(stage->desc + "(0/"));
    if (floor == 1) shoot("dungeons/adventure");

    beatMonsters();
    for (const auto& plant : entities(EEntityType::enGatherMonster)) {
      const MapPoint place = Cache::mapCache().getEntityDataByUniqueKey(plant.handle)->getPixelPos();
      tap(find("map")->convertToWorldSpace(place.point()) + pv::Point{0, 15});
      waitUntil([&] { return !stageOf(role()).findEntity(plant.handle); });
    }
    if (stage->stage == "question") {
      tapNpc(RIDDLER);
      answerRiddles();
    }
    if (stage->stage == "rescue") dispatchEvent(FUBEN_REQ_RESUCE_PEP, {HOSTAGE});
    if (stage->stage == "disguise") dispatchEvent(FUBEN_REQ_QIYU_YIRONG);
    if (stage->stage == "commit")
      dispatchEvent(FUBEN_REQ_QIYU_SUBITEM,
                    {RIDDLER, {{.count = 1, .guid = bagOf(role()).stacks.at(0).baseData.guid}}});
    // Both stages are ended by a talk with someone, which is reported straight to the server's
    // role instead of finding the way there.
    if (stage->stage == "maze" || stage->stage == "transmission") role().notify(NpcTalkedTo{HOSTAGE});
    waitUntil([&] { return copyCache().getQiYuMaxPassFloor() == floor; }, 2);

    // Compares the old value and then adds one. After floor 5 the run is over, so the result is
    // closed and the dungeon left; floors inside a run go straight on to the next stage.
    if (floor++ % FLOORS_OF_A_RUN != 0) continue;
    waitFor("copy_result");
    wait();
    tap({375, 300});
    tap("btn_exit_copy");
    waitForScene();
    EXPECT_EQ(mode(), MainUIModes::NORMAL);
  }
  raise(FUBEN_REQ_ENTER_QIYUFUBEN, {16});
  EXPECT_EQ(copyCache().getFloor(), 16) << "the stages begin again";
}

TEST_F(Dungeons, ALostLineEndsTheVisitAndAnotherRoleInheritsNothing) {
  enterGame(demoRole());
  raise(FUBEN_REQ_ENTER_QIYUFUBEN, {6});
  // Opens a result window inside the adventure, so that there is something to be left over when
  // the line is lost.
  push(ServerSendFubenResult{.type = 128});
  ASSERT_EQ(mode(), MainUIModes::QIYU_FUBEN);
  server().drop();
  wait();
  enterGame(demoRole());
  EXPECT_EQ(scene(), VILLAGE);
  EXPECT_FALSE(has("btn_exit_copy") || has("copy_result"));
  EXPECT_EQ(mode(), MainUIModes::NORMAL);
  raise(FUBEN_REQ_ENTER_QIYUFUBEN, {6});
  EXPECT_EQ(mode(), MainUIModes::QIYU_FUBEN);

  // Another role logs in while the first is still in the adventure, and must find the caches as if
  // nobody had played.
  enterGame(newRole("石头"));
  EXPECT_FALSE(copyCache().getIsInQiYuFuBen());
  EXPECT_EQ(copyCache().getFloor() + copyCache().getQiYuMaxPassFloor(), 0);
  EXPECT_TRUE(Cache::sceneChooseCache().getFuBenData().empty());
}

TEST_F(Dungeons, UnknownDungeonsAndAbsurdFloorsAreShownAsFarAsTheyCan) {
  enterGame();
  // An id that no table knows, and the highest floor that 16 bits can hold.
  push(ServerEnterFuben{4711, 65535});
  push(ServerSendAdventurePassInfo{4711, 2, 2});
  EXPECT_EQ(find("contentText")->caption(), "(2/2)");
  EXPECT_TRUE(has("successImg"));
  // Entering and leaving under the id used for fights must not touch the floor of the visit around
  // it.
  push(ServerEnterFuben{TURNBASE_FUBEN_ID, 0});
  push(ServerExitFuben{});
  EXPECT_EQ(copyCache().getFloor(), 65535) << "in a fight";

  // One floor beyond this no longer fits into 16 bits; the chooser has to open all the same.
  push(ServerSendCavernInfo{{{CAVERN, 65535}}});
  openChooser();
  tap("close_btn");
  push(ServerGetFubenInfo{{{"a"}, {"b"}}});
  push(ServerGetFubenInfo{{{"c"}}});
  // Codes start at 1, so 0 finds nothing. The second push replaces just the first record, which
  // leaves "c" before "b".
  EXPECT_EQ(copyCache().getPlayerCopyByCode(1)->jsStr + copyCache().getPlayerCopyByCode(2)->jsStr, "cb");
  EXPECT_FALSE(copyCache().getPlayerCopyByCode(0));
}
