// The model and the scene, fed with messages by hand.
#include "CombatTest.h"
#include "app/modules/Chat/ChatEvents.h"
#include "app/modules/MainUI/MainUICache.h"
#include "app/modules/Map/EntityClass/TrunMonsterEntity.h"
#include "engine/nodes/ProgressTimer.h"
#include "engine/widgets/LoadingBar.h"
#include "schema/binary/buff.h"

using namespace Protos;
using namespace EventType;
using EventDispatcher::dispatchEvent;
using pv::Point;

namespace {

// Feeds messages into the fight by hand and reads places, actions, captions and bars back from the
// scene. The nodes are named by side and number: handle 1 is own_1, 11 is foe_1 and 13 is foe_3.
// The skills are set before enter(role()), so that the role comes in with them. The lengths of the
// waits are matched to the stages of a blow or of leaving, so moving a push across a wait changes
// what a test proves.
class Playback : public CombatTest {
 protected:
  void SetUp() override {
    learn({SABRE, DARTS});
    standin::setSkill(role(), SWORD);
    enter(role());
  }
  // Returns the filled share of the green bar, not points of life. Both agree as long as the
  // fighter has 100 at full life.
  double lifeOf(const std::string& fighter) {
    return find<pv::LoadingBar>(fighter + "/greenBar")->getPercent();
  }
  std::string actionOf(const char* fighter) {
    return find<MapDefines::TrunMonsterEntity>(fighter)->getActionName();
  }
  Point placeOf(const char* fighter) { return find(fighter)->getPosition(); }
  void waitUntilGone(const char* path) {
    waitUntil([=, this] { return !has(path); }, 5);
  }
};

}  // namespace

TEST_F(Playback, ABlowPlaysStageByStageAndTheNextWaitsForIt) {
  enterScript({1, 9, 11, 13});
  blow(1, 11, SABRE);
  server().push(ServerCriticalAttack{.targetHandle = 11, .hp = 30});
  // The arguments are the loss and what is left: 30 off 100 leaves 70. The message arrives early,
  // but the bar still has to read 100 when the number appears and may fall only afterwards.
  wound(11, 30, 70);
  // Sent while the first blow is still to be played. The foe has to keep its slot at (232, 348)
  // until then, and is out at (448, 192) once own_1 is back in its own at (520, 348).
  blow(13, 9);
  wait(0.25);
  EXPECT_EQ(placeOf("own_1"), (Point{448, 400}));
  EXPECT_EQ(find("own_1")->getLocalZOrder(), 20);
  EXPECT_EQ(actionOf("own_1"), "skill_attack");
  EXPECT_GT(find("skillBanner")->getPositionX(), 375);
  EXPECT_FALSE(has("lifeChange"));

  waitFor("fighters/lifeChange", 2);
  EXPECT_TRUE(has("fighters/fightMark"));
  EXPECT_EQ(lifeOf("foe_1"), 100);
  EXPECT_EQ(placeOf("foe_3"), (Point{232, 348}));

  wait(0.7);
  EXPECT_EQ(lifeOf("foe_1"), 70);
  EXPECT_EQ(placeOf("own_1"), (Point{520, 348}));
  EXPECT_EQ(find("own_1")->getLocalZOrder(), 10);
  EXPECT_EQ(actionOf("own_1"), "fight_idle");
  EXPECT_EQ(placeOf("foe_3"), (Point{448, 192}));
}

TEST_F(Playback, AFarSkillIsCastFromTheSlotWithTheClonesWeapon) {
  enterScript({11});
  auto clone = fighter(5);
  clone.isCloneActor = true;
  // The weapon comes with the clone's own data and has to lead to skill_attack3. The place checked
  // below is the slot itself, whereas own_1 left its slot for SABRE in the test above.
  clone.weapon = 301;
  server().push(clone);
  blow(5, 11, DARTS);
  wait(0.3);
  EXPECT_EQ(placeOf("own_5"), (Point{520, 244}));
  EXPECT_EQ(actionOf("own_5"), "skill_attack3");
}

TEST_F(Playback, TheLastFoeDiesAfterItsNumberAndTheFightIsLeft) {
  enterScript({1, 11});
  blow(1, 11);
  wound(11, 100, 0);
  blow(11, 1);  // never played
  waitFor("fighters/lifeChange", 2);
  // The life is already 0 by the message, but the retreat must not be requested before the number
  // has been seen.
  EXPECT_TRUE(server().received.all<ClientReqRetreat>().empty());
  waitFor("退出战斗...", 1);
  waitUntilGone("foe_1");
  EXPECT_EQ(server().received.all<ClientReqRetreat>().size(), 1);

  const auto sign = find("退出战斗...");
  // The role's place serves as the answer to the retreat. From here on the fight stays on screen
  // for more than 0.85 s and is gone by 1.05 s.
  push(role().place);
  EXPECT_EQ(find("退出战斗..."), sign) << "it neither goes out nor begins anew";
  wait(0.85);
  EXPECT_TRUE(has("combat"));
  wait(0.2);
  EXPECT_FALSE(has("combat") || has("退出战斗..."));
  EXPECT_TRUE(has("king"));
  EXPECT_EQ(Cache::mainUICache().getCurMode(), MainUIModes::NORMAL);
}

TEST_F(Playback, AGainShowsAtOnceAndASecondDropWaitsForTheNextBlow) {
  enterScript({1, 11});
  blow(1, 11);
  wound(11, 10, 90);
  // One blow uses up one drop. The first takes the bar from 100 to 90, and the drop to 70 is held
  // back, even for two seconds, until another blow can show it.
  wound(11, 20, 70);
  wait(2);
  EXPECT_EQ(lifeOf("foe_1"), 90);
  blow(1, 11);
  waitFor("fighters/20", 2);
  wait(1);
  EXPECT_EQ(lifeOf("foe_1"), 70);

  // A gain needs no blow: 70 + 15 = 85. The property message then states the same 85 as an
  // absolute value, so the gain must not be counted twice.
  server().push(ServerSendHpChange{11, 15});
  push(ServerEntityPropertyChange{
      11, {{number(Define::PropertyIndex::P_HP), 85}, {number(Define::PropertyIndex::P_LEVEL), 4}}});
  EXPECT_TRUE(has("fighters/15") && has("刀客11LV.4"));
  EXPECT_EQ(lifeOf("foe_1"), 85);
}

TEST_F(Playback, BadMessagesStopNoFight) {
  enterScript({1, 2, 11, 12, 13});
  auto outside = fighter(14), twin = fighter(15), picture = fighter(3);
  outside.posIdx = 10;
  twin.posIdx = 1;
  picture.modelId = 300018;
  // Handle 14 has a position off the field, 15 claims position 1, which is taken, and the extra
  // fighter(2) repeats a handle that has already entered.
  for (const auto& odd : {outside, twin, picture, fighter(2)}) server().push(odd);
  // No fighter has handle 99. The other two carry the ends of the int32 range, where careless
  // arithmetic would overflow.
  server().push(ServerSendTurnBaseRound{1, {{99, 5}, {1, INT32_MIN}, {2, INT32_MAX}}});
  server().push(ServerAddBuff{99, {1, 777, 3, true}});
  blow(99, 11);
  blow(14, 1);
  blow(15, 1);
  blow(1, 99);
  blow(3, 11);
  blow(2, 11, 987654);
  // The target list names fighter 1 twice, then a stranger, then the attacker itself.
  server().push(ServerOtherUseSkillResult{11, 1, {1, 1, 99, 11}, SABRE, 1, 60000});
  wound(12, 100, 0);  // without any blow
  blow(13, 1);
  // The blow of 13 is still queued when 13 dies. If the queue kept waiting for it, the blow of 2
  // would never play and the bar of 11 would not reach 60.
  wound(13, 100, 0);  // the attacker of a waiting blow
  blow(2, 11);
  wound(11, 40, 60);
  wait(10);
  EXPECT_FALSE(has("foe_2") || has("foe_3"));
  // Goes from the name label of 11 up to its parent, so the check does not depend on foe_1 being a
  // unique name after 15 has claimed position 1.
  EXPECT_EQ(lifeOf("刀客11LV.3/.."), 60);
  EXPECT_EQ(placeOf("own_2"), (Point{448, 296}));
}

TEST_F(Playback, AnAttackerThatIsRemovedInMidBlowFreesTheQueue) {
  enterScript({1, 2, 11});
  blow(1, 11);
  blow(2, 11);
  wound(11, 40, 60);
  wait(0.2);
  // At 0.2 s own_1 is in the middle of its blow and own_2 waits behind it. The queue has to go on
  // without the attacker, or the loss of 40 would never bring the bar to 60.
  dispatchEvent(COMBAT_REMOVE_ONCE_ENTITY, {1});
  wait(2.5);
  EXPECT_FALSE(has("own_1"));
  EXPECT_EQ(lifeOf("foe_1"), 60);
}

TEST_F(Playback, ANewFightDuringTheOldOnesEndStays) {
  enterScript({1, 11});
  blow(1, 11, 987654);  // ends by a timer
  wait(0.3);
  // Ends the old fight while its blow is still running, and the next fight begins before the
  // leaving is over. The second that follows gives anything left pending by the old one time to
  // fire; it must neither remove foe_2 nor bring back the sign.
  push(role().place);
  enterScript({1, 12});
  wait(1);
  EXPECT_TRUE(has("foe_2"));
  EXPECT_FALSE(has("foe_1") || has("退出战斗..."));
}

TEST_F(Playback, ALateAnswerToTheRetreatFindsTheScreenCoveredToTheEnd) {
  enterScript({1, 11});
  tap("exitBtn");
  wait(9.5);
  // An unanswered retreat has lapsed by 10.1 s, as the next test shows. This answer comes at 9.5 s
  // and the check at 10.4 s, so the lapse falls into the leaving and must not uncover the screen
  // early.
  push(role().place);
  wait(0.9);
  EXPECT_TRUE(has("combat") && has("退出战斗..."));
}

TEST_F(Playback, AnUnansweredRetreatCanBeAskedForAgain) {
  enterScript({1, 11});
  tap("exitBtn");
  EXPECT_TRUE(has("退出战斗..."));
  wait(10.1);
  tap("exitBtn");
  wait();
  EXPECT_EQ(server().received.all<ClientReqRetreat>().size(), 2);
}

TEST_F(Playback, GaugesFillTowardsTheMiddleAtTheChosenSpeed) {
  enterScript({1, 2, 11});
  push(ServerSendTurnBaseInfo{.fbgametime = 3, .multiple = 2});
  // The sides run against each other: an own head starts at the full length and moves to 0, a
  // foe's moves up to the full length. With 12000 the foe is there at once, and its head is
  // enlarged to 1.2.
  push(ServerSendTurnBaseRound{1, {{1, 0}, {2, 5000}, {11, 12000}}});
  const double length = find("barNode[1]")->getContentSize().width;
  EXPECT_EQ(find("ownHead_1")->getPositionX(), length);
  EXPECT_EQ(find("foeHead_1")->getPositionX(), length);
  EXPECT_EQ(find("foeHead_1")->getScale(), 1.2);
  wait(1.85);
  EXPECT_EQ(find("ownHead_1")->getScale(), 1);
  // The countdown follows plain seconds, not the doubled speed: 3 - 1.85 = 1.15, which is shown as
  // 2.
  EXPECT_EQ(find("timeText")->caption(), "2");
  wait(0.15);
  EXPECT_EQ(find("ownHead_1")->getPositionX(), 0);
  EXPECT_EQ(find("barNode[2]")->getChildren().back()->getName(), "ownHead_1") << "the last one lies on top";
  blow(1, 11);
  wait(3);
  EXPECT_EQ(find("ownHead_1")->getPositionX(), 0) << "until the next round";
  EXPECT_EQ(find("timeText")->caption(), "0");
  tap("X2");
  wait();
  // The tap only asks for the other speed. Without an answer the caption stays X2.
  EXPECT_EQ(server().last<ClientReqChangeMultiple>().multiple, 1);
  EXPECT_TRUE(has("X2"));
}

TEST_F(Playback, SkillsAreChosenByHandUnlessTheyCoolDown) {
  enterScript({1, 11});
  tap("Skill_1");
  waitFor("切换到手动后才能选择武学");
  tap("autoBtn");
  tap("autoBtn");
  wait();
  // Two taps make one request, because the first is still unanswered.
  EXPECT_EQ(server().received.all<ClientReqChangeUseSkillStatus>().size(), 1);
  push(ServerSendTurnBaseInfo{.useSkillStatus = 1, .curUseSkillId = SWORD});
  EXPECT_EQ(find("selectImg")->getPosition(), find("Skill_0")->getPosition());

  push(ServerSendTurnBaseRound{5});
  // Announced in round 5 and ready in round 8, so the cool-down spans three rounds. In round 7 one
  // of them is left, which gives 33.3 percent, and in round 8 the tap goes through.
  push(ServerUseSkillResult{SABRE, 8});
  push(ServerUseSkillResult{DARTS, 3});  // in the past
  push(ServerUseSkillResult{SWORD, 9});  // in no slot
  EXPECT_EQ(find("coolDown")->getParent()->getName(), "Skill_1");
  tap("Skill_1");
  tap("Skill_4");
  waitFor("这门武学还在冷却");
  push(ServerSendTurnBaseRound{7});
  EXPECT_NEAR(find<pv::ProgressTimer>("coolDown")->getPercentage(), 33.3, 0.1);
  EXPECT_TRUE(server().received.all<ClientReqChangeUseSkill>().empty());

  push(ServerSendTurnBaseRound{8});
  tap("Skill_1");
  wait();
  EXPECT_EQ(server().last<ClientReqChangeUseSkill>().skillId, SABRE);
  EXPECT_EQ(find("selectImg")->getPosition(), find("Skill_1")->getPosition());
}

TEST_F(Playback, BuffsReachTheirFighter) {
  enterScript({1, 11});
  push(ServerAddBuff{11, {7, 1, 3, true}});
  push(ServerAddBuff{1, {8, 2, 2, true}});
  EXPECT_TRUE(has("foe_1/buffIcon/3"));
  // Buff 7 is removed by its id and buff 8 by its type 2. The check after them names no fighter,
  // so an icon left on either one fails it.
  push(ServerDeleteBuff{11, 7});
  push(ServerDeleteBuffByType{1, 2});
  EXPECT_FALSE(has("buffIcon"));
}

TEST_F(Playback, CommentsCycleUntilTheyAreSwitchedOff) {
  enterScript({1, 11});
  tap("tanmu_toggle");
  push(ServerRspSendDanmaku{{"<b>好</b>", "妙"}});
  EXPECT_EQ(server().last<ClientReqSendDanmaku>().closeOrOpen, 1);
  // The text has left the screen by 5.4 s and is back by 6.4 s without a new message. It is looked
  // up with its tags, which have to be shown as plain characters.
  wait(5.4);
  EXPECT_FALSE(has("<b>好</b>"));
  wait(1);
  EXPECT_TRUE(has("<b>好</b>"));

  const std::size_t nodes = pv::Node::live();
  // Of 4999 texts only a few may become nodes at once; the limit of 200 covers whatever else is
  // created meanwhile.
  push(ServerRspSendDanmaku{std::vector<std::string>(4999, "刷")});
  EXPECT_LE(pv::Node::live(), nodes + 200);
  tap("tanmu_toggle");
  wait(7);
  EXPECT_FALSE(has("妙") || has("刷"));
  EXPECT_EQ(server().last<ClientReqSendDanmaku>().closeOrOpen, 0);

  // Has to listen before anything is typed, as the line break both sends the text and closes the
  // field.
  Heard sent(CHAT_SEND_MESSAGE);
  tap("chatBtn");
  type("看招\n");
  ASSERT_EQ(sent.size(), 1);
  EXPECT_EQ(sent[0].content, "看招");
  EXPECT_EQ(sent[0].cId, Define::EChannelId::ciChannelDanmaku);
  EXPECT_FALSE(has("danmuTextField"));
}

TEST_F(Playback, TheSkillPanelCoversNoFighter) {
  enterScript({9, 11});
  const pv::Rect panel = find("skillBg")->screenRect();
  EXPECT_LE(panel.y + panel.height, find("own_9")->screenRect().y);
}

TEST_F(Playback, TheChatStripLiftsTheFieldAndTheSkills) {
  enterScript({1, 11});
  const auto heights = [this] {
    // The point carries two separate heights, the fighter's and the skill's, so that a single
    // distance checks that both rise by 225.
    return Point{find("own_1")->screenRect().y, find("Skill_0")->screenRect().y};
  };
  const Point before = heights();
  tap("chat_expand");
  EXPECT_NEAR(Point::distance(heights(), before + Point{225, 225}), 0, 1e-6);
}

TEST_F(Playback, TheCloseTypeFollowsTheKindOfFightAndTheMap) {
  using enum CombatDef::COMBAT_TYPE;
  // With the request unanswered no fight opens, and the next kind can be tried from the same map.
  server().ignore<ClientReqEnterTurnBase>();
  const auto closeTypeOf = [this](std::optional<CombatDef::COMBAT_TYPE> kind) {
    dispatchEvent(COMBAT_START_COMBAT, {7, kind});
    settle();
    return server().last<ClientReqEnterTurnBase>().closeType;
  };
  // Without a kind the map decides: 0 here, but 2 after the move to 1102001.
  EXPECT_EQ(closeTypeOf({}), 0);
  EXPECT_EQ(closeTypeOf(FIGHT_QIECUO), 0);
  EXPECT_EQ(closeTypeOf(FIGHT_ERRENQUEST), 1);
  EXPECT_EQ(closeTypeOf(FIGHT_NORMALQUEST), 2);
  standin::moveToScene(role(), 1102001, {24, 18});
  waitForScene(1102001);
  EXPECT_EQ(closeTypeOf({}), 2);
}

TEST_F(Playback, TheTestFightNeedsNoServer) {
  dispatchEvent(COMBAT_ENTER_FIGHT_SCENE, {.test = true});
  // The entity has handle 1 but position 5, and is found as own_5.
  dispatchEvent(COMBAT_ADD_ENTITY, {{{.handle = 1, .modelID = 1001, .pos = 5, .info = fighter(5)}}});
  for (const auto& [button, place] :
       {std::pair{"近普攻[2]", Point{304, 400}}, {"技能群攻[2]", {378, 348}}, {"远程技能[2]", {376, 348}}}) {
    tap(button);
    wait(0.3);
    EXPECT_EQ(placeOf("own_5"), place) << button;
    // Lets the attack finish, so that the next button finds the fighter free.
    wait(1.5);
  }
  tap("撤退");
  waitForTheMap();
}

TEST_F(Playback, OnlyTheNamesOfACrowdFade) {
  enterScript({1, 2, 3, 11});
  const auto showsNumber = [this](int handle) {
    const std::string fighter = (handle < 10 ? "own_" : "foe_") + std::to_string(handle % 10);
    EXPECT_TRUE(has(fighter + "/greenBg") && has(fighter + "/blueBg")) << fighter;
    return has(fighter + "/lifeNumber");
  };
  const auto opacity = [this](int handle) {
    return find("刀客" + std::to_string(handle) + "LV.3")->getOpacity();
  };
  run(6);
  for (const int handle : {1, 2, 3, 11}) EXPECT_TRUE(showsNumber(handle) && opacity(handle) == 255) << handle;

  // The fourth on one side makes the crowd: three still show names and numbers, four show neither.
  // The bars stay in both cases, which showsNumber checks on the way.
  push(fighter(4));  // behind them
  run(6);
  for (const int handle : {1, 2, 3, 4}) EXPECT_FALSE(showsNumber(handle) || opacity(handle) > 0) << handle;
  EXPECT_TRUE(showsNumber(11) && opacity(11) == 255) << "a lone foe keeps both";
  blow(11, 1);
  // Being hurt brings the hidden number back for a while; two seconds after it was seen it has to
  // be gone again.
  wound(1, 40, 60);
  waitFor("own_1/lifeNumber", 3);
  EXPECT_EQ(find("own_1/lifeNumber")->caption(), "60/100");
  wait(2);
  EXPECT_FALSE(showsNumber(1));
}
