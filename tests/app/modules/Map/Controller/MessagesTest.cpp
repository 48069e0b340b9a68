/*
 * Hands the client single messages, as the server would send them, or raises the map's own events,
 * and checks what becomes of entities, caches, follow-up events and texts on the screen. Messages
 * that are pushed act on the client directly, while requests raised by events go to the test
 * server, whose answers come back after a wait. Every test begins beside the elder, and many add a
 * stranger, whom later messages address by the same handle. The last tests cover commands that
 * take effect only after listenToPushedCommands has been called.
 */
#include "WorldTest.h"
#include "app/gamebase/pvui/basic/Waiting.h"
#include "app/modules/Combat/CombatEvents.h"
#include "app/modules/MainUI/MainUIEvents.h"
#include "app/modules/MainUI/SkillBtnEvents.h"
#include "app/modules/Map/MapRequestEvents.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Player/UpgradeEvents.h"
#include "app/modules/Public/Cache/ServerTimeCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/Quest/QuestCache.h"
#include "app/modules/Skill/SkillEvents.h"
#include "config/Buffs.h"
#include "config/Skills.h"
#include "rules/Properties.h"
#include "schema/binary/quest.h"
#include "schema/remote/command.h"
#include "schema/remote/operation.h"

using namespace EventType;
using namespace Protos;
using Cache::mapCache;
using Cache::playerCache;
using Define::EEntityType;
using Define::EPlayerStateType;
using EventDispatcher::dispatchEvent;
using Proto::Game::IOperationProxy;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;
using enum Define::PropertyIndex;

namespace {

class MapMessages : public WorldTest {
 protected:
  static constexpr std::int64_t STRANGER = 9001;

  // The player is in the world before a test's first message, so king() and the map's cache can be
  // used at once.
  void SetUp() override { enterNear(npc(ELDER)); }

  // Position and speed are in the units of messages. Tests push this record as it is or change a
  // copy.
  static ServerOtherActorAppear stranger() {
    return {.handle = STRANGER,
            .actorName = "过客",
            .actorId = 77,
            .x = 500,
            .y = 600,
            .speed = 200,
            .hp = 1,
            .modelid = 1011};
  }
  // The stranger must have been pushed before, since the entity is dereferenced; the cast to a
  // reference throws if it is of another type.
  static PlayerEntityData& walker() { return dynamic_cast<PlayerEntityData&>(*entity(STRANGER)); }
  // Converts back to message coordinates, so that results can be compared with the numbers that
  // were pushed.
  static pv::Point serverPos(const EntityData& of) {
    return scene().pixel2PixelPosEx(of.getPixelPos()).point();
  }
  static CommPropData property(Define::PropertyIndex id, std::int64_t value) {
    return {.propId = static_cast<std::uint16_t>(id), .propValue = value};
  }
};

}  // namespace

TEST_F(MapMessages, EachMoveTreatsAWalkInItsOwnWay) {
  push(stranger());
  const struct {
    pv::AnyRecord message;
    bool isPlaced, walksOn;
  } cases[] = {
      {ServerBroadCastActorPos{STRANGER, 900, 900}, false, true},
      {ServerRapidMove{STRANGER, 900, 900}, true, false},
      {ServerFlashMove{STRANGER, 900, 900, 0}, true, true},
  };
  for (const auto& [message, isPlaced, walksOn] : cases) {
    // Puts the stranger back and ends the walk that the case before may have left running.
    push(ServerRapidMove{STRANGER, 500, 600});
    // A walk of 1000 pixels at speed 200 takes five seconds, so it is still under way when the
    // message arrives 0.2 seconds later.
    push(ServerBroadCastEntityMove{STRANGER, 500, 600, 1500, 600});
    wait(0.2);
    push(message);
    // After 0.2 seconds the stranger is near (540, 600), about 470 pixels from (900, 900). A
    // distance below 30 therefore means that the message has moved him.
    EXPECT_EQ(pv::Point::distance(serverPos(walker()), {900, 900}) < 30, isPlaced);
    EXPECT_EQ(walker().remainMovingPoint(), walksOn);
  }
  // The last case left a walk from (900, 900) to (1500, 600). Even along the axes that is 900
  // pixels, or 4.5 seconds, so he has arrived by now.
  wait(5);
  EXPECT_EQ(serverPos(walker()), (pv::Point{1500, 600}));
  // The same message that left a walking stranger alone does place him now that he stands still.
  push(ServerBroadCastActorPos{STRANGER, 700, 800});
  EXPECT_EQ(serverPos(walker()), (pv::Point{700, 800}));
  // With a last value of 1 instead of 0, the message prepares a jump.
  push(ServerFlashMove{STRANGER, 900, 900, 1});
  EXPECT_TRUE(walker().getIsReady2Jump());

  dispatchEvent(MAP_GOTO_AND_STAY, {openTile(6)});
  // For the player himself a reset both places him and ends the walk he has just begun.
  push(ServerResetActorPos{333, 444});
  EXPECT_EQ(serverPos(king()), (pv::Point{333, 444}));
  EXPECT_FALSE(king().remainMovingPoint());
}

TEST_F(MapMessages, NonsenseLeavesTheWorldPlayable) {
  // Counted before the nonsense, so the check below sees exactly what was added.
  const std::size_t count = mapCache().getAllEntities().size();
  const MapPoint home = king().getPixelPos();
  auto odd = stranger();
  odd.speed = 0;
  odd.modelid = 987654;
  // Far outside the map on both axes; the position is expected to be pulled to the nearest edge.
  odd.x = -50'000;
  odd.y = INT32_MAX;
  const pv::AnyRecord messages[] = {
      ServerActorEnterScene{.sceneId = 424242},
      odd,
      odd,
      ServerOtherActorAppear{.handle = role().actor.handle},
      ServerEntityAppear{.entityType = 200, .handle = 5},
      ServerDropBagAppear{.handle = 6, .entityType = 200},
      ServerEntityDisappear{.handle = 7},
      ServerBroadCastEntityMove{.handle = 7},
      ServerFlashMove{.handle = 7, .jump = 1},
      ServerRapidMove{.handle = 7},
      ServerBroadCastActorPos{.handle = 7},
      ServerLootResult{.handle = 7},
      ServerLootResult{.handle = STRANGER},
      ServerEntityPropertyChange{.handle = 7, .propertyList = {property(P_HP, 0)}},
      ServerBroadCastEntityMove{STRANGER, INT32_MIN, 0, INT32_MAX, 0},
      ServerBroadCastEntityMove{.handle = handleOf(nearest(EEntityType::enNpc))},
  };
  // Among these messages just the unknown scene reports an error; the others have to pass without
  // one.
  expectedErrors = {"SceneInfo error! sceneId:424242"};
  for (const auto& message : messages) push(message);
  wait();
  // One entity more, although the stranger was pushed twice. The player's own handle, the unknown
  // types and the unknown handles add nothing.
  EXPECT_EQ(mapCache().getAllEntities().size(), count + 1);
  EXPECT_TRUE(controller().getEntityByUniqueKey(STRANGER));
  // The x of -50000 became 0 and the huge y became the last pixel row. The broadcast with extreme
  // coordinates has left him there.
  EXPECT_EQ(serverPos(walker()), (pv::Point{0, scene().getRealHeight() - 1}));
  EXPECT_EQ(king().getPixelPos(), home);

  // These types do make entities, under the handles 9101, 9102, 9105 and 9106. A model and a
  // direction that do not exist must not keep them from being tapped.
  for (const std::uint8_t type : {1, 2, 5, 6}) {
    push(ServerEntityAppear{
        .entityType = type, .handle = 9100 + type, .entityId = 1, .modelId = 987654, .dir = 99});
    dispatchEvent(MAP_TAP_ENTITY, {entity(9100 + type)});
    wait(0.2);
  }
}

TEST_F(MapMessages, APlayerOnABlockedTileOrOffTheMapCanWalkAway) {
  // The start position below comes from a pushed message and not from a move on the server, so the
  // server is kept from judging the walk.
  server().ignore<ClientStartMove>();
  const MapPoint goal = openTile(2);
  // The elder's own tile is a blocked one. Its centre is converted to message coordinates for the
  // reset.
  const MapPoint elder = scene().pixel2PixelPosEx(scene().tile2PixelPos(npc(ELDER).tile));
  push(ServerResetActorPos{static_cast<int>(elder.x), static_cast<int>(elder.y)});
  dispatchEvent(MAP_GOTO_AND_STAY, {goal});
  finishWalk();
  EXPECT_EQ(king().getTilePos(), goal);

  for (const int sceneId : {VILLAGE, HILL}) {
    push(ServerActorEnterScene{.sceneId = static_cast<std::uint32_t>(sceneId), .x = -900, .y = INT32_MAX});
    // Entering outside the map ends in column 0 of the last row. Subtracting 1.0 gives a double,
    // which the braces accept without narrowing.
    EXPECT_EQ(king().getTilePos(), (MapPoint{sceneId, 0, scene().getNumTileRow() - 1.0}));
  }
}

TEST_F(MapMessages, APlayerWhoWasTakenOffTheMapReturnsWithTheNextEntry) {
  // The message names the player's own handle, so even his figure goes.
  push(ServerEntityDisappear{.handle = role().actor.handle});
  EXPECT_FALSE(has("king"));
  // The role's place is the record of a scene entry, here for the scene the player is already in.
  push(role().place);
  waitFor("king");
  const MapPoint goal = openTile(2);
  tapTile(goal);
  finishWalk();
  EXPECT_EQ(king().getTilePos(), goal);
}

TEST_F(MapMessages, AFightTakesPlaceOverTheMap) {
  // MAP_ENTER_MAP is listened for although no case names it: neither going into the fight nor
  // coming back may count as entering a map.
  HeardNames events(COMBAT_ENTER_FIGHT_SCENE, COMBAT_EXIT_COMBAT, COMBAT_ADD_ENTITY_INFO, COMBAT_ENTITY_DIE,
                    COMBAT_CHANGE_ENTITY_ATTR, COMBAT_CHANGE_ENTITY_HP, COMBAT_ENTITY_SKILL_ATTACK,
                    AUTO_FIGHT_STOP, MAP_ENTER_MAP);
  Heard dungeons(MAIN_UI_SHOW_EXITCOPY);
  const struct {
    pv::AnyRecord message;
    std::vector<std::string> events;
  } cases[] = {
      {ServerActorEnterScene{.sceneId = HILL, .isFightScene = 1, .fubenId = 3}, {"COMBAT_ENTER_FIGHT_SCENE"}},
      {ServerEntityAppear{.entityType = 3, .handle = 5, .posIdx = 1}, {"COMBAT_ADD_ENTITY_INFO"}},
      {ServerEntityPropertyChange{.handle = 5}, {"COMBAT_CHANGE_ENTITY_ATTR"}},
      {ServerSendHpChange{.targetHandle = 5}, {"COMBAT_CHANGE_ENTITY_HP"}},
      {ServerSendHpChange{.targetHandle = 6}, {}},
      {ServerOtherUseSkillResult{.senderHandle = 5}, {"COMBAT_ENTITY_SKILL_ATTACK"}},
      {ServerOtherUseSkillResult{.senderHandle = 6}, {}},
      {ServerEntityDisappear{.handle = 5, .entityType = 3}, {"COMBAT_ENTITY_DIE"}},
      {ServerEntityDeath{}, {"AUTO_FIGHT_STOP"}},
      {role().place, {"COMBAT_EXIT_COMBAT"}},
  };
  for (const auto& [message, expected] : cases) {
    push(message);
    // take() hands over the names heard since the last call, so each case has to raise exactly its
    // own events. Messages about handle 6, which never appeared in the fight, raise none.
    EXPECT_EQ(events.take(), expected);
    // The fighter with handle 5 belongs to the fight alone and must not turn up among the entities
    // of the map.
    EXPECT_FALSE(entity(5));
  }
  EXPECT_EQ(dungeons.at(0).fubenId, 3);
}

TEST_F(MapMessages, PropertiesReachTheirEntityAndARisenLevelOpensItsWindow) {
  Heard views(PUBLIC_OPEN_VIEW);
  Heard consult(SKILL_UPDATE_CONSULT_VIEW);
  // Kept from before the change, because the window shows the old maximum beside the new level.
  const int oldMaxHp = playerCache().getMaxHp();
  const ServerActorPropertyChange change{
      {property(P_LEVEL, 30), property(P_MAXHP, 5000), property(P_SPEED, 333), property(P_LILIAN, 8)}};
  push(change);
  // The same values again: the level no longer rises, so no second window may open.
  push(change);
  ASSERT_THAT(views, SizeIs(1));
  const auto levelUp = std::any_cast<LevelUpInfo>(views[0].values);
  EXPECT_EQ(levelUp.level, 30);
  // The old maximum, not the 5000 that came in the same message.
  EXPECT_EQ(levelUp.hp, oldMaxHp);
  EXPECT_FALSE(levelUp.inAttack);
  EXPECT_EQ(king().getSpeedLength(), 333);
  EXPECT_EQ(consult.at(0).part, "lilian");

  push(stranger());
  push(ServerEntityPropertyChange{STRANGER, {property(P_SPEED, 90)}});
  // The property reaches the entity with that handle, just as the player's own went to the player.
  EXPECT_EQ(walker().getSpeedLength(), 90);
  push(ServerHeartBeat{1000});
  EXPECT_EQ(Cache::serverTimeCache().getServerTime(), ServerTimeCache::secondTimeToTime(1000));
}

TEST_F(MapMessages, GatheringHoldsThePlayerUntilItEndsInAnyWay) {
  // Three ways to end a gathering: a zero as second value, the player's own record pushed again,
  // and a zero as first value.
  const pv::AnyRecord ends[] = {ServerChangeGather{1, 0}, role().actor, ServerChangeGather{0, 0}};
  for (const auto& end : ends) {
    push(ServerChangeGather{1, 2});
    EXPECT_EQ(playerCache().getPlayerStatus(), EPlayerStateType::tpStateCollect);
    // In the second and third round this also shows that the end before has not brought up the
    // text of success.
    EXPECT_FALSE(has("采集成功"));
    push(end);
    EXPECT_EQ(playerCache().getPlayerStatus(), EPlayerStateType::tpStateNormal);
  }
  // The text belongs to the last end, the one whose values are both zero.
  waitFor("采集成功");
}

TEST_F(MapMessages, QuestMarksAndBuffsReachTheirNodes) {
  push(Protos::ServerGiveUpQuest{.qid = 1});
  wait();
  EXPECT_FALSE(has("taskIcon"));
  dispatchEvent(MAP_UPDATE_NPC_TASK_STATUS, {RUFFIAN});  // in another scene
  Cache::questCache().setCanAcceptQuestList({2});
  waitFor("taskIcon");

  using Buff = MapEntityUpdateBuff;
  const std::int64_t own = role().actor.handle;
  // A buff can go by its handle, by its type, which is read from the table for buff 1, or by an
  // Init that lists no buffs.
  const Buff removals[] = {{own, Buff::Delete{5}},
                           {own, Buff::DeleteByType{buffsReader::getBuffsConfig(1)->type}},
                           {own, Buff::Init{}}};
  for (const Buff& removal : removals) {
    dispatchEvent(MAP_ENTITY_UPDATE_BUFF, {own, Buff::Add{.buffHandle = 5, .leftTime = 3, .buffId = 1}});
    // The same removal addressed to another entity comes first and must leave the player's icon in
    // place.
    dispatchEvent(MAP_ENTITY_UPDATE_BUFF, {STRANGER, removal.change});
    EXPECT_TRUE(has("buffIcon"));
    dispatchEvent(MAP_ENTITY_UPDATE_BUFF, removal);
    EXPECT_FALSE(has("buffIcon"));
  }
}

TEST_F(MapMessages, EveryAnswerOfATutorEndsTheWait) {
  // Without this the server would answer the request itself and could end the wait before the
  // pushed answer does.
  server().ignore<ClientReqApprenticed>();
  // The third answer is a list of tutors, which ends the wait without a text; hence the nullptr.
  const std::pair<pv::AnyRecord, const char*> cases[] = {{ServerReqApprenticedResult{1}, "拜师成功"},
                                                         {ServerReqApprenticedResult{4}, "拜师未成"},
                                                         {ServerSendTutorList{{603}}, nullptr}};
  for (const auto& [answer, tip] : cases) {
    // The wait is opened under the id of the request, and any of the three answers has to close
    // it.
    PVUI::showWaiting(COMMON_REP_KING_BAISHI.id, "拜师中");
    dispatchEvent(COMMON_REP_KING_BAISHI, {603});
    waitFor("拜师中");
    push(answer);
    EXPECT_FALSE(has("拜师中"));
    if (tip) waitFor(tip);
  }
  EXPECT_EQ(server().last<ClientReqApprenticed>().npcId, 603);
  // The list in the last answer held 603, so the cache now knows this tutor.
  EXPECT_TRUE(mapCache().isKingTutor(603));

  dispatchEvent(MAP_REP_NPC_TALK, {12});
  wait();
  EXPECT_EQ(server().last<ClientNpcTalk>(), (ClientNpcTalk{.handle = 12}));
}

TEST_F(MapMessages, ARefusedBlowClearsItsCoolDownUnlessThatWasTheReason) {
  push(stranger());
  // The handler below holds this by reference, so each round of the loop refuses with its own
  // code.
  int refusal = 0;
  server().replace([&](standin::Role&, const IOperationProxy::fight&) { standin::refuse("不行", refusal); });
  Heard cleared(SKILL_BTN_CLEAR_CD);
  const Skill skill{.id = 7};
  for (const int code : {38072, 38003, 5}) {
    refusal = code;
    dispatchEvent(MAP_FIGHT_REQ, {&skill, {entity(STRANGER)}, 90});
    wait();
  }
  // Three refusals, one cleared cool-down: for two of the codes the button has to stay as it is.
  ASSERT_THAT(cleared, SizeIs(1));
  EXPECT_EQ(cleared[0].skillId, 7);
  // The request names its target by entity id, not by the handle under which the stranger was
  // pushed.
  EXPECT_EQ(server().last<IOperationProxy::fight>().fightTo,
            (Proto::Public::SFightTo{.code = 7, .orientation = 90, .entityIds = {walker().getEntityId()}}));
}

TEST_F(MapMessages, OnlyAChangeOfTheFightModeIsSent) {
  using enum Proto::Public::EPlayerFightMode;
  standin::raiseToLevel(role(), 20);
  dispatchEvent(MAP_SET_FIGHT_MODE_REQ, {EPlayerFightModePeace});
  dispatchEvent(MAP_SET_FIGHT_MODE_REQ, {EPlayerFightModeTeam});
  waitFor("已切换为队伍模式");
  // Two modes were asked for but one request went out, because the player was already in the mode
  // of peace.
  EXPECT_THAT(server().received.all<IOperationProxy::setMode>(), SizeIs(1));
  dispatchEvent(MAP_SET_FIGHT_MODE_REQ, {EPlayerFightModePeace});
  // The answer to the request for peace is still on its way, so the cache still says team.
  // Dropping this request as no change would leave the player in peace at the end.
  dispatchEvent(MAP_SET_FIGHT_MODE_REQ, {EPlayerFightModeTeam});  // before the answer
  wait();
  EXPECT_EQ(Cache::playerCache().getFightMode(), Define::number(EPlayerFightModeTeam));
}

TEST_F(MapMessages, OnlyTheDeadReviveAndRevivalsOnTheSpotAreCounted) {
  using enum Proto::Game::ERevivalType;
  // Half is rounded up: a maximum of 101 gives 101 - 50 = 51.
  const int full = role().actor.maxHp, half = full - full / 2;
  // The player is alive, so this request must do nothing. If it counted, the first case below
  // would find 2 revivals instead of 1.
  dispatchEvent(MAP_KING_REVIVAL_REQ, {ERevivalTypeInSitu});
  wait();
  // Each case gives the kind of revival, the life expected after it and the count of revivals on
  // the spot. The one that cannot be paid leaves the player dead and the count at 2; the way back
  // to the city sets it to 0.
  const std::tuple<Proto::Game::ERevivalType, int, int> cases[] = {{ERevivalTypeInSitu, half, 1},
                                                                   {ERevivalTypeInSitu, half, 2},
                                                                   {ERevivalTypeFullState, 0, 2},  // no money
                                                                   {ERevivalTypeInBackToTheCity, full, 0}};
  for (const auto& [type, life, times] : cases) {
    standin::setProperty(role(), P_HP, 0);
    dispatchEvent(MAP_KING_REVIVAL_REQ, {type});
    wait();
    EXPECT_EQ(playerCache().getHp(), life);
    // The figure lies dead exactly when no life came back.
    EXPECT_EQ(king().getModelStatus() == MapDefines::ModelStatus::DIE, life == 0);
    EXPECT_EQ(playerCache().getOtherInfo().situRevivalTimes, times);
  }
  EXPECT_EQ(king().getTilePos(), (MapPoint{VILLAGE, 7, 25}));
}

TEST_F(MapMessages, GatheringByRemoteCallsNeedsAPlantInReachAndItsTime) {
  const auto reed = nearest(EEntityType::enGatherMonster);
  // Asks to gather, waits, and tells whether the cache then holds this very target as the one
  // being gathered.
  const auto begin = [&](const EntityData::Ptr& target, double seconds) {
    dispatchEvent(MAP_BEGIN_COLLECT_REQ, {target});
    wait(seconds);
    return mapCache().collectingEntityData == target;
  };
  // The player stands on the reed's tile, so distance is no reason for a refusal in what follows.
  standin::moveToScene(role(), VILLAGE, reed->getTilePos().point());
  // A monster is not a plant, so nothing is being gathered afterwards.
  EXPECT_FALSE(begin(nearest(EEntityType::enMonster), 0.5));

  // The first round ends the gathering too early and the reed stays; the second waits long enough
  // and the reed is gone. The same reed serves both, so the short round has to come first.
  for (const double seconds : {0.5, 2.5}) {
    EXPECT_TRUE(begin(reed, seconds));
    dispatchEvent(MAP_END_COLLECT_REQ, {reed});
    wait();
    EXPECT_FALSE(mapCache().collectingEntityData);
    EXPECT_EQ(reed->isDestroyed(), seconds > 2);
  }
}

TEST_F(MapMessages, PushedCommandsCountOnlyOnceTheyAreListenedTo) {
  using enum Proto::Command::ECmdBroadCast;
  standin::moveToScene(role(), 1106001, {20, 20});
  waitForScene(1106001);
  auto record = playerCache().getEntityInfo();
  record.entityName = "换了名";
  record.fightMode = 1;
  record.reserveJs = R"({"passPoint": 104002})";
  HeardNames events(PLAYER_FIGHT_MODE_UPDATED, MAP_SET_PASS_POINT_VISIBLE, PLAYER_KILL_VALUE_UPDATED);
  // Nobody listens to pushed commands yet, so the same record that works below raises no event
  // here.
  dispatchEvent(ECmdBroadcaseEntityInfoToMySelf, record);
  EXPECT_THAT(events.take(), IsEmpty());

  controller().listenToPushedCommands();
  dispatchEvent(ECmdBroadcaseEntityInfoToMySelf, record);
  EXPECT_THAT(events.take(), ElementsAre("PLAYER_FIGHT_MODE_UPDATED", "MAP_SET_PASS_POINT_VISIBLE",
                                         "PLAYER_KILL_VALUE_UPDATED"));
  waitFor("换了名");
  // Text that is not valid JSON yields no pass point, and the fight mode is already 1, so one
  // event of the three remains.
  record.reserveJs = "[passPoint";
  dispatchEvent(ECmdBroadcaseEntityInfoToMySelf, record);
  EXPECT_THAT(events.take(), ElementsAre("PLAYER_KILL_VALUE_UPDATED"));

  push(stranger());
  // The command to gather uses the record of a beginning fight: who acts, and on whom.
  dispatchEvent(ECmdBroadcastEntityBeginCollect,
                Proto::BroadCast::SBeginFight{.fromEntity = king().getEntityId(),
                                              .toEntitys = {walker().getEntityId()}});
  EXPECT_EQ(mapCache().collectingEntityData, entity(STRANGER));
}

TEST_F(MapMessages, PushedBlowsReachTheFightAndAttributesThePlayer) {
  using enum Proto::Command::ECmdBroadCast;
  using enum Proto::Command::EPublicCommand;
  std::vector<std::string> played;
  // The callback writes to a local vector, so it has to be removed before the test returns.
  const auto texts = king().events().add(EventDispatcher::keyOf(MAP_PLAY_ATTR_TEXT_EFFECT),
                                         [&](const void*) { played.push_back("text"); });
  controller().listenToPushedCommands();

  push(stranger());
  dispatchEvent(ECmdBroadcastEntityBeginFight,
                Proto::BroadCast::SBeginFight{.fromEntity = walker().getEntityId()});
  EXPECT_TRUE(walker().getIsAttacking());
  // The attribute in the blow's updates is numbered like the creature property for life, so the
  // value is cast.
  const auto life = static_cast<Proto::Public::EEntityAttribute>(Define::PropCreature::P_HP);
  dispatchEvent(
      ECmdBroadcastEntityDoFight,
      Proto::BroadCast::SDoFights{{{.entity = walker().getEntityId(), .propertyUpdates = {{life, 3}}}}});
  EXPECT_EQ(walker().getData()->hp, 3);
  auto attributes = playerCache().getFightAttribute();
  // Both commands store the new armour, which grows by 5 each time so that the second update shows
  // as well. Just one of them plays the text.
  for (const auto command : {ECmdPublicFightAttribute, ECmdPublicFightAttributeNotShow}) {
    attributes.armor += 5;
    dispatchEvent(command, attributes);
    EXPECT_EQ(playerCache().getFightAttribute().armor, attributes.armor);
  }
  EXPECT_THAT(played, ElementsAre("text"));
  // The player's dispatcher could otherwise call back into a vector that no longer exists.
  Dispatcher::remove(texts);
}
