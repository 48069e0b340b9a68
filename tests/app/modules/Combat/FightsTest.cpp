// Whole fights against the stand-in server.
#include "CombatTest.h"
#include "Tampering.h"
#include "app/gamebase/item/ItemDetails.h"
#include "app/gamebase/pvui/basic/Tips.h"
#include "app/managers/FlowManager.h"
#include "app/managers/ToolTipManager.h"
#include "app/modules/Chat/ChatEvents.h"
#include "app/modules/Chat/ChatRecord.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/Skill/BuffsCache.h"
#include "engine/core/Timers.h"
#include "rules/Formations.h"
#include "rules/Quests.h"
#include "rules/activity/Activities.h"
#include "rules/fight/Battle.h"
#include "rules/friends/Friends.h"
#include "schema/binary/buff.h"
#include "schema/binary/chat.h"
#include "schema/binary/common.h"
#include "schema/binary/quest.h"
#include "schema/binary/turnbase.h"

using namespace Protos;
using namespace standin;
using Define::PropertyIndex;

namespace {

// Notes the end of every fight, so that a test can compare what the server decided with what the
// screen shows. The listener is set before each test and the line's tampering is cleared after it.
class Fights : public CombatTest {
 protected:
  void SetUp() override {
    server().listen([this](Role&, const FightEnded& end) { ends.push_back(end); });
  }
  // One point of life against the rhino makes the defeat certain. The game must have been entered
  // before, and the defeat window is still open on return.
  void lose() {
    setProperty(role(), PropertyIndex::P_HP, 1);
    fight({RHINO});
    waitFor("freeLiveBtn", 60);
    EXPECT_FALSE(has("combat")) << "the window waits until the fight has left the screen";
  }
  // Shows that the player has the map back in hand: a tap on a free tile must set the figure
  // moving within a second.
  void expectToWalk() {
    tapTile(openTile(2));
    waitUntil([] { return king().getIsMoving(); }, 1);
  }

  // The tampering may hold a function that refers to local variables of a test. They are gone once
  // the test has returned, so the function has to go too.
  void TearDown() override { server().transient<Tampering>() = {}; }

  // One entry for each player, not for each fight: two who fight side by side add two.
  std::vector<FightEnded> ends;
};

// The number seeds the dice, so a failing run can be repeated.
class FightsEnd : public Fights, public testing::WithParamInterface<int> {};
using FightScreens = Fights;

}  // namespace

TEST_F(Fights, ATapOnARuffianLeadsThroughAFightToItsRewards) {
  raiseToLevel(role(), 15);
  learn({STAFF, DARTS});
  enterNear(npc(RUFFIAN));
  tapEntity(liveNpc(RUFFIAN));
  waitFor("牛大膀LV.8");
  EXPECT_FALSE(has("king"));
  // Nobody touches the skills in this test. Both must be used by the automatic play, the second
  // one seen by its cooling down.
  waitFor("skillBanner/拨浪棍");
  waitFor("Skill_1/coolDown");
  waitForTheMap();

  // The checks below read the first entry, so the test must stop here if there is none.
  ASSERT_EQ(ends.size(), 1);
  EXPECT_EQ(ends[0].outcome, FightOutcome::won);
  EXPECT_EQ(ends[0].npcId, RUFFIAN);
  EXPECT_EQ(ends[0].kills, (std::vector{BULLY, BANDIT, BANDIT}));
  EXPECT_EQ(experienceOf(role()), 270);
  EXPECT_EQ(Cache::mapCache().getSpecifiedEntities(Define::EEntityType::enDropBag).size(), 3);
  EXPECT_NE(king().getTilePos(), npc(RUFFIAN).tile);
}

TEST_F(Fights, ATapChallengesTheBossOfTheHillWhichComesBackOnTheHour) {
  role().actor.outAttack = 100'000;
  enterNear(centre(HILL, RHINO));
  tapEntity(nearest(Define::EEntityType::enNpc));
  waitFor("白石犀LV.30");
  waitForTheMap();
  EXPECT_FALSE(stageOf(role()).hasBoss());
  skipTime(3600);
  EXPECT_TRUE(stageOf(role()).hasBoss());
}

TEST_F(Fights, NobodyAttacksAnotherPlayer) {
  OtherPlayer& stone = join("石头");
  enter(role());
  // The message names a player where a foe belongs. It is sent directly, so the refusal must come
  // from the server.
  stone.send(ClientReqEnterTurnBase{.handle = role().actor.handle});
  EXPECT_FALSE(isFighting(stone.role()) || isFighting(role()));
}

TEST_F(Fights, AFightBreaksOffTheGathering) {
  enterNear(centre(HILL, REED));
  EventDispatcher::dispatchEvent(EventType::MAP_GOTO_AND_COLLECT,
                                 {nearest(Define::EEntityType::enGatherMonster)});
  // The fight may start only when the client has really asked to gather, or there would be nothing
  // to break off.
  waitUntil([this] { return !server().received.all<ClientChangeGather>().empty(); });
  fight({CRAB});
  wait(3);
  tap("exitBtn");
  waitForTheMap();
  EXPECT_TRUE(Cache::mapCache().getSpecifiedEntities(Define::EEntityType::enDropBag).empty());
  expectToWalk();
}

TEST_F(Fights, AFightClosesWhatIsReadAboutAnItem) {
  enterGame();
  PVUI::showItemPreview(21001);
  ToolTipManager::show({.data = "砍柴用的", .referNode = find("btn_bag")});
  fight({CRAB});
  EXPECT_FALSE(has("title_text") || has("砍柴用的"));
}

TEST_F(Fights, WhateverThreeFriendsDoNobodyIsCaughtInAFight) {
  std::vector<OtherPlayer*> players;
  for (const char* name : {"石头", "竹子", "阿青"}) {
    players.push_back(&join(name));
    for (const OtherPlayer* friendly : players) befriend(players.back()->role(), friendly->role());
  }
  Dice dice(7);
  // A reference into the list is returned, because a player who logs in again is a new object and
  // must take the old one's place there.
  const auto pick = [&]() -> OtherPlayer*& { return players[static_cast<std::size_t>(dice.between(0, 2))]; };
  for (int count = 0; count < 600; ++count) {
    OtherPlayer*& one = pick();
    switch (dice.between(1, 10)) {
      case 1:
        one->send(ClientReqRetreat{});
        break;
      case 2:
        one->send(ClientReqChangeMultiple{.multiple = 2});
        break;
      case 3:
        one->send(
            ClientSendChat{.channelId = number(Define::EChannelId::ciChannelDanmaku), .mjsonData = "好"});
        break;
      case 4:
        moveToScene(one->role(), dice.pick(std::array{VILLAGE, HILL}), {20, 20});
        break;
      case 5:
        one->leave();
        wait(1);  // who logs in again and again is refused
        one = &join(one->role());
        break;
      case 6:
        wait(dice.between(1, 9));
        break;
      // Seven to ten end up here, so about four steps in ten try to start or join a fight.
      default:
        // Loops over a copy, since starting a fight may change the entities of the stage.
        for (const auto& [handle, foe] : std::map(stageOf(one->role()).entities()))
          if (foe.entityId == RUFFIAN) one->send(ClientReqEnterTurnBase{.handle = handle});
    }
  }
  // Long enough for every fight to run out by itself. Whoever is still in one afterwards would
  // never get out.
  wait(310);
  for (const OtherPlayer* each : players) EXPECT_FALSE(isFighting(each->role())) << each->role().name();
}

TEST_F(FightScreens, AFriendWhoStandsByLendsAHand) {
  OtherPlayer& stone = join("石头");
  enter(role());
  // Starts a fight and counts the taken places on the own side. The caller must leave that fight
  // before the next count.
  const auto countOwn = [this] {
    fight({CRAB});
    wait(1);
    int count = 0;
    for (int place = 1; place <= 9; ++place) count += has("own_" + std::to_string(place));
    return count;
  };
  EXPECT_EQ(countOwn(), 1);
  tap("exitBtn");
  waitForTheMap();
  befriend(role(), stone.role());
  EXPECT_EQ(countOwn(), 2);
  shoot("combat/side_by_side");
  EXPECT_EQ(stone.last<ServerSendTipMsg>().tipMsg, "你在为" + role().name() + "助阵，点同一对手便能上场");
}

TEST_F(FightScreens, WhoeverAttacksTheFoeOfAFriendFightsBesideHim) {
  OtherPlayer& stone = join("石头");
  befriend(role(), stone.role());
  for (Role* each : {&role(), &stone.role()}) {
    raiseToLevel(*each, 15);
    setSkill(*each, DARTS);
    mountSkill(*each, DARTS, 0);
  }
  enterNear(npc(RUFFIAN));
  moveToScene(stone.role(), HILL, king().getTilePos().point());
  wait();
  const std::int64_t foe = handleOf(liveNpc(RUFFIAN));
  // Stone strikes first, so the fight is his. The player joins it later by a tap on the same foe,
  // when blows have already fallen.
  stone.send(ClientReqEnterTurnBase{.handle = foe});
  waitFor("你在为石头助阵，点同一对手便能上场");
  wait(6);
  tapEntity(liveNpc(RUFFIAN));
  waitFor("combat");
  wait(1);
  shoot("combat/joined");
  EXPECT_TRUE(has("ownHead_1") && has("ownHead_2") && has("foeHead_2"));
  // Rebuilds each fighter's life from what stone was told: first the life at his appearance, then
  // every later change, the last one winning. The player who came late must see the same numbers.
  std::map<std::int64_t, std::int64_t> lifeByHandle;
  for (const auto& seen : stone.received.all<ServerEntityAppear>()) lifeByHandle[seen.handle] = seen.hp;
  for (const auto& change : stone.received.all<ServerEntityPropertyChange>())
    for (const CommPropData& property : change.propertyList)
      if (property.propId == number(PropertyIndex::P_HP)) lifeByHandle[change.handle] = property.propValue;
  int wounded = 0;
  for (const auto& [handle, life] : lifeByHandle) {
    const auto* fighter = Cache::combatCache().getEntityInfoByHandeler(handle);
    // Stone has also heard of entities that are not in this fight.
    if (!fighter) continue;
    EXPECT_EQ(fighter->info.hp, life) << fighter->info.entityName;
    wounded += life < fighter->info.maxHp;
  }
  // Without a wounded fighter the comparison above would hold even for a screen that shows
  // everybody with full life.
  EXPECT_GT(wounded, 0) << "the fight was under way";
  tap("autoBtn");
  waitFor("手动");
  tap("Skill_1");
  waitFor("Skill_1/coolDown", 30);

  waitForTheMap();
  ASSERT_EQ(ends.size(), 2) << "one fight for both";
  for (const FightEnded& end : ends) EXPECT_EQ(end.kills, (std::vector{BULLY, BANDIT, BANDIT}));
  EXPECT_EQ(experienceOf(role()), 270);
  EXPECT_EQ(experienceOf(stone.role()), 270);
  EXPECT_EQ(Cache::mapCache().getSpecifiedEntities(Define::EEntityType::enDropBag).size(), 3);
  EXPECT_EQ(role().actor.hp, role().actor.maxHp) << "he has only helped";
}

TEST_F(Fights, WhoeverStepsIntoAFightSeesItAsItsHostPlaysIt) {
  OtherPlayer& stone = join("石头");
  befriend(role(), stone.role());
  learn({DARTS});
  enterNear(npc(RUFFIAN));
  moveToScene(stone.role(), HILL, king().getTilePos().point());
  // So much life keeps both in the fight until the test itself ends it.
  for (Role* each : {&role(), &stone.role()})
    setProperties(*each, {{PropertyIndex::P_MAXHP, 90'000}, {PropertyIndex::P_HP, 90'000}});
  // Whoever attacks first is the host. Stone must therefore send this before the player's tap.
  stone.send(ClientReqEnterTurnBase{.handle = handleOf(liveNpc(RUFFIAN))});
  tapEntity(liveNpc(RUFFIAN));
  waitFor("combat");
  tap("timesBg");
  waitFor("快慢由石头定");
  // Only the host sets the speed. The guest's tap is answered with a hint and changes nothing
  // until stone himself chooses.
  EXPECT_TRUE(has("X1"));
  stone.send(ClientReqChangeMultiple{.multiple = 2});
  waitFor("X2");
  waitFor("buffIcon[1]", 60);
  tap("exitBtn");
  waitForTheMap();
  EXPECT_TRUE(isFighting(stone.role()));
  // The guest's departure must not send the host his buffs anew, as if a fight had just begun or
  // ended for him.
  EXPECT_TRUE(stone.received.all<ServerInitBuff>().empty()) << "he fights on, and sees who is hurt";
  stone.send(ClientReqRetreat{});
  EXPECT_EQ(ends.size(), 2) << "one for each";
  expectToWalk();
  fight({CRAB});
  EXPECT_TRUE(has("X1")) << "the other's speed was not his choice";
}

TEST_F(Fights, TheBeastsOfTheHillAreFoughtTogetherToo) {
  constexpr int HILL_BADGER = 631;
  OtherPlayer& stone = join("石头");
  befriend(role(), stone.role());
  enterNear(npc(RUFFIAN));
  moveToScene(stone.role(), HILL, king().getTilePos().point());
  wait();
  stone.send(ClientReqEnterTurnBase{.handle = handleOf(liveNpc(HILL_BADGER))});
  waitFor("你在为石头助阵，点同一对手便能上场");
}

/// Whoever it is, and however he leaves. The friend was not near when the fight began.
TEST_F(Fights, AFriendsFightGoesOnWithTheCopyOfWhoLeaves) {
  OtherPlayer* stone = &join("石头");
  befriend(role(), stone->role());
  enterNear(npc(RUFFIAN));
  // Four rounds: host or guest leaves, by retreat or by a lost connection. It is always stone who
  // goes, so he starts the fight in the rounds where the host leaves and joins it in the others.
  for (const bool doesHostLeave : {false, true}) {
    for (const bool isLineLost : {false, true}) {
      SCOPED_TRACE(doesHostLeave);
      SCOPED_TRACE(isLineLost);
      const std::int64_t foe = handleOf(liveNpc(RUFFIAN));
      moveToScene(stone->role(), HILL, {24, 20});
      // Stone attacks by a message to the server, the player through his own client.
      const auto attack = [&](bool isStone) {
        if (isStone)
          stone->send(ClientReqEnterTurnBase{.handle = foe});
        else
          EventDispatcher::dispatchEvent(EventType::COMBAT_START_COMBAT, {foe, {}});
        wait();
      };
      attack(doesHostLeave);
      wait(2);
      attack(!doesHostLeave);
      waitFor("own_1");
      EXPECT_EQ(ends.size(), 0);
      if (isLineLost)
        stone->leave();
      else
        stone->send(ClientReqRetreat{});
      waitFor("石头先走一步，影子留下陪你");
      EXPECT_FALSE(isFighting(stone->role()));
      wait(3);
      // Stone is out of the fight, yet both places are still taken: his copy fights on beside the
      // player.
      EXPECT_TRUE(isFighting(role()) && has("own_1") && has("own_2"));
      // After a retreat he can come back and take over from his copy. A player without a
      // connection cannot.
      if (!isLineLost) {
        attack(/*isStone=*/true);
        waitFor("石头亲自上场，与你并肩作战");  // again
        stone->send(ClientReqRetreat{});
      }
      tap("exitBtn");
      waitForTheMap();
      EXPECT_TRUE(liveNpc(RUFFIAN)) << "nobody has won";
      EXPECT_EQ(experienceOf(role()) + experienceOf(stone->role()), 0);
      // The new login is another object, and the next round must use that one.
      if (isLineLost) stone = &join(stone->role());
      // The next round again expects no ended fight after both have attacked.
      ends.clear();
    }
  }
}

TEST_F(Fights, WhoeverLendsAHandHasHisShareAndSeesNobodyElsesLoot) {
  constexpr int BADGERS = 2;  // the quest
  OtherPlayer& stone = join("石头");
  acceptQuest(stone.role(), BADGERS);
  befriend(role(), stone.role());
  role().actor.outAttack = 100'000;
  enter(role());
  fight({BADGER, BADGER, BADGER});
  waitForTheMap();
  EXPECT_GT(experienceOf(role()), 0);
  // The friend never attacked and only lent his hand, for which he gets half the experience. All
  // three badgers still count for his quest.
  EXPECT_EQ(experienceOf(stone.role()), experienceOf(role()) / 2);
  EXPECT_EQ(stone.last<ServerSetTargetValue>().value, 3);
  EXPECT_FALSE(Cache::mapCache().getSpecifiedEntities(Define::EEntityType::enDropBag).empty());
  EXPECT_TRUE(stone.received.all<ServerDropBagAppear>().empty());
}

TEST_F(Fights, ByHandOnlyTheChosenSkillIsUsedAndARetreatWinsNothing) {
  learn({SABRE, DARTS});
  enter(role());
  fight({CRAB});
  tap("autoBtn");
  waitFor("手动");
  tap("Skill_2");
  waitFor("skillBanner/飞蓑");
  waitFor("foe_2/buffIcon");
  // The first skill is as ready as the second. Had the automatic play gone on, it would have been
  // used and would now be cooling down.
  EXPECT_FALSE(has("Skill_1/coolDown"));
  tap("exitBtn");
  waitForTheMap();
  EXPECT_EQ(ends.at(0).outcome, FightOutcome::retreated);
  EXPECT_EQ(experienceOf(role()), 0);
}

TEST_F(Fights, ALateAnswerLeavesTheFrameOnTheChosenSkill) {
  learn({SABRE, DARTS});
  enter(role());
  fight({CRAB});
  tap("autoBtn");
  waitFor("手动");
  // Every message from the server now takes a second. The answer about the speed thus comes after
  // the tap on the skill and must not move the frame away from it.
  server().transient<Tampering>().delayOf = [](pv::RecordRef) { return 1; };
  tap("timesBg");
  tap("Skill_2");
  waitFor("X2", 2);
  EXPECT_EQ(find("selectImg")->getPosition(), find("Skill_2")->getPosition());
}

TEST_F(Fights, TheChosenSpeedOutlastsALogin) {
  enter(role());
  fight({CRAB});
  tap("timesBg");
  waitFor("X2");
  // The speed was chosen before this second entry and nobody taps it again, so it must have been
  // kept with the role.
  enter(role());
  fight({CRAB});
  waitFor("X2", 2);
}

TEST_F(Fights, AnEmoteCrossesTheBattlefieldAsNoCode) {
  enter(role());
  fight({CRAB});
  for (const std::string& content : {EmoteContent::of(3), std::string("看招")})
    EventDispatcher::dispatchEvent(EventType::CHAT_SEND_MESSAGE,
                                   {.cId = Define::EChannelId::ciChannelDanmaku, .content = content});
  // The emote was sent first. Once the text behind it is seen, the emote has had its turn, and the
  // check that follows means something.
  waitFor("bgPanel/看招");
  EXPECT_FALSE(has("bgPanel/" + EmoteContent::of(3)));
}

TEST_F(Fights, TheMapsButtonsDoNotCoverTheSkills) {
  enter(role());
  // The button for resting comes only with lost life, so the role has to be hurt first.
  setProperty(role(), PropertyIndex::P_HP, 100);
  waitFor("btn_dazuo");
  fight({CRAB});
  EXPECT_FALSE(has("btn_dazuo"));
  tap("exitBtn");
  waitForTheMap();
  EXPECT_TRUE(has("btn_dazuo"));
}

TEST_F(Fights, TurnsGoInTheOrderOfTheFormationWindowsBadges) {
  enter(demoRole());
  Heard blows(EventType::COMBAT_ENTITY_SKILL_ATTACK);
  startFight(demoRole(), {.monsterIds = {RHINO, RHINO}});
  waitUntil([&] { return blows.size() >= 4; }, 30);
  // The four expected entity ids, fastest first. All belong to the own side, so the two rhinos
  // must not strike before them.
  const std::int64_t order[] = {1015, 1011, demoRole().id(), 1014};
  for (std::size_t turn = 0; turn < std::size(order); ++turn)
    EXPECT_EQ(Cache::combatCache().getEntityInfoByHandeler(blows.at(turn).blow.senderHandle)->info.entityId,
              order[turn]);
}

TEST_F(Fights, SkillsAreUsedAsLongAsTheInnerForceLasts) {
  learn({SABRE});
  enter(role());
  // The sabre costs 10 of the inner force: 25 allow two uses and leave 5. The third would need 10
  // and must give way to plain blows.
  setProperties(role(),
                {{PropertyIndex::P_MAXHP, 9000}, {PropertyIndex::P_HP, 9000}, {PropertyIndex::P_MP, 25}});
  Heard blows(EventType::COMBAT_ENTITY_SKILL_ATTACK);
  fight({BAT});
  const auto countBlows = [&blows](std::uint32_t skillId) {
    return std::ranges::count_if(blows, [=](const auto& each) { return each.blow.skillId == skillId; });
  };
  // Twenty blows leave ample room for a third use, if one were possible.
  waitUntil([&] { return blows.size() >= 20; }, 60);
  EXPECT_EQ(countBlows(SABRE), 2);
  tap("exitBtn");
  waitForTheMap();
  EXPECT_EQ(role().actor.mp, 5);
  EXPECT_EQ(Cache::playerCache().getEntityInfo().mp, 5);
}

TEST_F(Fights, AnAmuletRelievesEachWound) {
  enter(role());
  // The large store of life keeps the role in the fight through many blows, whose sum is checked
  // at the end.
  setProperties(
      role(),
      {{PropertyIndex::P_MAXHP, 9000}, {PropertyIndex::P_HP, 9000}, {PropertyIndex::P_DAMAGE_DERATE, 5000}});
  Heard blows(EventType::COMBAT_ENTITY_SKILL_ATTACK);
  fight({BAT});
  // Blows of both sides are counted. Even if all ten came from the bat and took 1 each, 9000 would
  // sink to 8990.
  waitUntil([&] { return blows.size() >= 10; }, 60);
  tap("exitBtn");
  waitForTheMap();
  EXPECT_GE(role().actor.hp, 8990) << "a blow takes 1 at least";
}

/// The server paces its blows by the times that the client takes. Where they differ, the client falls behind
/// with each blow, and the server ends the fight before the last ones are seen.
TEST_F(Fights, ALongFightEndsAsSoonAsTheClientHasPlayedIt) {
  learn({SABRE, DARTS});
  role().actor.outAttack = 250;
  role().state<FightControls>().multiple = 2;  // which leaves no breath between the blows
  enter(role());
  setProperties(role(), {{PropertyIndex::P_MAXHP, 90'000}, {PropertyIndex::P_HP, 90'000}});
  Heard blows(EventType::COMBAT_ENTITY_SKILL_ATTACK);
  fight({RHINO, BAT});
  waitForTheMap();
  EXPECT_GT(blows.size(), 70);
  // One request only: a client that lagged behind or asked twice would show it here.
  EXPECT_EQ(server().received.all<ClientReqRetreat>().size(), 1) << "the client asks for the way back";
}

TEST_F(Fights, WhoeverDodgesAPoisonedBlowIsNotPoisoned) {
  enter(role());
  // The dodge rate is high enough that no blow should hit, so even the crab's poisoned one must
  // leave no buff.
  setProperty(role(), PropertyIndex::P_DODGERATE, 20'000);
  fight({CRAB});
  waitFor("skillBanner/毒螯", 30);
  wait(5);
  EXPECT_FALSE(has("own_2/buffIcon"));
}

TEST_F(Fights, TheHeadsReachTheMiddleOneAfterTheOther) {
  bringCompanions();
  raiseToLevel(role(), 12);
  enter(role());
  for (const int multiple : {1, 2}) {
    SCOPED_TRACE(multiple);
    role().state<FightControls>().multiple = multiple;
    fight({RHINO, BAT, CRAB});
    waitFor("ownHead_2");
    std::size_t before = 0, most = 0;
    // A hundred looks, 0.2 apart, cover 20 seconds.
    for (int i = 0; i < 100; ++i) {
      std::size_t waiting = 0;
      for (const char* bar : {"barNode[1]", "barNode[2]"})
        for (const auto& head : find(bar)->getChildren())
          waiting += head->isVisible() && head->getScaleX() > 1;
      // Between two looks at most one more head may have arrived. Any number may leave at once, as
      // happens when a round begins.
      EXPECT_LE(waiting, before + 1);
      before = waiting;
      most = std::max(most, waiting);
      wait(0.2);
    }
    EXPECT_GT(most, 3) << "they stay until the next round";
    tap("exitBtn");
    waitForTheMap();
  }
}

TEST_F(Fights, NoBuffOutlastsItsFight) {
  learn({DARTS});
  enter(role());
  setProperties(role(), {{PropertyIndex::P_MAXHP, 9000}, {PropertyIndex::P_HP, 9000}});
  Heard blows(EventType::COMBAT_ENTITY_SKILL_ATTACK);
  fight({BAT});
  waitFor("foe_2/buffIcon", 20);
  // The automatic play would throw new darts and renew the buff, which then might never run out.
  tap("autoBtn");  // no more darts
  waitUntil([this] { return !has("foe_2/buffIcon"); }, 60);
  tap("exitBtn");
  waitForTheMap();
  // The fight's own data may be gone by now, so the handle comes from the first blow that was
  // heard.
  EXPECT_TRUE(Cache::buffsCache().getEntityBuffs(blows.at(0).blow.senderHandle).empty());
}

TEST_F(Fights, ALevelWonInAFightAndAChangeOfPowerAreShownOnTheMap) {
  enter(role());
  // One point short of the next level, so that any experience from the badger is enough to reach
  // it.
  setExperience(role(), getProperty(role(), PropertyIndex::P_MAX_EXP_EX) - 1);
  fight({BADGER});
  waitForTheMap();
  EXPECT_TRUE(has("effect_levelup1") && has("effect_levelup2"));
  EXPECT_EQ(Cache::playerCache().getLevel(), 2);
  EXPECT_FALSE(ModuleManager::getView(UIMap::UPGRADE_INFO));

  setProperty(role(), PropertyIndex::P_FIGHT_VALUE, role().actor.fightValue + 30);
  waitFor("powerChange/+30");
}

TEST_F(Fights, TheBeatenReviveByWhatTheyCanPay) {
  // Free revival is type 1 and gives half of 300 life. Coins are type 2 and cost 1000, ingots are
  // type 3 and cost 100, and both give full life. With 999 coins, or after a no, the free way is
  // taken. Exactly 100 ingots are refused: the last row moves on to coins and keeps them.
  const struct {
    int coins, ingots;
    std::vector<const char*> taps;
    int type, life, coinsLeft, ingotsLeft;
  } cases[] = {
      {1000, 101, {"freeLiveBtn"}, 1, 150, 1000, 101},
      {1000, 0, {"coinLiveBtn"}, 2, 300, 0, 0},
      {999, 0, {"coinLiveBtn"}, 1, 150, 999, 0},
      {0, 101, {"goldLiveBtn", "是"}, 3, 300, 0, 1},
      {0, 101, {"goldLiveBtn", "否"}, 1, 150, 0, 101},
      {1000, 100, {"goldLiveBtn", "是", "元宝不足，换一种方式复活吧。/../../银币复活"}, 2, 300, 0, 100},
  };
  enter(role());
  for (const auto& each : cases) {
    setProperties(role(), {{PropertyIndex::P_COIN, each.coins}, {PropertyIndex::P_YB, each.ingots}});
    lose();
    for (const char* button : each.taps) {
      tap(button);
      wait();
    }
    EXPECT_EQ(server().last<ClientReqRelive>().type, each.type);
    EXPECT_EQ(role().actor.hp, each.life);
    EXPECT_EQ(role().actor.coin, each.coinsLeft);
    EXPECT_EQ(role().actor.YB, each.ingotsLeft);
    EXPECT_FALSE(has("freeLiveBtn"));
  }

  // A retreat also ends a fight without victory, but it must not bring up the defeat window.
  fight({CRAB});
  tap("exitBtn");
  waitForTheMap();
  EXPECT_FALSE(has("freeLiveBtn")) << "nobody was beaten in this one";
}

TEST_F(Fights, TheDefeatWindowRevivesByItselfOrLeadsToTheFormations) {
  for (const int id : {3, 2, 4}) teachFormation(role(), id);
  enter(role());
  lose();
  tap("goldLiveBtn");
  // The question about the ingots is still open when the time runs out. It must close along with
  // the window, and the role must be revived for free.
  wait(31);
  EXPECT_FALSE(has("freeLiveBtn") || has("是"));
  EXPECT_EQ(role().actor.hp, 150);

  lose();
  EXPECT_TRUE(has("row_1/六橹阵") && has("row_2/回汀阵") && has("row_3/三石阵") && has("row_1/dot4"));
  EXPECT_FALSE(has("row_4") || has("row_1/dot2"));
  // Must listen before the tap, since it is the opening of the view that is checked.
  Heard views(EventType::PUBLIC_OPEN_VIEW);
  tap("row_2");
  // Going to the formations chooses no way of revival, so the free one must still come by itself.
  wait(31);
  EXPECT_EQ(views.at(0).viewPath, UIMap::METHODLAYER);
  EXPECT_EQ(role().actor.hp, 150);
}

TEST_F(Fights, WhoLeavesTheDefeatWindowWithTheGameIsRevivedToo) {
  enter(role());
  lose();
  server().drop();
  // Checked without any wait: the server revives the role as the connection goes, not at the next
  // login.
  EXPECT_EQ(role().actor.hp, 150);
  wait();
  FlowManager::fastLogin();
  wait(6);
  EXPECT_FALSE(has("freeLiveBtn"));
  expectToWalk();
}

TEST_F(Fights, ALostSparringCostsNothingAndTellsWhatHelps) {
  enter(role());
  startFight(role(), {.monsterIds = {RHINO}, .isSparring = true});
  waitFor("combat");
  waitForTheMap();
  waitFor("输了，好在没受伤。穿齐装备、带上侠客再来");
  EXPECT_EQ(ends.at(0).outcome, FightOutcome::lost);
  // A lost sparring leaves the full 300 life, where a real defeat would have led to the defeat
  // window.
  EXPECT_EQ(role().actor.hp, 300);
  EXPECT_FALSE(has("freeLiveBtn"));
}

TEST_F(Fights, ALostLineInMidBlowEndsTheFight) {
  enter(role());
  fight({CRAB});
  // The first change of life marks a moment in which a blow is still being played, the hardest one
  // to break off.
  waitFor("lifeChange");
  server().drop();
  wait();
  FlowManager::fastLogin();
  waitForTheMap();
  wait(3);
  EXPECT_FALSE(has("combat"));
  EXPECT_TRUE(has("king"));
  expectToWalk();

  fight({CRAB});
  tap("exitBtn");
  // The second way out of a fight: back to the login while the retreat is still under way. Neither
  // the fight nor its notice may linger there.
  FlowManager::backToLogin();
  wait(2);
  EXPECT_FALSE(combat().IsFighting() || has("退出战斗..."));
}

TEST_F(Fights, WhoeverLosesTheLineDuringTheLastBlowHasWon) {
  role().actor.outAttack = 100'000;
  enter(role());
  fight({BADGER});
  waitFor("lifeChange");
  server().drop();
  // The server has settled the fight, though the client has only seen the blow begin. Experience
  // and loot are therefore read from the role, not from the screen.
  EXPECT_GT(experienceOf(role()), 0);
  EXPECT_GT(bagOf(role()).stacks.size(), 0U) << "what the foe has dropped";
}

/// Between server and client stands a line that loses and delays messages of the fight.
TEST_P(FightsEnd, WhateverHappens) {
  constexpr int FIGHTS = 25;
  constexpr int skills[] = {1, COMMON, SABRE, SWORD, FIST, STAFF, DARTS, 35007, 35008, 36001, 36003, 36004};
  constexpr int monsters[] = {BADGER, BANDIT, BANDIT, CRAB, BULLY};
  Dice dice(static_cast<std::uint64_t>(GetParam()));
  server().listen([&](Role&, const LineUpAsked& asked) {
    // The line-up becomes one to four fighters, filled up with copies of the first. Random life,
    // speed and skills then make short and very uneven fights.
    asked.fighters.resize(static_cast<std::size_t>(dice.between(1, 4)), asked.fighters.front());
    for (Combatant& fighter : asked.fighters) {
      fighter.hp = dice.between(1, 60);
      fighter.attack = dice.between(150, 500);
      fighter.attackSpeed = dice.between(300, 3000);
      fighter.skills = {{dice.pick(skills), 1, dice.between(0, 2)}, {dice.pick(skills)}};
    }
  });
  raiseToLevel(role(), 30);
  for (Activity& each : activitiesOf(server()))
    if (!each.file.empty()) each.endDt = 0;  // a red dot would come with the minutes
  enter(role());
  server().push(ServerAddBuff{});  // the clock of the buffs runs from the first one on
  // One quiet fight before anything is counted, so that what is made once and kept does not look
  // like a leak later.
  fight({BADGER});
  waitForTheMap();

  int trouble = 0;  // percent
  server().transient<Tampering>().delayOf = [&](pv::RecordRef message) -> std::optional<double> {
    // Messages outside a fight, and the one that opens its scene, always come at once. Of the
    // others the given percentage is in trouble.
    if (!isFighting(role()) || message.get<ServerActorEnterScene>() || !dice.percent(trouble)) return 0;
    // Without the time the client would take the line for dead.
    if (dice.percent(40) && !message.get<ServerSendServerTime>()) return std::nullopt;
    // From 0.1 to 5 seconds. With trouble at 20, about 8 messages in 100 are lost and 12 come
    // late, in any order.
    return 0.1 * dice.between(1, 50);
  };
  // Brings the map to rest and counts the living nodes and timers. Two counts can only be compared
  // if everything passing, such as drops, tips and the defeat window, is gone both times.
  const auto rest = [this] {
    if (has("freeLiveBtn")) tap("freeLiveBtn");
    skipTime(61);  // the drops are picked up, each with a tip
    settle();
    PVUI::dropQueuedTips();
    for (int i = 0; i < 6; ++i) {
      step(0.5);
      settle();
    }
    return std::pair{pv::Node::live(), pv::Timers::size()};
  };
  expectToWalk();  // its mark is made once
  finishWalk();
  const auto before = rest();
  const pv::Point home = king().getTilePos().point();

  for (int count = 0; count < FIGHTS; ++count) {
    SCOPED_TRACE("fight " + std::to_string(count));
    // Each fight of each seed has its own number: seed 2 and fight 3 give 2 * 25 + 3 = 53. The
    // trace names the fight, so it can be found again.
    server().dice.seed(static_cast<std::uint64_t>(GetParam() * FIGHTS + count));
    trouble = dice.pick(std::array{0, 5, 20});
    std::vector<int> foes(static_cast<std::size_t>(dice.between(1, 4)));
    for (int& foe : foes) foe = dice.pick(monsters);
    fight(foes);
    for (int steps = 0; combat().IsFighting(); ++steps) {
      // A fight that never ends fails here instead of hanging the test.
      ASSERT_LT(steps, 1500);
      // Nothing is tapped while the notice of leaving is up. The speed button stands in the list
      // twice and so is chosen twice as often as each of the others.
      if (!has("退出战斗...") && dice.percent(8))
        tap(dice.pick(std::array{"timesBg", "timesBg", "autoBtn", "tanmu_toggle", "exitBtn"}));
      step(0.05 * dice.between(1, 8));
      settle();
    }
    ASSERT_FALSE(isFighting(role()));
    wait(0.3);
    // A single node or timer left over from the fight makes the counts differ.
    ASSERT_EQ(rest(), before);
    ASSERT_TRUE(has("king"));
    expectToWalk();
    // Each count must be taken at the same spot, because the surroundings on the screen add to the
    // nodes.
    moveToScene(role(), VILLAGE, home);
  }
}

// The seeds are 0 to 7, as the end of the range is left out.
INSTANTIATE_TEST_SUITE_P(Seeds, FightsEnd, testing::Range(0, 8));

TEST_F(FightScreens, ADuel) {
  learn({SABRE, DARTS});
  enter(role());
  fight({CRAB});
  wait(1);
  shoot("combat/duel");
  waitFor("skillBanner");
  // 72 pictures, 0.125 apart, show 9 seconds. Numbering from 100 keeps the names equally long, so
  // they sort in order.
  for (int frame = 0; frame < 72; ++frame) {
    picture("combat/duel/" + std::to_string(100 + frame) + ".png");
    wait(0.125);
  }
}

TEST_F(FightScreens, SixAgainstSix) {
  // Five companions and the role make six, against the six monsters below.
  bringCompanions();
  raiseToLevel(role(), 12);
  learn({STAFF, DARTS, SWORD, FIST});
  enter(role());
  fight({BULLY, BANDIT, BANDIT, CRAB, BADGER, BAT});
  tap("autoBtn");
  tap("tanmu_toggle");
  wait(1.2);
  tap("Skill_1");
  picture("combat/six.png");
  // Twice the interval of the duel, so the same number of pictures covers 18 seconds.
  for (int frame = 0; frame < 72; ++frame) {
    picture("combat/six/" + std::to_string(100 + frame) + ".png");
    wait(0.25);
  }
}

TEST_F(FightScreens, NineAgainstNineInACave) {
  // A tall, narrow window, in which nine rows of fighters and the opened chat have to find room.
  pv::setWinSize({750, 1624});
  bringCompanions();
  bringCompanions();  // no more than nine fight
  enter(role());
  moveToScene(role(), 1102001, {4, 18});
  wait(3);
  fight({BULLY, BANDIT, BANDIT, CRAB, BADGER, BAT, BANDIT, RHINO, BANDIT});
  wait(1.2);
  picture("combat/cave.png");
  tap("chat_expand");
  wait();
  picture("combat/cave_chat.png");
}

TEST_F(FightScreens, ATallLeadersNameCoversNoNumberOfHisRow) {
  constexpr int OLD_BAT = 402020006, CAVE_BAT = 402010006;
  enter(role());
  // The large bat leads and the two smaller ones stand with it. Nothing is asserted beyond the
  // start of the fight, so the picture has to be looked at.
  fight({OLD_BAT, CAVE_BAT, CAVE_BAT});
  wait(1.2);
  shoot("combat/row");
}

TEST_F(FightScreens, LevelUp) {
  enter(role());
  setExperience(role(), getProperty(role(), PropertyIndex::P_MAX_EXP_EX) - 1);
  fight({BADGER});
  waitForTheMap();
  // Only a short wait, so that the picture catches the effect while it is still running.
  wait(0.3);
  picture("combat/levelUp.png");
}

TEST_F(FightScreens, Defeat) {
  // Three known formations fill the window's rows of advice for the picture.
  for (const int id : {3, 2, 4}) teachFormation(role(), id);
  enter(role());
  lose();
  wait();
  shoot("combat/defeat");
}
