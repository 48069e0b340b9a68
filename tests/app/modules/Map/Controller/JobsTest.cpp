/*
 * Gives the king orders through events, taps and MapDefines::AI, and judges them by where he
 * stops, which events follow and which requests reach the server. An order becomes a job that may
 * walk, change scenes, wait for a fight to end and then talk, gather, attack or call back.
 * Listeners are set up before the order they watch, and finishWalk() or a wait has to pass before
 * the outcome is read. MapDefines::AI::rerun() serves as a probe: it starts a job again if one is
 * still remembered and does nothing after the job has ended.
 */
#include "WorldTest.h"
#include "app/managers/FlowManager.h"
#include "app/modules/AutoFight/AutoFightCache.h"
#include "app/modules/AutoFight/AutoFightEvents.h"
#include "app/modules/Combat/CombatEvents.h"
#include "app/modules/GameGuide/GuideEvents.h"
#include "app/modules/Map/AI.h"
#include "app/modules/Map/EntityData/MonsterEntityData.h"
#include "app/modules/Map/MapFightQueries.h"
#include "app/modules/Map/MapRequestEvents.h"
#include "app/modules/Meditate/MeditateEvents.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/Quest/QuestCache.h"
#include "app/modules/Quest/QuestEvents.h"
#include "config/Skills.h"
#include "rules/Quests.h"
#include "rules/Skills.h"
#include "rules/fight/Fights.h"
#include "rules/friends/Friends.h"
#include "schema/binary/turnbase.h"
#include "schema/remote/bossdef.h"
#include "schema/remote/zazenpublic.h"

using namespace EventType;
using Define::EEntityType;
using Define::EPlayerStateType;
using EventDispatcher::dispatchEvent;
using Proto::Public::EBossType;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

class MapJobs : public WorldTest {
 protected:
  /// Lets the role use a skill that reaches 100 pixels.
  const Skill* arm() {
    standin::setSkill(role(), PLAIN_BLOW);
    standin::setProperty(role(), Define::PropActor::P_WEAPON, 1);
    wait(0.1);
    return skillReader::getSkillConfig(PLAIN_BLOW);
  }

  static constexpr int PLAIN_BLOW = 35001;
};

/// The sample world has only ordinary monsters.
struct MonsterOfType : MonsterEntityData {
  // Sets just the entity type and the tile, which is enough for an order to find its target. The
  // tests pass the object to the events themselves and do not add it to the map.
  MonsterOfType(EBossType kind, const MapPoint& tile) : type(kind) {
    setEntityType(EEntityType::enMonster);
    setTilePos(tile);
  }
  std::optional<int> getMonsterType() const override { return Define::number(type); }

  EBossType type;
};

}  // namespace

TEST_F(MapJobs, AFriendTakesNoTapFromThePersonOrTheGroundBehindHim) {
  const MapPoint place = npc(ELDER).tile;
  enterAt({place.mapId, place.x - 3, place.y + 2});
  standin::Role& stone = join("石头").role();
  standin::befriend(role(), stone);
  // Moves the friend to the centre of a tile and makes him appear anew, then waits so that the
  // client shows him there before the tap.
  const auto stand = [&](pv::Point tile) {
    standin::setPosition(stone, standin::stageOf(stone).terrain.centreOf(tile));
    standin::reappear(stone);
    wait(1);
  };
  const MapPoint goal = openTile(2);
  // He stands one tile further along y, where his figure covers the goal. The tap must still count
  // for the ground: the king walks and nobody is selected.
  stand(goal.point() + pv::Point{0, 1});
  tapTile(goal);
  finishWalk();
  EXPECT_EQ(king().getTilePos(), goal);
  EXPECT_FALSE(Cache::mapCache().selectedEntityData);

  // The same arrangement with the elder behind the friend: the tap has to select the elder.
  stand({place.x, place.y + 1});
  tap(onScreen(liveNpc(ELDER)->getPixelPos()) + pv::Point{0, 25});
  EXPECT_EQ(Cache::mapCache().selectedEntityData, liveNpc(ELDER));
}

TEST_F(MapJobs, AFriendWhoGathersAPlantKeepsNobodyFromIt) {
  const MapPoint reed = centre(VILLAGE, REED).tile;
  enterAt({reed.mapId, reed.x - 1, reed.y});
  OtherPlayer& stone = join("石头");
  const auto& terrain = standin::stageOf(stone.role()).terrain;
  // The friend takes a tile beside the reed and the role another, so both are next to the plant.
  // One tap must lead to exactly one gathering request despite his presence.
  standin::setPosition(stone.role(), terrain.centreOf({reed.x, reed.y + 1}));
  standin::reappear(stone.role());
  standin::befriend(role(), stone.role());
  wait(1);
  const EntityData::Ptr plant = nearest(EEntityType::enGatherMonster);
  ASSERT_EQ(plant->getTilePos(), reed);
  tapEntity(plant);
  wait(2);
  EXPECT_EQ(server().received.all<Protos::ClientChangeGather>().size(), 1u);
}

TEST_F(MapJobs, ATapOnAnNpcWalksInFrontOfHimAndTalksOnce) {
  // The talk takes place one tile further along both axes than the elder's own tile. Another
  // player already stands there, and this must not keep the king from it.
  const pv::Point front = npc(ELDER).tile.point() + pv::Point{1, 1};
  standin::Role& stone = newRole("石头");
  standin::moveToScene(stone, VILLAGE, front);  // he may stay there
  join(stone);
  enterNear(npc(ELDER));
  // Leads the king away first, so that the tap really needs a walk. The listeners follow
  // afterwards and do not count this one.
  dispatchEvent(MAP_GOTO_AND_STAY, {openTile(3)});
  finishWalk();
  Heard talks(TASK_TALK_TO_NPC);
  Heard walks(MAP_KING_RUN_BEGIN);
  tapEntity(liveNpc(ELDER));
  EXPECT_EQ(Cache::mapCache().selectedEntityData, liveNpc(ELDER));
  int arrivals = 0;
  // Repeats the errand that the tap began. No second walk starts, yet the new callback is taken
  // over and runs once on arrival.
  dispatchEvent(MAP_GOTO_AND_TALK, {.npc = npc(ELDER), .onReach = [&] { ++arrivals; }});  // the job under way
  // An order to the king's own tile that follows the marker leaves the errand alone; otherwise the
  // talk below would never come.
  dispatchEvent(MAP_GOTO_AND_STAY, {.tile = king().getTilePos(), .followsMarker = true});
  EXPECT_THAT(walks, SizeIs(1));
  MapDefines::AI::rerun();
  king().setSpeedLength(100'000);  // all corners in one frame
  finishWalk();

  ASSERT_THAT(talks, SizeIs(1));
  EXPECT_EQ(arrivals, 1);
  EXPECT_EQ(talks[0].npcId, ELDER);
  EXPECT_EQ(talks[0].handle, handleOf(liveNpc(ELDER)));
  EXPECT_EQ(king().getTilePos().point(), front);
  EXPECT_EQ(king().getFace(), MapDefines::ModelFaces::FACE_L);
  // The finished job is forgotten, so running it again does not open the talk a second time.
  MapDefines::AI::rerun();
  EXPECT_THAT(talks, SizeIs(1));
}

TEST_F(MapJobs, AnNpcInACornerIsApproachedFromHisFarSide) {
  enterAt({VILLAGE, 15, 22});
  const pv::Point elder = npc(ELDER).tile.point();
  // The usual place in front of him, {1, 1}, is among the seven closed tiles, which leaves {-1, 0}
  // as the only neighbour to talk from.
  for (const pv::Point wall :  // all around him, but for the west
       {pv::Point{-1, -1}, {0, -1}, {1, -1}, {1, 0}, {1, 1}, {0, 1}, {-1, 1}})
    scene().saveOccupiedPos(wall.text(), {VILLAGE, elder.x + wall.x, elder.y + wall.y});
  Heard talks(TASK_TALK_TO_NPC);
  tapEntity(liveNpc(ELDER));
  finishWalk();
  EXPECT_THAT(talks, SizeIs(1));
}

TEST_F(MapJobs, AnNpcsRowAndHisQuestDecideWhatHappens) {
  enterNear(npc(BOATMAN));
  Heard views(PUBLIC_OPEN_VIEW);
  int arrivals = 0;
  for (const int id : {BOATMAN, MONK}) {
    dispatchEvent(MAP_GOTO_AND_TALK, {.npc = npc(id), .onReach = [&] { ++arrivals; }});
    finishWalk();
    // Closes the view that the first errand opened before the next order is given.
    ModuleManager::closeAllRunningLayer();
    wait();
  }
  ASSERT_THAT(views, SizeIs(2));
  EXPECT_EQ(views[0].viewPath, UIMap::SCENECHOOSE);
  // The boatman's view receives his id as a plain int; any_cast throws if the payload holds
  // another type.
  EXPECT_EQ(std::any_cast<int>(views[0].values), BOATMAN);
  EXPECT_EQ(views[1].viewPath, UIMap::ADVETUREVIEW);

  // This order runs its callback at the elder without opening a view of its own, so the count goes
  // from two to three.
  dispatchEvent(MAP_GOTO_AND_OPENUI, {.npc = npc(ELDER), .callfunc = [&] { ++arrivals; }});
  finishWalk();
  EXPECT_EQ(arrivals, 3);

  Heard quests(QUEST_EXEC_TASK);
  dispatchEvent(MAP_TAP_ENTITY, {liveNpc(ELDER)});  // the target of a new role's first quest
  EXPECT_EQ(quests.at(0).questId, 1);
}

TEST_F(MapJobs, WhatIsOrderedDuringAFightWaitsForItsEnd) {
  enterNear(npc(BOATMAN));
  standin::startFight(role(), {.monsterIds = {401010002}});
  waitFor("combat");
  const MapPoint start = king().getTilePos();
  bool isThere = false;
  // The order is kept, not dropped: the king does not leave his tile while the fight lasts, and
  // the callback comes after the exit button has ended it.
  dispatchEvent(MAP_GOTO_AND_STAY, {.tile = openTile(3), .onReach = [&] { isThere = true; }});
  wait(2);
  EXPECT_EQ(king().getTilePos().point(), start.point());
  tap("exitBtn");
  waitUntil([&] { return isThere; });
}

TEST_F(MapJobs, AJobInAnotherSceneGoesOnThereButAWalkWithoutAnAimDoesNot) {
  enterNear(npc(ELDER));
  server().ignore<Protos::ClientReqEnterTurnBase>();  // the fight would put off the next orders
  Heard fights(COMBAT_START_COMBAT);
  // The ruffian lives in another scene, so the job has to survive the change of scene before it
  // can start the fight.
  dispatchEvent(MAP_GOTO_AND_TALK, {npc(RUFFIAN)});
  waitUntil([&] { return !fights.empty(); }, 60);
  EXPECT_EQ(scene().getSceneId(), HILL);
  EXPECT_EQ(fights[0].handle, handleOf(liveNpc(RUFFIAN)));
  dispatchEvent(MAP_GOTO_AND_ATTACK, {npc(RUFFIAN)});  // in range already
  EXPECT_THAT(fights, SizeIs(2));

  wait();
  // Without a callback the walk counts as done on entering the village, and the king stays where
  // he arrived.
  dispatchEvent(MAP_GOTO_AND_STAY, {npc(ELDER).tile});
  waitForScene(VILLAGE);
  const MapPoint arrival = king().getTilePos();
  wait(3);
  EXPECT_EQ(king().getTilePos(), arrival);

  int arrivals = 0;
  MapPoint beside = npc(RUFFIAN).tile;
  ++beside.x;
  // The callback gives the walk an aim, so it goes on in the other scene until the tile beside the
  // ruffian is reached.
  dispatchEvent(MAP_GOTO_AND_STAY, {.tile = beside, .onReach = [&] { ++arrivals; }});
  waitUntil([&] { return arrivals > 0; }, 60);
  EXPECT_EQ(scene().getSceneId(), HILL);
}

TEST_F(MapJobs, AWalkEndsOnTheCentreOfItsTileAndNeedsAPath) {
  enterNear(npc(ELDER));
  const MapPoint tile = king().getTilePos();
  MapPoint offCentre = king().getPixelPos();
  // Shifts the king within his tile. Walking to that same tile then crosses no border but still
  // has to put him on the centre and report the arrival.
  offCentre.offset(9, -9);
  king().setPixelPos(offCentre);
  Heard centres(AUTO_FIGHT_UPDATE_RANGE_CENTER);
  int arrivals = 0;
  const auto walkTo = [&](MapPoint target) {
    dispatchEvent(MAP_GOTO_AND_STAY, {.tile = target, .triggerByUser = true, .onReach = [&] { ++arrivals; }});
    finishWalk();
    // Returns the arrivals of this walk and sets the counter back to zero for the next one.
    return std::exchange(arrivals, 0);
  };
  EXPECT_EQ(walkTo(tile), 1);
  EXPECT_EQ(king().getPixelPos(), scene().tile2PixelPos(tile));
  EXPECT_EQ(centres.at(0).pixelPos, king().getPixelPos());
  EXPECT_EQ(walkTo({VILLAGE, -1, -1}), 1);  // anywhere on the map

  // The targets are a tile taken by an npc, two places off the map and two other scene ids. The
  // coordinate 1e18 is far beyond the range of a 32-bit int. The callback must not run for any of
  // them.
  const MapPoint unreachable[] = {
      npc(ELDER).tile, {VILLAGE, 900, -7}, {VILLAGE, 1e18, 0}, {2000, 5, 5}, {77, 5, 5}};
  for (const MapPoint& target : unreachable) EXPECT_EQ(walkTo(target), 0) << target.text();
  tapTile({VILLAGE, tile.x, -3});
  EXPECT_EQ(king().getTilePos(), tile);
}

TEST_F(MapJobs, APanelThatIsOpenedOnTheWayStaysOpen) {
  enterNear(npc(ELDER));
  dispatchEvent(MAP_GOTO_AND_STAY, {openTile(8)});
  press("功能");
  // The panel has to open during the walk, or the test would say nothing about an arrival closing
  // it.
  ASSERT_TRUE(king().remainMovingPoint());
  finishWalk();
  wait(0.2);
  // The button's right edge inside the window is the sign that the panel is still open.
  EXPECT_LE(find("侠客")->screenRect().right(), pv::winSize().width);
}

TEST_F(MapJobs, AWindowOpenedOnTheWayHoldsUpNeitherTheFerrymanNorAFight) {
  // Puts the role on quest 2, whose entry in the list is pressed below.
  standin::raiseToLevel(role(), 5);
  standin::skipQuest(role(), 1);
  standin::acceptQuest(role(), 2);
  enterNear(npc(BOATMAN));
  // This window is open before the order is given, while the bag below opens after the walk has
  // been ordered. Neither may delay the job, and the fight closes the bag.
  openDimmedView(UIMap::METHODLAYER);
  dispatchEvent(MAP_GOTO_AND_TALK, {npc(BOATMAN)});
  waitFor("chooser");
  ModuleManager::closeAllRunningLayer();
  wait();

  press("quest_2/questItemBg");  // leads to a badger
  press("btn_bag");
  EXPECT_TRUE(has("bag_btn_close"));
  waitFor("combat", 60);
  EXPECT_FALSE(has("bag_btn_close"));
}

TEST_F(MapJobs, GatheringMeditatingAndTheJoystickEndAJob) {
  enterNear(npc(ELDER));
  Heard walks(MAP_KING_RUN_BEGIN);
  for (const auto& [status, tip] : {std::pair{EPlayerStateType::tpStateCollect, "正在采集，请稍候"},
                                    {EPlayerStateType::tpStateDaZuo, "正在打坐，请先起身"}}) {
    dispatchEvent(MAP_GOTO_AND_TALK, {npc(BOATMAN)});
    wait(0.1);
    // The state changes while the king is on his way. The next order is then refused with a
    // notice, and it also ends the job that was running.
    Cache::playerCache().setPlayerStatus(status);
    dispatchEvent(MAP_GOTO_AND_STAY, {openTile(3)});
    EXPECT_FALSE(king().remainMovingPoint());
    waitFor(tip);
    // The normal state returns before the rerun, so only the missing job can explain that no walk
    // begins. That leaves one walk for each of the two states.
    Cache::playerCache().setPlayerStatus(EPlayerStateType::tpStateNormal);
    MapDefines::AI::rerun();
  }
  EXPECT_THAT(walks, SizeIs(2));

  dispatchEvent(MAP_GOTO_AND_TALK, {npc(BOATMAN)});
  HeardNames stops(AUTO_FIGHT_STOP);
  // The joystick ends automatic fighting for just one of the two types, hence a single stop. It
  // also drops the errand, so the third walk is the last.
  for (const auto type : {HangupType::RANGE, HangupType::TASK}) {
    Cache::autoFightCache().setHangupType(type);
    dispatchEvent(JOYSTICK_MOVE_BEGAN);
    dispatchEvent(JOYSTICK_MOVE_END);
  }
  EXPECT_THAT(stops.take(), SizeIs(1));
  MapDefines::AI::rerun();
  EXPECT_THAT(walks, SizeIs(3));
}

TEST_F(MapJobs, APlantThatIsNotFreeIsGatheredOnlyForAQuest) {
  enterNear(npc(ELDER));
  // The message carries its position in the form that pixel2PixelPosEx() yields, so the tile is
  // converted twice before it is pushed.
  const MapPoint place = scene().pixel2PixelPosEx(scene().tile2PixelPos(openTile(3)));
  push(Protos::ServerEntityAppear{.entityType = 2,
                                  .x = static_cast<int>(place.x),
                                  .y = static_cast<int>(place.y),
                                  .handle = 9,
                                  .entityId = 480003});
  dispatchEvent(MAP_GOTO_AND_COLLECT, {entity(9)});
  finishWalk();
  EXPECT_THAT(server().received.all<Protos::ClientChangeGather>(), IsEmpty());
  EXPECT_NE(king().getTilePos(), entity(9)->getTilePos());

  // With quest 102 in the cache the same plant may be gathered. The order names only the entity
  // id, and the request must carry both the quest and that id.
  Cache::questCache().setQueryQuest({{.qid = 102, .value = {0}}});
  dispatchEvent(MAP_GOTO_AND_COLLECT, {MapPlace{.entityId = 480003}});
  wait();
  EXPECT_EQ(server().last<Protos::ClientChangeGather>().questId, 102);
  EXPECT_EQ(server().last<Protos::ClientChangeGather>().targetId, 480003);
}

TEST_F(MapJobs, AChestWhereSomebodyStandsIsOpenedFromBesideHim) {
  enterNear(npc(BOATMAN));
  // The chest lies on the elder's own tile, which cannot be walked to, so the job has to stop on a
  // neighbouring one and still send its request.
  const MapPoint place = scene().pixel2PixelPosEx(scene().tile2PixelPos(npc(ELDER).tile));
  push(Protos::ServerEntityAppear{.entityType = 2,
                                  .x = static_cast<int>(place.x),
                                  .y = static_cast<int>(place.y),
                                  .handle = 9,
                                  .entityId = 480003});
  Cache::questCache().setQueryQuest({{.qid = 102, .value = {0}}});
  dispatchEvent(MAP_GOTO_AND_COLLECT, {entity(9)});
  finishWalk();
  EXPECT_THAT(server().received.all<Protos::ClientChangeGather>(), SizeIs(1));
}

TEST_F(MapJobs, AFirstTapSelectsAMonsterAndASecondAttacks) {
  enterNear(centre(VILLAGE, BADGER));
  const Skill* skill = arm();
  const auto badger = nearest(EEntityType::enMonster);
  badger->setPixelPos({VILLAGE, king().getPixelPos().x + 850, king().getPixelPos().y});
  Heard selections(MAP_SELECTED_ENTITY_CHANGED);
  Heard orders(MAP_GOTO_AND_ATTACK);
  // The target is a variant; std::get throws if the order holds a place instead of an entity.
  const auto lastTarget = [&] { return std::get<EntityData::Ptr>(orders.back().target); };
  // The first tap selects and shows the headwear without an order. The second attacks with the
  // first mounted skill, and the selection event it raises names the badger as the previous one.
  dispatchEvent(MAP_TAP_ENTITY, {badger});
  EXPECT_THAT(orders, IsEmpty());
  EXPECT_TRUE(badger->getHeadwearVisible());
  dispatchEvent(MAP_TAP_ENTITY, {badger});
  ASSERT_THAT(orders, SizeIs(1));
  EXPECT_EQ(lastTarget(), badger);
  EXPECT_EQ(orders[0].skillInfo->id, standin::mountedSkills(role()).front());
  EXPECT_EQ(selections.at(1).previous, badger);

  // Beyond 850 pixels a skill's button picks a nearer one.
  for (const auto& [distance, isKept] : {std::pair{850, true}, {851, false}}) {
    // The distance is measured along x from the king's current position: at 850 the badger remains
    // the target, at 851 another one is chosen.
    badger->setPixelPos({VILLAGE, king().getPixelPos().x + distance, king().getPixelPos().y});
    dispatchEvent(MAP_KING_USE_SKILL, {skill});
    EXPECT_EQ(lastTarget() == badger, isKept);
  }
  wait(5);
  dispatchEvent(MAP_CHANGE_SELECTED_ENTITY, {nearest(EEntityType::enNpc)});
  EXPECT_FALSE(badger->getHeadwearVisible());
  dispatchEvent(MAP_KING_USE_SKILL, {skill});
  // One order came from the second tap, two from the distances above and one from the skill used
  // with an npc selected. That last one seeks a monster instead of aiming at the npc.
  ASSERT_THAT(orders, SizeIs(4));
  EXPECT_EQ(lastTarget()->getEntityType(), EEntityType::enMonster);
}

TEST_F(MapJobs, ABossIsSearchedAtItsCentreAndStruckFromTheSkillsReach) {
  standin::raiseToLevel(role(), 40);
  enterAt({SPRINGS, 14, 22});
  Heard guide(GUIDE_REACH_BOSS);
  dispatchEvent(MAP_GOTO_AND_FIND_BOSS_ATTACK, {SPRINGS, 5});  // no such boss
  EXPECT_FALSE(king().remainMovingPoint());
  // With no skill ready, the king stops about 495 pixels from the rhino, selects it and reports
  // its code.
  dispatchEvent(MAP_GOTO_AND_FIND_BOSS_ATTACK, {SPRINGS, RHINO});
  finishWalk();
  EXPECT_EQ(guide.at(0).bossCode, RHINO);
  const auto rhino = Cache::mapCache().selectedEntityData;
  ASSERT_EQ(rhino, Cache::mapCache().getSpecifiedEntitiesWithID(RHINO, EEntityType::enMonster));
  const auto distance = [&] { return MapPoint::distance(king().getPixelPos(), rhino->getPixelPos()); };
  EXPECT_NEAR(distance(), 495, 5);

  // Now the next skill reaches 100 pixels, so he goes on to about 95 and asks for a blow. The boss
  // is struck on the map, and no separate combat is started.
  featureQueries<MapFightQueries>().getNextSkillInfo.answer(arm());
  HeardNames combat(COMBAT_START_COMBAT);
  Heard blows(MAP_FIGHT_REQ);
  dispatchEvent(MAP_GOTO_AND_FIND_BOSS_ATTACK, {SPRINGS, RHINO});
  waitUntil([&] { return !blows.empty(); });
  EXPECT_EQ(blows[0].targets, std::vector{rhino});
  EXPECT_NEAR(distance(), 95, 5);
  EXPECT_THAT(combat.take(), IsEmpty());
}

TEST_F(MapJobs, OreIsGatheredAndCoinsAreWalkedToInsteadOfBeingStruck) {
  enterNear(npc(ELDER));
  const Skill* skill = arm();
  Heard attacks(MAP_GOTO_AND_ATTACK);
  HeardNames orders(MAP_GOTO_AND_COLLECT, MAP_GOTO_AND_STAY);
  const auto ore = std::make_shared<MonsterOfType>(EBossType::EBossTypeOre, openTile(3));
  dispatchEvent(MAP_TAP_ENTITY, {ore});
  EXPECT_THAT(orders.take(), IsEmpty());
  // The first tap merely selected the ore. This second tap and the skill each order it to be
  // gathered, which makes two orders and no attack.
  dispatchEvent(MAP_TAP_ENTITY, {ore});
  dispatchEvent(MAP_KING_USE_SKILL, {skill});
  EXPECT_THAT(orders.take(), ElementsAre("MAP_GOTO_AND_COLLECT", "MAP_GOTO_AND_COLLECT"));

  const auto coins = std::make_shared<MonsterOfType>(EBossType::EBossTypeCoin, openTile(5));
  dispatchEvent(MAP_TAP_ENTITY, {coins});
  // For coins the skill becomes a walk that ends on their very tile.
  dispatchEvent(MAP_KING_USE_SKILL, {skill});
  finishWalk();
  EXPECT_EQ(king().getTilePos(), coins->getTilePos());
  EXPECT_THAT(attacks, IsEmpty());
}

TEST_F(MapJobs, OnTheStormFieldOnlyTheOpenMonstersOfOtherForcesAreSought) {
  enterNear(centre(SPRINGS, RHINO));
  Heard reached(GUIDE_REACH_BOSS);
  // The role belongs to force 1. Monsters of force 10 are sought, while those of its own force and
  // those of force 11 are passed over and no arrival is reported.
  featureQueries<FightEffects>().getStormFieldForce.answer(1);
  for (const auto& [force, isSought] : {std::pair{10, true}, {1, false}, {11, false}}) {
    for (const auto& monster : Cache::mapCache().getSpecifiedEntities(EEntityType::enMonster))
      static_cast<MonsterEntityData&>(*monster).getData()->force = force;
    dispatchEvent(MAP_GOTO_AND_FIND_BOSS_ATTACK, {SPRINGS, RHINO});
    finishWalk();
    EXPECT_EQ(reached.size(), isSought ? 1u : 0u) << force;
    reached.clear();
  }
}

TEST_F(MapJobs, APassOnTheWayKeepsItsJob) {
  enterNear(npc(ELDER));
  server().ignore<Protos::ClientStartMove>();
  const auto gate = nearest(EEntityType::enTeleport);
  Heard passes(MAP_PASS_REQ);
  // A PASS job is over once its request is sent, so the rerun adds nothing. PASS_TEMP stays
  // remembered, and the rerun sends a second request.
  for (const auto& [type, requests] :
       {std::pair{MapDefines::AITypes::PASS, 1u}, {MapDefines::AITypes::PASS_TEMP, 2u}}) {
    passes.clear();
    MapDefines::AI::run(MapDefines::AIData({.type = type, .data = gate}));
    finishWalk();
    MapDefines::AI::rerun();
    EXPECT_THAT(passes, SizeIs(requests));
  }
}

TEST_F(MapJobs, OnlyAnUpwardSwipeAsksToMeditate) {
  standin::raiseToLevel(role(), 40);
  enterNear(npc(RUFFIAN));
  HeardNames events(ZAZEN_START, MAP_KING_RUN_BEGIN);
  // The y axis points up, so this drag goes downwards and must cause nothing. The reverse one asks
  // to meditate without starting a walk.
  drag({60, 900}, {60, 600});
  EXPECT_THAT(events.take(), IsEmpty());
  drag({60, 600}, {60, 900});
  EXPECT_EQ(events.take(), std::vector<std::string>{"ZAZEN_START"});
}

TEST_F(MapJobs, AnInvitationIsAcceptedOnTheFirstFreeTileBesideThePartner) {
  enterNear(npc(ELDER));
  const std::int64_t handle = join("石头").role().actor.handle;
  Heard replies(MEDITATE_REPLY_PLAYER_EVENT);
  // An empty invitation id moves nobody.
  dispatchEvent(MAP_GOTO_AND_ZAZEN, {entity(handle), ""});
  EXPECT_FALSE(king().remainMovingPoint());
  // Each case gives the partner's tile and the expected seat, or no seat if the invitation has to
  // be refused. The first seat lies at {1, 1} from the partner, the second at {-1, 1} and the
  // third at {-1, -1}.
  const struct {
    pv::Point partner;
    std::optional<pv::Point> seat;
  } cases[] = {{{14, 22}, {{15, 23}}},
               {{11, 11}, {{10, 12}}},  // a bush and the corner of a house on the first two
               {{33, 18}, {{32, 17}}},  // on the landing stage, with water on three sides
               {{30, 27}, {}}};         // far out on the lake
  for (const auto& [partner, seat] : cases) {
    replies.clear();
    entity(handle)->setTilePos({VILLAGE, partner.x, partner.y});
    dispatchEvent(MAP_GOTO_AND_ZAZEN, {entity(handle), "a7"});
    finishWalk();
    // Every invitation is answered exactly once and under its own id, even if no tile can be
    // reached.
    ASSERT_THAT(replies, SizeIs(1)) << partner.text();
    EXPECT_EQ(replies[0].applyId, "a7");
    using enum Proto::Public::EZazenResult;
    EXPECT_EQ(replies[0].result, seat ? EZazenResultAgree : EZazenResultReject);
    if (seat) EXPECT_EQ(king().getTilePos().point(), *seat);
  }
  EXPECT_TRUE(has("走不到对方身边"));
}

TEST_F(MapJobs, AnErrandEndsWhereItsTargetHasGone) {
  enterNear(npc(ELDER));
  const auto reed = nearest(EEntityType::enGatherMonster);
  dispatchEvent(MAP_GOTO_AND_COLLECT, {reed});
  standin::stageOf(role()).remove(handleOf(reed));  // somebody else was faster
  finishWalk();
  // Listens only from here on, because the walk to the reed was legitimate. After the change of
  // scene, a job still remembered would start another walk.
  Heard walks(MAP_KING_RUN_BEGIN);
  standin::moveToScene(role(), HILL, {12, 20});
  waitForScene(HILL);
  wait(1);
  EXPECT_THAT(walks, IsEmpty()) << "nothing leads back to it";
}

TEST_F(MapJobs, AnOrderLeadsOutOfARoomThatNoWayOfTheWorldPasses) {
  constexpr int MILL = 1103001;
  Heard talks(TASK_TALK_TO_NPC);
  // Both rooms have to lead out to the elder in the village. The talks are cleared after each
  // pass, or the second wait would end at once.
  for (const int sceneId : {MILL, ESTATE}) {
    enterAt({sceneId, sceneId == MILL ? 8.0 : 20.0, sceneId == MILL ? 20.0 : 33.0});
    dispatchEvent(MAP_GOTO_AND_TALK, {npc(ELDER)});
    waitUntil([&] { return !talks.empty(); }, 90);
    EXPECT_EQ(scene().getSceneId(), VILLAGE);
    talks.clear();
  }
}

TEST_F(MapJobs, AFlightResumesTheJobOnceAndNoJobOutlivesTheGame) {
  enterNear(npc(ELDER));
  Heard passes(MAP_PASS_REQ);
  Heard walks(MAP_KING_RUN_BEGIN);
  dispatchEvent(MAP_GOTO_AND_TALK, {npc(BOATMAN)});
  // The flight interrupts the first walk with a request to pass to the other scene. The first
  // update of the king's data resumes the errand as the second walk, and the next update must not
  // start a third.
  MapDefines::AI::fly2Map(HILL);
  EXPECT_EQ(passes.at(0).id, HILL);
  dispatchEvent(MAP_KING_INFO_UPDATED);
  dispatchEvent(MAP_KING_INFO_UPDATED);
  EXPECT_THAT(walks, SizeIs(2));

  // Returning to the login drops the errand, so the new game begins without a walk and the count
  // stays at two.
  FlowManager::backToLogin();
  enterGame(demoRole());
  wait(3);
  EXPECT_THAT(walks, SizeIs(2));
}
